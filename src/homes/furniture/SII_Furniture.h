#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// Furniture that uses some of the house's energy each time.
class SII_Furniture : public SceneInteractItem {
 public:
  int UseHouseActive() const { return _use_house_active; }
  virtual bool UseFurniture();  // returns false, and tells the player, if there is too little energy
  void Describe(Fields& fields) override;

 private:
  int _use_house_active = 0;
};

// A game console. The playing time and the results are random.
class SII_Gamebox : public SII_Furniture {
 public:
  bool UseFurniture() override;

 protected:
  void InitFunc() override;
};

// A workbench for making, improving and breaking down items.
class SII_WorkDesk : public SceneInteractItem {
 protected:
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;
};

// Opens the catalogue of all clothes.
class SII_ClothCompendium : public SceneInteractItem {
 public:
  static void OpenCompendium();
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  std::string _displayName = "服饰图鉴";
  bool _showLeaveOption = true;
};

// The town's bulletin board.
class SII_BulletinBoard : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

}  // namespace seaside
