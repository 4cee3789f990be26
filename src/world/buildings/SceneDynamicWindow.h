#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "world/WorldRect.h"
#include "world/objects/SceneItem.h"

namespace seaside {

// A window in a house that the player built: it shows the place outside.
class SceneDynamicWindow : public SceneItem {
 public:
  void UpdateOwningSceneIsShowStatus() override;
  void OnPlaceFinished() override;
  void OnMoveFinished(Vec3 previousPosition) override;
  void OnRemovePlaced() override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void LookOut();
  void updatePos();

  Ref<Object> _window_sprite_obj;
  WorldRect _window_sprite_obj_range;  // where the picture of the place may move to
};

// A picture behind a pane: only what lies within the pane is seen. The pane is around the object above.
class PaneView : public SpriteRenderer {
 public:
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;

 private:
  Vec2 _paneSize;
};

}  // namespace seaside
