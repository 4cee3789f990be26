#pragma once
#include "engine/audio/Sound.h"
#include "engine/base/Owner.h"
#include "engine/base/Service.h"

#include <functional>
#include <memory>

namespace seaside {

class AudioSource;
struct Playing;

// Plays all sounds, through OpenAL or, in headless runs and without a device, silently.
class Audio : public Service<Audio> {
 public:
  explicit Audio(bool silent);
  ~Audio();
  // The player's volume settings for music and for other sounds.
  void SetVolumes(float music, float sounds);
  float VolumeOf(const AudioSource& source) const;  // the volume including the player's settings
  void SetPaused(bool isPaused);                    // while the game stands still
  // Prepares the samples of a clip. `done` runs in a later frame.
  void Prepare(const std::shared_ptr<const Sound>& sound, Owner owner, std::function<void()> done);
  // Called by the engine: advances all sources by the frame's real time.
  void RunFrame();

 private:
  friend class AudioSource;
  std::shared_ptr<Playing> Start(const AudioSource& source, std::shared_ptr<const Sound> sound, float volume);
  void Stop(const AudioSource& source, const Playing* only = nullptr);
  float VolumeOf(const Playing& playing) const;
  bool IsHeard(const Playing& playing) const;  // the device has started to play it
  void Hear();                                 // passes the loudest sounds to the device

  struct State;
  std::shared_ptr<State> _state;
};

}  // namespace seaside
