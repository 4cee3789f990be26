#pragma once
#include "core/Singleton.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Plays the game's sounds by id. An id without a sound does nothing.
class CommonSoundPlayer : public SingletonManager<CommonSoundPlayer> {
 public:
  // Plays a clip once, however many ask for it in the same frame. Other sounds continue.
  void PlayShot(std::string_view soundId, float volume);
  // Sounds that play until they are stopped: "eat", "drink", "level_up".
  void PlayAudio(std::string_view soundId);
  void StopAudio(std::string_view soundId);

  // Some of these pause with the game's time. ClockManager calls these functions.
  void OnPauseGame();
  void OnUnPauseGame();

  void Describe(Fields& fields) override;

 private:
  OrderedMap<std::string, Ref<AudioSource>> _audioPairDict;
  std::vector<std::string> _beAffectedByGamePauseAudioList;
  Ref<AudioSource> _oneShotAudio;
  int64_t _shotFrame = -1;
  std::vector<std::shared_ptr<const Sound>> _shotsOfFrame;
  std::vector<Ref<AudioSource>> _tempPauseAudioList;
};

}  // namespace seaside
