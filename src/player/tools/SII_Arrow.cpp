/*
 * Turns a flying arrow along its path, works out its damage from its speed, and makes it stick
 * when it touches the ground. The child "reach" doubles as the landed flag: once it is active,
 * turning and further contacts are ignored.
 */
#include "player/tools/SII_Arrow.h"

#include "engine/base/Numbers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"

#include <numbers>

namespace seaside {

REGISTER_COMPONENT(SII_Arrow);

int SII_Arrow::Damage() const {
  const Ref<Body> body = Host().Get<Body>();
  const float speed = body ? Length(body->Velocity()) : 0;
  // With an attack value of 2, the range is 1.4 to 2.2, cut to 1 at rest and to 2 from speed 2
  // upwards.
  return Truncate(Lerp(0.7f * _attack_val, 1.1f * _attack_val, std::min(0.5f * speed, 1.f)));
}

bool SII_Arrow::HasLanded() const { return Host().Child("reach")->IsActiveSelf(); }

// The picture of the arrow points to the left.
void SII_Arrow::OnFrame() {
  if (HasLanded()) return;
  const Vec2 way = Host().Get<Body>()->Velocity();
  // Both signs are flipped because of the picture: flying left gives 0 degrees, straight down
  // gives 90.
  Host().SetRotation(way == Vec2() ? 0 : std::atan2(-way.y, -way.x) * 180 / std::numbers::pi_v<float>);
}

void SII_Arrow::OnTriggerEnter(Collider&, Collider& other) {
  if (HasLanded() || other.Host().Layer() != Layers::Index("Ground")) return;
  Host().Get<Body>()->Destroy();
  Host().Get<BoxCollider>()->SetEnabled(false);
  Host().Child("reach")->SetActive(true);
}

void SII_Arrow::Describe(Fields& fields) { FIELDS(_attack_val); }

}  // namespace seaside
