#pragma once
#include "engine/scene/Component.h"
#include "world/ScenePosPair.h"

#include <string>

namespace seaside {

class Image;

// A tag on the map, and the point in the world that it stands for.
class MapTag : public Component {
 public:
  const std::string& MapTagId() const { return _mapTagId; }
  const ScenePosPair& ScenePos() const { return _scenePosPair; }
  Ref<Image> Sprite() const { return _sprite; }

  void OnWake() override;
  void Describe(Fields& fields) override;

 private:
  std::string _mapTagId;
  ScenePosPair _scenePosPair;
  Ref<Image> _sprite;  // if not set, the child "img_icon"
};

}  // namespace seaside
