#pragma once
#include "engine/draw/ParticleSystem.h"

namespace seaside {

// Falls until it meets the ground or the sea of its place. Particles that don't fall, the splashes, appear
// there.
class Rain : public ParticleSystem {
 protected:
  bool Admit(Particle& drop) override;

 private:
  float GroundBelow(Vec2 point) const;
};

}  // namespace seaside
