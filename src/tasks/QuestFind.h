#pragma once
#include "world/objects/SceneItem.h"

namespace seaside {

// The place of a thing that a quest step needs. The thing appears whenever the player comes near, until the
// step is complete. So the quest can continue even if the player has lost it.
class QuestFind : public SceneItem {
 public:
  void UpdateSelfIsShowStatus() override;
  void Describe(Fields& fields) override;

 private:
  std::string _task_id, _thing_id;  // `_thing_id` names a template
  Ref<SceneItem> _thing;            // while it lies there
};

}  // namespace seaside
