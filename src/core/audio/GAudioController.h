#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Marks all audio sources on and below its object as music, so that the player's music volume applies to
// them.
class GAudioController : public Component {
 public:
  void GetAudios();  // finds the sources

  void OnWake() override { GetAudios(); }
};

}  // namespace seaside
