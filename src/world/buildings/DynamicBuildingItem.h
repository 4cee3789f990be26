#pragma once
#include "world/objects/SceneInteractItem.h"

#include <optional>

namespace seaside {

class BaseScene;
class HouseState_Building;
class SceneEntrance;

// A house that the player builds: first a site that needs materials, then a building with a place of its own
// behind the door.
class DynamicBuildingItem : public SceneInteractItem {
 public:
  struct NeedItem {
    std::string _item_id;
    int _need_number = 0, _this_number = 0;
    int Missing() const { return _need_number - _this_number; }
  };
  std::vector<NeedItem> _thisNeedItemList;

  std::string GetTxtName() override;
  bool IsInBuilding() const { return _isInBuilding; }
  void SetIsInBuilding(bool isSite);
  Ref<HouseState_Building> BuildingHouseState() const { return _buildingHouseState; }
  Ref<SceneEntrance> MainEntrance() const { return _mainEntrance; }  // the door on the street
  bool CheckNeedItemIsEnough() const;
  CommonOption GetOption();  // the option to build the house, or to pull it down

  const char* MoveRefusal(Ref<PawnController>) override {
    return "房子盖在哪儿就留在哪儿，要换地方只能拆掉重盖";
  }
  void OnPlaceFinished() override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  virtual void OnBuildFinished();
  virtual void OnUnbuild();  // returns a part of the materials
  virtual void OnRemove();

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  void ShowBuildingPanel();
  void AskWhatToDo();
  const char* UnbuildRefusal() const;  // why it can't be pulled down now, or null
  void PlayBuildingEffect();
  void BuildInterior();
  void LoadInterior(const Json& json);
  void Connect(const BaseScene& interior, std::string outsideId, std::string insideId);

  std::string _dynamicBuildingName, _scenePerfabId, _scene_id;
  Ref<SceneEntrance> _mainEntrance;
  Ref<Object> _inbuilding_obj, _buildingFinished_obj;
  bool _isInBuilding = true;
  Ref<HouseState_Building> _buildingHouseState;
};

}  // namespace seaside
