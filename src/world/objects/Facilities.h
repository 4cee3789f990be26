#pragma once
#include "world/objects/SceneInteractItem.h"
#include "world/objects/TaskSceneItem.h"

namespace seaside {

// Takes the player to the floor that is chosen. The barber's is closed at night.
class SII_Elevator : public SceneInteractItem {
 public:
  struct ElevatorChoice {
    std::string entrance_id;  // where one arrives; for the barber, the id of his place
    std::string chice_txt;
    void Describe(Fields& fields);
  };

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 private:
  void GoToBarber();

  std::string _dialogContent = "请选择要前往的地方", _emptyDialogContent = "当前没有可前往的地点";
  std::string _dialogTitle = "电梯", _backText = "返回";
  std::vector<ElevatorChoice> _choiceList;
  std::string _lifadianEntranceId = "scene_lifadian", _lifadianName = "阿强造型";
  std::string _lifadianClosedTip = "阿强造型营业时间: 12:00 ~ 21:00";
};

// The door of the house by the sea, which lets its owner in.
class SII_SeaBuilding : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// Shows a hint that goes away by itself.
class SII_Second : public SceneInteractItem {
 public:
  bool CanInteracted(Ref<PawnController>) override { return true; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// A catwalk that has not opened.
class SII_SpotlightTStage : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 private:
  std::string _dialogTitle = "聚光T台", _dialogContent = "聚光T台即将开放，尽情期待吧！";
};

// A taxi stand.
class SII_Taxi : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// A chest with one of several things in it. It is gone soon after it was opened.
class SII_Treasure : public SceneInteractItem {
 public:
  struct TreasureConfig {
    std::string _id;
    int _number = 1;
    float _ratio = 0.5f;  // its weight among the others
    void Describe(Fields& fields);
  };

  const std::string& TreasureId() const { return _treasure_id; }
  bool CanInteracted(Ref<PawnController> pawn) override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  std::string _treasure_id;
  std::vector<TreasureConfig> _allTresureConfigList;
  TreasureConfig _thisTreasureConfig;  // without an id it is empty
  bool _hasOpen = false;
};

// A thing of a task that can be had once. The story's mark "has_get_" and its id says that it was.
class OneTimeTaskItem : public SceneInteractItem, public TaskSceneItem {
 public:
  Ref<SceneItem> GetSceneItem() override { return this; }
  void ArchiveLoad(const Json& json) override;

 protected:
  bool IsGone() const;
  void Vanish();
};

// Something for a task that lies around until it is picked up.
class SII_CommonTreasureTaskItem : public OneTimeTaskItem {
 public:
  std::string GetTaskSceneItemID() const override { return _set_task_id; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 private:
  std::string _set_task_id, _get_item_id;
};

// A wreck. With the right materials it becomes the player's fishing boat.
class SII_AbandonBoat : public OneTimeTaskItem {
 public:
  std::string GetTaskSceneItemID() const override { return "abandon_boat"; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 private:
  void OfferRepair();
  void Repair();

  OrderedMap<std::string, int> _needItemList;  // how many of which item
};

}  // namespace seaside
