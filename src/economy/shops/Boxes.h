#pragma once
#include "economy/Offers.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A lottery box for surprise coins. After many draws without luck, a rare prize is certain.
class SII_JingxiBox : public SceneInteractItem {
 public:
  std::string surpriseFunc();  // makes one draw and returns the item's id
  void Draw(int times);

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;

 private:
  int DrawLevel();

  // The draws since the last prize of that level. All boxes share them, and they aren't saved.
  inline static int _acc_level2_count = 0, _acc_level3_count = 0;
};

// Sells lost things back to the player.
class SII_LostItemBox : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// Sells things of the New Year for red packets.
class SII_NewYearBox : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  std::string _txt_saleitem_config;  // the name of a text asset
  CommonBuyItem::List _allSaleItemList;
};

}  // namespace seaside
