/*
 * Turns frame time into game time for two clocks and tells listeners when to refresh what they
 * show. Tick multiplies the frame time by a rate that UpdateTimeSpeed derives from the speed and
 * the length of a day. Pauses are counted, and the count sets `_inPause`, the flag that stops the
 * game clock; a time skip overrides it. The real clock takes the same rate but ignores the flag.
 * Saves hold the game clock only.
 */
#include "core/time/ClockManager.h"

#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/audio/CommonSoundPlayer.h"
#include "core/time/DurationEffectManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(ClockManager);

// Both ends belong to the span: from 7 to 19 means 7:00 to 19:59.
bool IsBetween(int hour, int first, int last) { return hour >= first && hour <= last; }
}  // namespace

void ClockManager::Init() {
  // Replaces the default rate of 10 by the one that follows from the speed and the day length.
  UpdateTimeSpeed();
  _time.updateTime();  // sets the weekday for the date in the scene
  _realTime.updateTime();
  // A jump over several days sends a single NEW_DAY, as dayUpdate runs at most once for an
  // advance.
  _time.dayUpdate.Add(this, [] {
    if (InGameManager::instance)
      InGameManager::instance->MsgDispatcher().SendMessage({MESSAGE_TYPE::NEW_DAY});
  });
}

void ClockManager::Tick(float frameTime) {
  // At a rate of 48, a frame of 0.025 seconds adds 1.2 game seconds. The clocks keep the fraction
  // for the next frame.
  const float seconds = secondsPreTime * frameTime;
  _realTime.addSeconds(seconds);
  // A skip ends when the game clock has advanced far enough, so the clock must run during it even
  // if the game is paused.
  const bool isSkipping = InGameManager::instance && InGameManager::instance->DurationEffectMgr().IsInWork();
  if (!_inPause || isSkipping) _time.addSeconds(seconds);
  constexpr float kDisplay = 0.1f;
  if ((_sinceDisplayUpdate += frameTime) < kDisplay) return;
  // Starts again from 0 and drops the excess: with frames of 0.04 seconds, every third one updates
  // the display, and a long frame does so just once.
  _sinceDisplayUpdate = 0;
  displayUpdate.ForEach([](const auto& show) { Guarded(show, [] { return std::string("display"); }); });
}

void ClockManager::SetTimeSpeed(float speed) {
  // Takes the remainder and doesn't clamp: 12 becomes 2, and 10 becomes 0.
  _timeSpeed = std::fmod(speed, 10.f);
  UpdateTimeSpeed();
}

void ClockManager::SetRatioRareSecondsPreDay(float ratio) {
  ratio_rareSecondsPreDay = ratio;
  UpdateTimeSpeed();
}

void ClockManager::UpdateTimeSpeed() {
  secondsPreTime = _timeSpeed * 86400 / (rareSecondsPreDay * ratio_rareSecondsPreDay);
  Time::instance().SetScale(_timeSpeed);
}

void ClockManager::AddPauseGame() { SetPauseGameCount(_pauseGameCount + 1); }
void ClockManager::RemovePauseGame() { SetPauseGameCount(_pauseGameCount - 1); }

void ClockManager::SetPauseGameCount(int count) {
  // Stays at 0 after a surplus RemovePauseGame; a negative count would swallow the next
  // AddPauseGame.
  _pauseGameCount = std::max(count, 0);
  SetPauseGame(_pauseGameCount > 0);
}

// Leaves the counter alone, so the next change of the count overrides what was set here.
void ClockManager::SetPauseGame(bool pause) {
  _pauseGame = _inPause = pause;
  if (!CommonSoundPlayer::instance) return;
  if (pause) {
    CommonSoundPlayer::instance->OnPauseGame();
  } else {
    CommonSoundPlayer::instance->OnUnPauseGame();
  }
}

