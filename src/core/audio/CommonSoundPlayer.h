#pragma once
#include "core/Singleton.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Plays the sounds of the game by id. Nothing happens for an id that has no sound.
class CommonSoundPlayer : public SingletonManager<CommonSoundPlayer> {
 public:
  // Any clip, once, over whatever else sounds.
  void PlayShot(std::string_view clipId, float volume);
  // Sounds that run until they are stopped: "eat", "drink", "level_up".
  void PlayAudio(std::string_view soundId);
  void StopAudio(std::string_view soundId);

  // Some of the latter stop with the game's time and go on with it. The clock calls these.
  void OnPauseGame();
  void OnUnPauseGame();

  void Describe(Fields& fields) override;

 private:
  OrderedMap<std::string, Ref<AudioSource>> _audioPairDict;
  std::vector<std::string> _beAffectedByGamePauseAudioList;
  Ref<AudioSource> _oneShotAudio;
  std::vector<Ref<AudioSource>> _tempPauseAudioList;
};

}  // namespace seaside
