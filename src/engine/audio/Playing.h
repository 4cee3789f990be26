#pragma once
#include <cstdint>
#include <memory>

namespace seaside {

class AudioSource;
struct Sound;

// A clip or one-shot under way.
struct Playing {
  const AudioSource* source;  // set as long as it is heard: a source stops all of its own before it goes
  std::shared_ptr<const Sound> sound;
  float volume = 1;
  bool isClip = false;  // which may loop
  int64_t bornInFrame = 0;
  double seconds = 0;
  bool isPaused = false, hasEnded = false;
  int voice = -1;  // of the device
  bool wasHeard = false;
};

}  // namespace seaside