bool ClockManager::IsDay() const { return IsBetween(_time.Hour(), 7, 19); }
bool ClockManager::IsMorning() const { return IsBetween(_time.Hour(), 4, 10); }
bool ClockManager::IsNoon() const { return IsBetween(_time.Hour(), 11, 13); }
bool ClockManager::IsLunchTime() const { return IsBetween(_time.Hour(), 10, 15); }
bool ClockManager::IsDinnerTime() const { return IsBetween(_time.Hour(), 15, 19); }
bool ClockManager::IsEvening() const { return IsBetween(_time.Hour(), 18, 23); }
// This span and the next two cross midnight, hence the "or": 22:00 to 3:59 here. The spans
// overlap, too: at 18:00 it is day, dinner time, evening and night at once.
bool ClockManager::IsDeepNight() const { return _time.Hour() >= 22 || _time.Hour() <= 3; }
bool ClockManager::IsNight() const { return _time.Hour() >= 17 || _time.Hour() <= 5; }
bool ClockManager::IsMidNight() const { return _time.Hour() >= 23 || _time.Hour() <= 5; }
bool ClockManager::IsMealTime() const { return IsNoon() || IsBetween(_time.Hour(), 4, 6); }

void ClockManager::addTimes(float seconds, bool playAnim, float animTime) {
  if (playAnim && inAnim) Log::Error("当前已经在播放时间动画");
  // During an animation, a further request takes effect at once, even if it asked for an animation
  // itself.
  if (!playAnim || inAnim) {
    _time.addSeconds(seconds);
    return;
  }
  // The game clock stands still during the animation and gets the whole sum at its end. A pause
  // from before is then put back.
  const bool wasInPause = _inPause;
  inAnim = _inPause = true;
  Sequence().Wait(animTime).Call(this, [this, seconds, wasInPause] {
    inAnim = false;
    _inPause = wasInPause;
    _time.addSeconds(seconds);
  });
}

void ClockManager::TestAnim() { addTimes(3600, /*playAnim=*/true, 2); }

Json ClockManager::ArchiveSave() {
  return Json::MakeObject({{"second_stamp", _time.SecondTimeStamp()},
                           {"year", _time.Year()},
                           {"month", _time.Month()},
                           {"day", _time.Day()},
                           {"hour", _time.Hour()},
                           {"minute", _time.Minute()}});
}

void ClockManager::ArchiveLoad(const Json& json) {
  constexpr int kLatest = 2'000'000'000;  // in damaged saves; what is planned for later must fit into an int
  auto time = _time;                      // if it can't be read, the clock stays as it was
  // Leaves the stamp's remainder by 60 in the seconds, which have no key of their own: 3725 gives
  // 5. What it carries into the other units is replaced by the saved values below.
  time.UseSecondStamp(std::min(json.At("second_stamp").AsInt(), kLatest));
  time.SetYear(json.Get("year", time.Year()));
  time.SetMonth(json.Get("month", time.Month()));
  time.SetDay(json.Get("day", time.Day()));
  time.SetHour(json.Get("hour", time.Hour()));
  time.SetMinute(json.Get("minute", time.Minute()));
  // The month isn't in this list because updateTime throws for one outside 0 to 11.
  if (std::min({time.SecondTimeStamp(), time.Year(), time.Day(), time.Hour(), time.Minute()}) < 0)
    throw std::out_of_range("there is no time before the first day");
  time.updateTime();  // the weekday follows the date
  _time = time;
}

void ClockManager::Describe(Fields& fields) {
  fields("G_Time", _time);
  fields("R_Time", _realTime);
  fields("TimeSpeed", _timeSpeed);
  FIELDS(rareSecondsPreDay, ratio_rareSecondsPreDay);
  fields.Read("SecondsPreTime", [this] { return secondsPreTime; });
  fields.Read("PauseGameCount", [this] { return _pauseGameCount; });
  fields.Read("InPause", [this] { return _inPause; });
  fields.Call("addTimes", [this](const Json& seconds) { addTimes(seconds.AsFloat()); });
  fields.Call("TestAnim", [this] { TestAnim(); });
}

}  // namespace seaside
