#pragma once
#include "core/Singleton.h"
#include "core/save/ArchiveInterface.h"
#include "core/time/G_Time.h"

namespace seaside {

// Keeps the game's time in two clocks: one stops during pauses, the other does not.
class ClockManager : public SingletonManager<ClockManager>, public ArchiveInterface {
 public:
  // The game clock, on which all timed rules depend, and the clock that continues during pauses.
  seaside::G_Time& G_Time() { return _time; }
  seaside::G_Time& R_Time() { return _realTime; }
  // Ten times a second, also during pauses. For what the player sees: its changes needn't be shown earlier.
  Event<> displayUpdate;

  void Init() override;
  void Tick(float frameTime);

  float TimeSpeed() const { return _timeSpeed; }
  void SetTimeSpeed(float speed);
  void UpdateTimeSpeed();
  float RatioRareSecondsPreDay() const { return ratio_rareSecondsPreDay; }
  void SetRatioRareSecondsPreDay(float ratio);
  // How many game seconds pass in a second of frame time.
  float SecondsPreTime() const { return secondsPreTime; }

  // This is a counter: each holder raises it once and lowers it once.
  void AddPauseGame();
  void RemovePauseGame();
  int PauseGameCount() const { return _pauseGameCount; }
  void SetPauseGameCount(int count);
  bool PauseGame() const { return _pauseGame; }
  void SetPauseGame(bool pause);
  bool InPause() const { return _inPause; }
  void SetInPause(bool pause) { _inPause = pause; }

  // decided by the game clock's hour
  bool IsDay() const;
  bool IsMorning() const;
  bool IsNoon() const;
  bool IsLunchTime() const;
  bool IsDinnerTime() const;
  bool IsEvening() const;
  bool IsDeepNight() const;
  bool IsNight() const;
  bool IsMidNight() const;
  bool IsMealTime() const;

  // Advances the game clock, either at once or during an animation of `animTime` seconds.
  void addTimes(float seconds, bool playAnim = false, float animTime = 0);
  void TestAnim();

  std::string GetUniqueId() const { return "clock_manager"; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

  void Describe(Fields& fields) override;

 private:
  seaside::G_Time _time, _realTime;
  float _timeSpeed = 1;
  bool _pauseGame = false;
  int _pauseGameCount = 0;
  float rareSecondsPreDay = 1800;  // in real seconds
  float ratio_rareSecondsPreDay = 1;
  float secondsPreTime = 10;
  float _sinceDisplayUpdate = 0;  // seconds of frame time
  bool _inPause = false;
  bool inAnim = false;
};

}  // namespace seaside
