#pragma once
#include "engine/audio/AudioSource.h"

#include <utility>
#include <vector>

namespace seaside {

// Lets the player's music volume turn up and down all sources on its object and below: the sounds of a place.
class GAudioController : public Component {
 public:
  void GetAudios();  // looks for the sources; their present volumes are what the setting scales

  void OnWake() override { GetAudios(); }
  void OnFrame() override;

 private:
  std::vector<std::pair<Ref<AudioSource>, float>> _audioDict;
};

}  // namespace seaside
