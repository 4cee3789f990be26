#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// Furniture that takes some of its house's energy each time it is used.
class SII_Furniture : public SceneInteractItem {
 public:
  int UseHouseActive() const { return _use_house_active; }
  virtual bool UseFurniture();  // false, and the player is told, when there is too little
  void Describe(Fields& fields) override;

 private:
  int _use_house_active = 0;
};

// A game console. How long one plays, and what comes of it, is chance.
class SII_Gamebox : public SII_Furniture {
 public:
  bool UseFurniture() override;

 protected:
  void InitFunc() override;
};

// For making, tempering and taking apart.
class SII_WorkDesk : public SceneInteractItem {
 protected:
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;
};

// The catalogue of all clothes.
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

// Where the town posts its tasks.
class SII_BulletinBoard : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

}  // namespace seaside
