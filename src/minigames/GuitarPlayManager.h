#pragma once
#include "core/Singleton.h"
#include "engine/base/OrderedMap.h"
#include "engine/time/Sequence.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class AudioSource;
class BegItem;
struct Sound;
struct SoundLoad;

// The beats of a song: the time of each beat, and its lane, one of four.
struct GuitarTrackConfig {
  std::string _music_id;
  float _total_seconds = 0;
  std::vector<float> _point_time_list;  // in seconds, ascending
  std::vector<int> _point_idx_list;
  void Describe(Fields& fields);
};

// Runs the guitar game: it plays the music and counts the hits. GuitarPlayPanel shows the beats and checks
// the presses.
class GuitarPlayManager : public SingletonManager<GuitarPlayManager> {
 public:
  void BeginPlay(const std::shared_ptr<BegItem>& score);
  void EndPlay();
  bool IsInPlay() const { return _isInPlay; }
  int ComboNum() const { return _comboNum; }  // consecutive hits

  // Returns the lane of the next beat if it is due within that many seconds, else -1.
  int GetCreatePoint(float offset);
  void OnInvokeSuccessRemovePoint();
  void OnInvokeErrorPause();
  void OnInvokeErrorResume();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void OnLoaded(const std::shared_ptr<const Sound>& clip);
  void ShowResult() const;

  OrderedMap<std::string, GuitarTrackConfig> _guitarTrackConfigDict;  // the key is the id of the sheet music
  Ref<AudioSource> _audio;

  bool _isInPlay = false, _hasBeginPlay = false, _isInErrorPause = false;
  std::shared_ptr<SoundLoad> _music_handle;
  GuitarTrackConfig _setGuitarTrackConfig;
  float _thisTargetVolumn = 1;
  float _accPlaySeconds = 0;
  size_t _nextPoint = 0;
  int _comboNum = 0, _hits = 0, _bestCombo = 0;
  Sequence _pauseWait;
};

// Hides the display and the buttons on the screen during a music game, or shows them again.
void ClearScreenForMusic(bool clears);

}  // namespace seaside
