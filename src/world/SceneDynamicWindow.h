#pragma once
#include "world/SceneItem.h"
#include "world/WorldRect.h"

namespace seaside {

// A window in a house that the player built: it shows the street outside.
class SceneDynamicWindow : public SceneItem {
 public:
  void OnPlaceFinished() override;
  void OnRemovePlaced() override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void updatePos();

  Ref<Object> _window_sprite_obj;
  WorldRect _window_sprite_obj_range;  // where the picture of the street may move to
};

}  // namespace seaside
