#pragma once
#include "engine/base/Ref.h"

#include <string>

namespace seaside {

class SceneItem;

// A thing that belongs to a task. A save lists it under its own id.
class TaskSceneItem {
 public:
  virtual ~TaskSceneItem() = default;
  virtual Ref<SceneItem> GetSceneItem() = 0;
  virtual std::string GetTaskSceneItemID() const = 0;  // for example "abandon_boat"
};

}  // namespace seaside
