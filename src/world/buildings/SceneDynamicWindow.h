#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "world/WorldRect.h"
#include "world/objects/SceneItem.h"

namespace seaside {

// A window in a house that the player built. It shows the place outside.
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
  WorldRect _window_sprite_obj_range;  // the range in which the picture of the place can move
};

// A picture behind a window pane. Only the part inside the pane is drawn. The parent object is the middle of
// the pane.
class PaneView : public SpriteRenderer {
 public:
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;

 private:
  Vec2 _paneSize;
};

}  // namespace seaside
