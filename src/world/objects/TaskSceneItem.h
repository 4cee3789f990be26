#pragma once
#include "engine/base/Ref.h"

#include <string>

namespace seaside {

class SceneItem;

// A thing of the world that a task is about. It is saved under an id of its own.
class TaskSceneItem {
 public:
  virtual ~TaskSceneItem() = default;
  virtual Ref<SceneItem> GetSceneItem() = 0;
  virtual std::string GetTaskSceneItemID() const = 0;  // "abandon_boat"
};

}  // namespace seaside
