/*
 * Lets a scene component start sounds in the audio service. For the clip it keeps a shared record,
 * through which it pauses, resumes and reads the position; one-shots are handed over without
 * keeping theirs. The clip itself is found by its id when it is first needed.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/Audio.h"
#include "engine/audio/Playing.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(AudioSource);

void AudioSource::Play(float from) {
  Stop();
  // Clip() also loads `_clip`, which the next line hands over, so this check has to come first.
  if (!IsActive() || !Clip()) return;
  _playing = Audio::instance().Start(*this, _clip, 1);
  _playing->isClip = true;
  _playing->seconds = from;
}

void AudioSource::Pause() {
  if (_playing) _playing->isPaused = true;
}

void AudioSource::Resume() {
  if (_playing) _playing->isPaused = false;
}

void AudioSource::Stop() {
  // Names the clip's record, so that one-shots of the same source play on.
  if (_playing) Audio::instance().Stop(*this, _playing.get());
  _playing = nullptr;
}

void AudioSource::SetPlaying(bool plays) {
  if (plays)
    Play();
  else
    Stop();
}

bool AudioSource::IsPlaying() const { return _playing && !_playing->hasEnded && !_playing->isPaused; }

float AudioSource::Seconds() const { return _playing ? static_cast<float>(_playing->seconds) : 0; }

void AudioSource::PlayOnce(std::shared_ptr<const Sound> sound, float volume) {
  if (IsActive() && sound) Audio::instance().Start(*this, std::move(sound), volume);
}

const std::shared_ptr<const Sound>& AudioSource::Clip() const {
  // The id can change on its own through Describe, so a loaded clip counts only while its id
  // matches. With an empty id the clip stays as it is.
  if (!_clipId.empty() && (!_clip || _clip->id != _clipId)) _clip = Sounds::instance().Get(_clipId);
  return _clip;
}

void AudioSource::SetClip(std::shared_ptr<const Sound> clip) {
  Stop();
  _clipId = clip ? clip->id : "";
  _clip = std::move(clip);
}

void AudioSource::Describe(Fields& fields) {
  fields("clip", _clipId);
  fields("volume", _volume);
  fields("isLooping", _isLooping);
  fields("playsAtOnce", _playsAtOnce);
  fields.Read("isPlaying", [this] { return IsPlaying(); });
  fields.Read("loudness", [this] { return Audio::instance().VolumeOf(*this); });
  fields.Read("isHeard", [this] { return _playing && Audio::instance().IsHeard(*_playing); });
  fields.Read("seconds", [this] { return Seconds(); });
  fields.Call("Play", [this] { Play(); });
  fields.Call("Pause", [this] { Pause(); });
  fields.Call("Resume", [this] { Resume(); });
  fields.Call("Stop", [this] { Stop(); });
  fields.Call("PlayOnce", [this](const Json& id) { PlayOnce(Sounds::instance().Get(id.AsText())); });
}

void AudioSource::OnEnable() {
  if (_playsAtOnce) Play();
}

void AudioSource::OnDisable() {
  _playing = nullptr;
  if (Audio::IsRunning()) Audio::instance().Stop(*this);
}

}  // namespace seaside
