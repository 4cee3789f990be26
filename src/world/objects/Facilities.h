#pragma once
#include "world/objects/SceneInteractItem.h"
#include "world/objects/TaskSceneItem.h"

namespace seaside {

// A lift that takes the player to the chosen floor. The barber's floor is closed at night.
class SII_Elevator : public SceneInteractItem {
 public:
  struct ElevatorChoice {
    std::string entrance_id;  // the entrance to arrive at; for the barber, the id of his place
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

// The door of the house by the sea. Only its owner can go in.
class SII_SeaBuilding : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// Shows a hint that disappears by itself.
class SII_Second : public SceneInteractItem {
 public:
  bool CanInteracted(Ref<PawnController>) override { return true; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// A catwalk that isn't open yet.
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

// A chest with one random thing in it. It disappears soon after it was opened.
class SII_Treasure : public SceneInteractItem {
 public:
  struct TreasureConfig {
    std::string _id;
    int _number = 1;
    float _ratio = 0.5f;  // the weight of this choice in the draw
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
  TreasureConfig _thisTreasureConfig;  // an empty id means an empty chest
  bool _hasOpen = false;
};

// A thing for a task that the player can take only once. The story mark "has_get_" + id records that.
class OneTimeTaskItem : public SceneInteractItem, public TaskSceneItem {
 public:
  Ref<SceneItem> GetSceneItem() override { return this; }
  void ArchiveLoad(const Json& json) override;

 protected:
  bool IsGone() const;
  void Vanish();
};

// A thing for a task that stays until the player picks it up.
class SII_CommonTreasureTaskItem : public OneTimeTaskItem {
 public:
  std::string GetTaskSceneItemID() const override { return _set_task_id; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 private:
  std::string _set_task_id, _get_item_id;
};

// A wreck that the player can repair with materials. It then becomes a fishing boat.
class SII_AbandonBoat : public OneTimeTaskItem {
 public:
  std::string GetTaskSceneItemID() const override { return "abandon_boat"; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 private:
  void OfferRepair();
  void Repair();

  OrderedMap<std::string, int> _needItemList;  // how many are needed, by item id
};

}  // namespace seaside
