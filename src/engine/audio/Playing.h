#pragma once
#include <cstdint>
#include <memory>

namespace seaside {

class AudioSource;
struct Sound;

// A clip or one-shot that is playing.
struct Playing {
  // Valid while this exists, because a source stops its sounds before it is destroyed.
  const AudioSource* source;
  std::shared_ptr<const Sound> sound;
  float volume = 1;
  bool isClip = false;  // clips can loop
  int64_t bornInFrame = 0;
  double seconds = 0;
  bool isPaused = false, hasEnded = false;
  int voice = -1;  // the index in the device
  bool wasHeard = false;
};

}  // namespace seaside
