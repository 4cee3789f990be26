#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// All sources on its object and below count as music: the player's music volume turns them up and down.
class GAudioController : public Component {
 public:
  void GetAudios();  // looks for the sources

  void OnWake() override { GetAudios(); }
};

}  // namespace seaside
