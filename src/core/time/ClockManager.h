#pragma once
#include "core/Singleton.h"
#include "core/save/ArchiveInterface.h"
#include "core/time/G_Time.h"

namespace seaside {

// Keeps the game's time: a clock that pauses, and one that does not.
class ClockManager : public SingletonManager<ClockManager>, public ArchiveInterface {
 public:
  // The game clock, which every timed rule reads, and the one that keeps running during pauses.
  seaside::G_Time& G_Time() { return _time; }
  seaside::G_Time& R_Time() { return _realTime; }

  void Init() override;
  void Tick(float frameTime);

  float TimeSpeed() const { return _timeSpeed; }
  void SetTimeSpeed(float speed);
  void UpdateTimeSpeed();
  float RatioRareSecondsPreDay() const { return ratio_rareSecondsPreDay; }
  void SetRatioRareSecondsPreDay(float ratio);
  float SecondsPreTime() const { return secondsPreTime; }  // game seconds for each second of frame time

  // A counter: each holder raises it and lowers it again.
  void AddPauseGame();
  void RemovePauseGame();
  int PauseGameCount() const { return _pauseGameCount; }
  void SetPauseGameCount(int count);
  bool PauseGame() const { return _pauseGame; }
  void SetPauseGame(bool pause);
  bool InPause() const { return _inPause; }
  void SetInPause(bool pause) { _inPause = pause; }

  // By the game clock's hour.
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

  // Moves the game clock on, at once or after an animation of `animTime` seconds.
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
  float rareSecondsPreDay = 1800;  // real seconds
  float ratio_rareSecondsPreDay = 1;
  float secondsPreTime = 10;
  bool _inPause = false;
  bool inAnim = false;
};

}  // namespace seaside
