#pragma once
#include "economy/Offers.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A lucky draw for surprise coins. Who has drawn long enough without luck gets something rare.
class SII_JingxiBox : public SceneInteractItem {
 public:
  std::string surpriseFunc();  // the item of one draw
  void Draw(int times);

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;

 private:
  int DrawLevel();

  // Draws since the last prize of that level; for all boxes, as long as the program runs
  inline static int _acc_level2_count = 0, _acc_level3_count = 0;
};

// Where lost things are to be had again.
class SII_LostItemBox : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// Things of the New Year, for red packets.
class SII_NewYearBox : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  std::string _txt_saleitem_config;  // a text asset
  CommonBuyItem::List _allSaleItemList;
};

}  // namespace seaside
