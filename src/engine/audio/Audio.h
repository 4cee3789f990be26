#pragma once
#include <memory>

#include "engine/base/Service.h"

namespace seaside {

// The way to the device: OpenAL, or nothing when headless or when there is no device.
class Audio : public Service<Audio> {
 public:
  explicit Audio(bool silent);
  ~Audio();
  // Everything the player hears times this.
  void SetVolume(float volume);
  // For the engine: moves every source on by the frame's real time.
  void RunFrame();

 private:
  friend class AudioSource;
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
