#pragma once
#include "engine/base/Service.h"
#include "engine/base/Vector.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

#include <memory>
#include <vector>

namespace seaside {

// A contact of two solid colliders, seen from one of them.
struct Contact {
  Collider& mine;
  Collider& other;
  Vec2 point;  // the first point of contact
};

// The simulation. It contains all places side by side.
class Physics : public Service<Physics> {
 public:
  static constexpr float kGravity = -9.81f;

  Physics();
  ~Physics();

  // Called by the engine: runs one fixed step, then the collision and trigger events.
  void RunStep();

  // Queries also find triggers. The results have a stable order.
  std::vector<Ref<Collider>> At(Vec2 point, LayerMask layers = kAllLayers) const;
  std::vector<Ref<Collider>> InBox(Vec2 center, Vec2 size, float degrees = 0,
                                   LayerMask layers = kAllLayers) const;
  std::vector<Ref<Collider>> InCircle(Vec2 center, float radius, LayerMask layers = kAllLayers) const;
  std::vector<Ref<Collider>> Touching(const Collider& collider, size_t most = 24) const;

 private:
  friend class Body;
  friend class Collider;
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
