/*
 * Fits each new particle to the surface below it: a falling drop gets a life that ends there, and
 * a particle without vertical speed is moved onto it.
 */
#include "world/sky/Rain.h"

#include "engine/scene/Fields.h"
#include "world/BaseScene.h"
#include "world/GroundActiveSpace.h"
#include "world/sky/TimeSetter.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(Rain);

bool Rain::Admit(Particle& drop) {
  if (drop.speed.y == 0) {
    // Keeps the particle's offset from the emitter's height, but measures it from the ground
    // instead.
    drop.position.y += GroundBelow(drop.position) - Host().Position().y;
    return true;
  }
  const float way = drop.position.y - GroundBelow(drop.position);
  // From 12 units up at a speed of -6 a drop lives 2 seconds at most. One that starts at or below
  // the surface gets no life left, and the result is false.
  drop.life = std::min(drop.life, way / -drop.speed.y);
  return drop.life > 0;
}

// The ground or a dock, or the sea where that is higher.
float Rain::GroundBelow(Vec2 point) const {
  const Ref<BaseScene> place = Host().GetAbove<BaseScene>();
  const Ref<Sea> sea = place->SceneSea();
  const bool isAtSea = sea && sea->SeaRect().x <= point.x && point.x < sea->SeaRect().xMax();
  const float surface = isAtSea ? sea->ThisTidalHeight() : place->WorldPos().y;
  Vec2 ground{point.x, surface};
  Ref<GroundActiveSpace> line;
  constexpr float kHighest = 100;
  place->GetPosInGroundActiveSpace({point.x, place->WorldPos().y + kHighest}, ground, line, 2 * kHighest);
  return isAtSea ? std::max(ground.y, surface) : ground.y;
}

}  // namespace seaside
