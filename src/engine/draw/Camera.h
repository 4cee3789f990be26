#pragma once
#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <memory>
#include <vector>

namespace seaside {

class Painter;
class Target;

// Shows a part of the world on the screen or on a target. Cameras draw in the order of their depth.
class Camera : public Component {
 public:
  float Size() const { return _size; }  // half the height it sees, in units
  void SetSize(float size) { _size = size; }
  float Depth() const { return _depth; }
  LayerMask Seen() const { return _seen; }  // layer "UI" is never among them
  void SetSeen(LayerMask layers) { _seen = layers; }
  void SetCulls(bool culls) { _culls = culls; }  // else it draws what lies outside its view, too
  Color Background() const { return _background; }
  void SetBackground(Color color) { _background = color; }
  bool Clears() const { return _clears; }  // covers what cameras before it drew
  const std::shared_ptr<Target>& GetTarget() const { return _target; }
  void SetTarget(std::shared_ptr<Target> target) { _target = std::move(target); }

  // Around its drawing, for what only this camera should see or miss.
  Event<> onDraw, onDrawn;

  float Aspect() const;
  Box View() const;                 // the part of the world it sees
  Vec2 ToScreen(Vec2 world) const;  // pixels from the lower left corner
  Vec2 FromScreen(Vec2 pixel) const;
  Vec2 ToViewport(Vec2 world) const;  // 0 to 1
  // The one that shows the town; none when no scene has any.
  static Ref<Camera> Main();
  static std::vector<Ref<Camera>> Active();  // by depth

  // For the screen: draws what it sees onto a picture of this size.
  void Draw(Painter& painter, Vec2 pixels) const;
  // Has the pictures composed of what it may see soon: all that is shown around its view; or what is below
  // `place`, hidden or not, around the point to which it will turn with that size.
  void Prepare() const;
  void Prepare(const Object& place, Vec2 point, float size) const;

  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Vec2 Pixels() const;                 // size of what it draws on
  Affine ToPixels(Vec2 pixels) const;  // from the world
  Box Around(Vec2 point, float size) const;

  float _size = 5, _depth = 0;
  LayerMask _seen = kAllLayers;
  Color _background{0.53f, 0.8f, 0.92f, 1};
  bool _clears = true, _culls = true;
  std::shared_ptr<Target> _target;
};

}  // namespace seaside
