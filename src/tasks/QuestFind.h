#pragma once
#include "world/objects/SceneItem.h"

namespace seaside {

// Marks where something lies that a quest step asks for. The thing is there whenever the player comes by,
// until the step can be handed in: however it got lost, the quest goes on.
class QuestFind : public SceneItem {
 public:
  void UpdateSelfIsShowStatus() override;
  void Describe(Fields& fields) override;

 private:
  std::string _task_id, _thing_id;  // `_thing_id` is a template
  Ref<SceneItem> _thing;            // while it lies there
};

}  // namespace seaside
