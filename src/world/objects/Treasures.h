#pragma once
#include "world/objects/SceneInteractItem.h"
#include "world/objects/TaskSceneItem.h"

namespace seaside {

// A chest with one random thing in it. It disappears soon after it was opened.
class SII_Treasure : public SceneInteractItem {
 public:
  struct TreasureConfig {
    std::string _id;
    int _number = 1;
    float _ratio = 0.5f;  // the weight of this choice in the draw
    void Describe(Fields& fields);
  };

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
