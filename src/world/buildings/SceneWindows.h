#pragma once
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// A window through which the player can look into another place.
class SceneWindows : public Component {
 public:
  const std::string& SceneId() const { return _scene_id; }  // the place behind the window
  void SetSceneId(std::string id) { _scene_id = std::move(id); }
  bool IsInTriggered() const { return _isInTriggered; }  // the player is near enough to look through
  void SetIsInTriggered(bool isTriggered);

  void Describe(Fields& fields) override;

 private:
  std::string _scene_id;
  bool _isInTriggered = false;
};

}  // namespace seaside
