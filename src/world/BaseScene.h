#pragma once
#include "world/SceneItem.h"

#include <string>
#include <vector>

namespace seaside {

// A place of the world: a street, a shop, a room, the sea.
class BaseScene : public Component {
 public:
  std::string scene_id;
  std::vector<Ref<SceneItem>> _allSceneItems;

  const std::string& SceneId() const { return scene_id; }
  void UseSceneData() {}

  void Describe(Fields& fields) override;
};

}  // namespace seaside
