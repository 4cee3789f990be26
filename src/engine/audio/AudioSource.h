#pragma once
#include "engine/audio/Sound.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>

namespace seaside {

struct Playing;

// Plays a clip, and any number of one-shots over it. The frames' real time decides when a sound ends, not the
// device, so headless runs behave the same. Disabling the component or its object stops the clip.
class AudioSource : public Component {
 public:
  void Play(float from = 0);  // in seconds
  void Pause();
  void Resume();
  void Stop();                  // the clip; one-shots end by themselves
  void SetPlaying(bool plays);  // plays from the start, or stops
  bool IsPlaying() const;       // false while paused and after the end
  float Seconds() const;        // played so far; in a loop, of this round
  // At this volume times that of the source.
  void PlayOnce(std::shared_ptr<const Sound> sound, float volume = 1);

  const std::shared_ptr<const Sound>& Clip() const;
  void SetClip(std::shared_ptr<const Sound> clip);  // stops the old one
  float Volume() const { return _volume; }
  void SetVolume(float volume) { _volume = volume; }  // above 1 is louder, up to 2
  bool IsMusic() const { return _isMusic; }           // or a sound: the player sets how loud each kind is
  void SetMusic(bool isMusic) { _isMusic = isMusic; }
  bool IsLooping() const { return _isLooping; }
  void SetLooping(bool looping) { _isLooping = looping; }

  void Describe(Fields& fields) override;
  void OnEnable() override;  // plays when the template says so
  void OnDisable() override;

 private:
  std::string _clipId;
  mutable std::shared_ptr<const Sound> _clip;  // loaded on first use
  std::shared_ptr<Playing> _playing;
  float _volume = 1;
  bool _isLooping = false, _playsAtOnce = false, _isMusic = false;
};

}  // namespace seaside
