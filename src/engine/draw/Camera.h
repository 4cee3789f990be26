#pragma once
#include <memory>

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

namespace seaside {

class Target;

// Shows a part of the world on the screen or on a target. Cameras draw in the order of their depth.
class Camera : public Component {
 public:
  float Size() const { return _size; }  // half the height it sees, in units
  void SetSize(float size) { _size = size; }
  float Depth() const { return _depth; }
  LayerMask Seen() const { return _seen; }
  void SetSeen(LayerMask layers) { _seen = layers; }
  Color Background() const { return _background; }
  void SetBackground(Color color) { _background = color; }
  const std::shared_ptr<Target>& GetTarget() const { return _target; }
  void SetTarget(std::shared_ptr<Target> target) { _target = std::move(target); }

  float Aspect() const;
  Box View() const;                       // the part of the world it sees
  Vec2 ToScreen(Vec2 world) const;        // pixels from the lower left corner
  Vec2 FromScreen(Vec2 pixel) const;
  Vec2 ToViewport(Vec2 world) const;      // 0 to 1
  // The one that shows the town; none when no scene has any.
  static Ref<Camera> Main();

  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  float _size = 5, _depth = 0;
  LayerMask _seen = kAllLayers;
  Color _background{0.53f, 0.8f, 0.92f, 1};
  bool _clears = true;
  std::shared_ptr<Target> _target;
};

}  // namespace seaside
