#pragma once
#include "core/ArchiveInterface.h"
#include "engine/scene/Component.h"
#include "world/ScenePosPair.h"

#include <string>
#include <vector>

namespace seaside {

class BaseScene;
class PawnController;
class PlayerState;
class SceneEntrance;
class SceneItem;

enum class HouseOwnerState { NONE, HIRED, BUYED };
std::vector<const char*> NamesOf(HouseOwnerState);

// A home: whose it is, and what it is worth. It stands on the root of its place.
class HouseState : public Component, public ArchiveInterface {
 public:
  std::string _house_id;
  bool _isRealHouse = false;  // it has a place of its own in the town
  bool _isNpcHouse = false;   // a townsperson's
  bool _isLivingHouse = false;
  int _val_grade = 0;
  Ref<PlayerState> owningPlayer;
  Ref<BaseScene> _rootScene;
  ScenePosPair housePos;

  HouseOwnerState THouseOwnerState() const { return _houseOwnerState; }
  void SetTHouseOwnerState(HouseOwnerState state) { _houseOwnerState = state; }

  std::string GetUniqueId() const;
  void InitHouse();
  bool CheckIsCrowed() const { return false; }  // more animals than do it good
  void ReInitHouseItemsOwning();                // what is in it belongs to its owner
  void OnEnterPawn(Ref<PawnController> pawn);
  void OnExitPawn(Ref<PawnController> pawn);

  Json ArchiveSave() override { return Json::MakeObject(); }
  void ArchiveLoad(const Json&) override {}
  void Describe(Fields& fields) override;

 private:
  HouseOwnerState _houseOwnerState = HouseOwnerState::NONE;
  bool _hasInit = false;
};

// The inside of a house that the player built.
class HouseState_Building : public HouseState {
 public:
  Ref<SceneEntrance> _main_entrance;  // the door inside
  Ref<SceneItem> _buildingItem;       // the house outside
  void Describe(Fields& fields) override;
};

}  // namespace seaside
