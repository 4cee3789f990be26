/*
 * Looks sounds up by id and plays them in two ways: short clips go through one shared source,
 * while longer sounds have their own sources in a dictionary and are started and stopped by id. A
 * pause remembers the sources it halts, and its end resumes exactly that list.
 */
#include "core/audio/CommonSoundPlayer.h"

#include "engine/base/Lists.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(CommonSoundPlayer);

void CommonSoundPlayer::PlayShot(std::string_view soundId, float volume) {
  const auto clip = Sounds::instance().Get(soundId);
  if (!clip || !_oneShotAudio) return;
  // Several causes for a sound in one frame don't make it louder.
  if (const int64_t frame = Time::instance().FrameCount(); frame != _shotFrame) {
    _shotFrame = frame;
    _shotsOfFrame.clear();
  }
  // The first request of the frame sets the volume; a later one for the same clip is dropped even
  // if it is louder.
  if (Contains(_shotsOfFrame, clip)) return;
  _shotsOfFrame.push_back(clip);
  _oneShotAudio->PlayOnce(clip, volume);
}

void CommonSoundPlayer::PlayAudio(std::string_view soundId) {
  if (const auto* source = _audioPairDict.Find(soundId); source && *source) (*source)->Play();
}

void CommonSoundPlayer::StopAudio(std::string_view soundId) {
  if (const auto* source = _audioPairDict.Find(soundId); source && *source) (*source)->Stop();
}

void CommonSoundPlayer::OnPauseGame() {
  // Only sources that are playing now are remembered, so the resume doesn't start a sound that was
  // silent before the pause.
  _tempPauseAudioList.clear();
  for (const auto& [id, source] : _audioPairDict) {
    if (!source || !source->IsPlaying() || !Contains(_beAffectedByGamePauseAudioList, id)) continue;
    source->Pause();
    _tempPauseAudioList.push_back(source);
  }
}

void CommonSoundPlayer::OnUnPauseGame() {
  for (const Ref<AudioSource>& source : _tempPauseAudioList)
    if (source) source->Resume();
  _tempPauseAudioList.clear();
}

void CommonSoundPlayer::Describe(Fields& fields) {
  FIELDS(_audioPairDict, _beAffectedByGamePauseAudioList, _oneShotAudio);
  // A call from data passes just an id, so the volume is fixed here.
  fields.Call("PlayShot", [this](const Json& id) { PlayShot(id.AsText(), 0.55f); });
  fields.Call("PlayAudio", [this](const Json& id) { PlayAudio(id.AsText()); });
  fields.Call("StopAudio", [this](const Json& id) { StopAudio(id.AsText()); });
}

}  // namespace seaside
