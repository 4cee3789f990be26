#pragma once
#include "core/Singleton.h"
#include "core/audio/MusicSource.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/OrderedMap.h"
#include "world/sky/WeatherManager.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

struct AsyncResHandle;

// A group of places that share their music.
struct BGMSceneGroup {
  std::string _bgm_scene_group_id;
  std::vector<std::string> _scene_list;
  void Describe(Fields& fields);
};

struct BGMClipConfig {
  std::string _clip_id;
  float _volumn = 0.3f;
  std::string _next;  // the entry that is played after this one; empty means the first one again
  void Describe(Fields& fields);
};

// Plays the music of the player's place, chosen by hour and weather, on the AudioSource of the same object.
class BGMManager : public SingletonManager<BGMManager> {
 public:
  void StartUse() override;

  // Chooses the music anew. This also happens by itself when the player enters a place of another group, and
  // within a game minute after a piece has ended.
  void UpdateBGM();
  void onChangeScene();                 // call it when the player was put into another place without a door
  void playBGM(const std::string& id);  // an empty or unknown id means silence
  // Returns the music of a group at an hour, or an empty id.
  static std::string MusicOf(const std::string& groupId, int hour, WeatherType weather);

  std::shared_ptr<BGMSceneGroup> ThisGroup() const { return _thisGroup; }
  void SetThisGroup(std::shared_ptr<BGMSceneGroup> group);
  bool IsInPlay() const { return _isInPlay; }
  void SetIsInPlay(bool plays);

  // Reasons to turn the music down: to a tenth while other music plays, to nothing while it is hidden, and to
  // nothing near a MusicSource that plays.
  bool IsInOtherMusicPlaying() const { return _isInOtherMusicPlaying; }
  void SetIsInOtherMusicPlaying(bool plays) { _isInOtherMusicPlaying = plays; }
  bool IsInHideBgmMusic() const { return _isInHideBgmMusic; }
  void SetIsInHideBgmMusic(bool hides) { _isInHideBgmMusic = hides; }
  Ref<MusicSource> ThisNearMusicSource() const { return _thisNearMusicSource; }
  void SetThisNearMusicSource(Ref<MusicSource> source) { _thisNearMusicSource = source; }

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void checkBgmFinished();
  void updatePlayStatus();
  void LeaveOff();
  const BGMClipConfig* PieceOf(const std::string& id) const;
  AudioSource& Source() const { return *Host().Get<AudioSource>(); }

  std::vector<std::shared_ptr<BGMSceneGroup>> _allBgmSceneGroups;
  OrderedMap<std::string, BGMClipConfig> _audio_clip_dict;
  std::shared_ptr<BGMSceneGroup> _thisGroup;
  bool _isInPlay = false;
  std::shared_ptr<AsyncResHandle> _bgm_handle;
  bool _isInOtherMusicPlaying = false;
  bool _isInHideBgmMusic = false;
  Ref<MusicSource> _thisNearMusicSource;
  float _globalBgmSoundRatio = 1;
  float _thisClipVolumn = 1;
  std::map<std::string, float> _leftAt;       // in seconds; interrupted pieces go on from there
  std::string _music;                         // the id that `playBGM` got last
  std::map<std::string, std::string> _turns;  // by music id: the entry whose turn it is
};

}  // namespace seaside
