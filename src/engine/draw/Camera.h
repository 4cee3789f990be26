#pragma once
#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/draw/Bloom.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <memory>
#include <vector>

namespace seaside {

class Painter;
class Target;

// Draws a part of the world on the screen or on a target. Cameras with a lower depth draw first.
class Camera : public Component {
 public:
  float Size() const { return _size; }  // half the height of the view, in units
  void SetSize(float size) { _size = size; }
  float Depth() const { return _depth; }
  LayerMask Seen() const { return _seen; }  // never includes the layer "UI"
  void SetSeen(LayerMask layers) { _seen = layers; }
  void SetCulls(bool culls) { _culls = culls; }  // if false, it also draws what lies outside the view
  Color Background() const { return _background; }
  void SetBackground(Color color) { _background = color; }
  bool Clears() const { return _clears; }  // whether it first clears what other cameras have drawn
  void SetBloom(const Bloom& bloom) { _bloom = bloom; }  // only on the screen
  const std::shared_ptr<Target>& GetTarget() const { return _target; }
  void SetTarget(std::shared_ptr<Target> target) { _target = std::move(target); }

  // Called before and after its drawing, for changes that only this camera should show.
  Event<> onDraw, onDrawn;

  float Aspect() const;
  Box View() const;                 // the visible part of the world
  Vec2 ToScreen(Vec2 world) const;  // in pixels from the lower left corner
  Vec2 FromScreen(Vec2 pixel) const;
  Vec2 ToViewport(Vec2 world) const;  // from 0 to 1
  // The camera that shows the town. None if the scenes have none.
  static Ref<Camera> Main();
  static std::vector<Ref<Camera>> Active();  // sorted by depth

  // Called by the Screen: draws the view on a picture of this size.
  void Draw(Painter& painter, Vec2 pixels) const;
  // Creates the pictures that may be visible soon: those around the present view, or those below `place`,
  // hidden or not, around the point that the camera will show.
  void Prepare() const;
  void Prepare(const Object& place, Vec2 point, float size) const;

  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  static const std::vector<Camera*>& Sorted();

  Vec2 Pixels() const;                 // the size of the target
  float Scale(Vec2 pixels) const;      // pixels a unit
  Affine ToPixels(Vec2 pixels) const;  // from world coordinates
  Box Around(Vec2 point, float size) const;

  float _size = 5, _depth = 0;
  float _width = 0;  // half the width that stays in view in a narrow window, which then shows more height
  LayerMask _seen = kAllLayers;
  Color _background{0.53f, 0.8f, 0.92f, 1};
  bool _clears = true, _culls = true;
  Bloom _bloom;
  std::shared_ptr<Target> _target;
};

}  // namespace seaside
