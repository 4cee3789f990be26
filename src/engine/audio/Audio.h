#pragma once
#include "engine/audio/Sound.h"
#include "engine/base/Owner.h"
#include "engine/base/Service.h"

#include <functional>
#include <memory>

namespace seaside {

class AudioSource;
struct Playing;

// All that plays, and the way to the device: OpenAL, or nothing when headless or when there is no device.
class Audio : public Service<Audio> {
 public:
  explicit Audio(bool silent);
  ~Audio();
  // What the player's settings make of the volumes of music and of all else.
  void SetVolumes(float music, float sounds);
  float VolumeOf(const AudioSource& source) const;  // as it is heard
  void SetPaused(bool isPaused);                    // while no frames run
  // Makes the samples ready to be heard; `done` runs in a later frame.
  void Prepare(const std::shared_ptr<const Sound>& sound, Owner owner, std::function<void()> done);
  // For the engine: moves every source on by the frame's real time.
  void RunFrame();

 private:
  friend class AudioSource;
  std::shared_ptr<Playing> Start(const AudioSource& source, std::shared_ptr<const Sound> sound, float volume);
  void Stop(const AudioSource& source, const Playing* only = nullptr);
  float VolumeOf(const Playing& playing) const;
  bool IsHeard(const Playing& playing) const;  // the device has begun with it
  void Hear();                                 // lets the device play what is loudest

  struct State;
  std::shared_ptr<State> _state;
};

}  // namespace seaside
