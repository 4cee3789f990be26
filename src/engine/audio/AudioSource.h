#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/Sound.h"
#include "engine/scene/Component.h"

namespace seaside {

// Plays a clip, and any number of one-shots over it. Whether it plays is decided by the frames' real time;
// the device only makes it heard. Disabling it or its object stops it.
class AudioSource : public Component {
 public:
  void Play();  // from the start
  void Pause();
  void Resume();
  void Stop();
  bool IsPlaying() const;  // false while paused and after the end
  float Seconds() const;   // played so far
  void PlayOnce(std::shared_ptr<const Sound> sound, float volume = 1);

  const std::shared_ptr<const Sound>& Clip() const { return _clip; }
  void SetClip(std::shared_ptr<const Sound> clip);
  float Volume() const { return _volume; }
  void SetVolume(float volume);  // above 1 is louder
  bool IsLooping() const { return _isLooping; }
  void SetLooping(bool looping) { _isLooping = looping; }

  void Describe(Fields& fields) override;
  void OnEnable() override;  // plays when the template says so
  void OnDisable() override;

 private:
  friend class Audio;
  std::shared_ptr<const Sound> _clip;
  float _volume = 1;
  bool _isLooping = false, _playsAtOnce = false;
};

}  // namespace seaside
