/*
 * Plays reward videos with a pause between them and keeps the daily counters.
 * StartToPlayRewardVideoAd stores the caller's callback and starts a routine that loads a video if
 * necessary and shows it. The provider later reports to onRewardVideoEnded, which hands the status
 * to that callback. Init must run first, since it creates the provider that the other steps use.
 */
#include "front/AdManager.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/time/Routine.h"
#include "engine/time/Time.h"
#include "front/AdMediation.h"
#include "platform/Platform.h"

#include <algorithm>
#include <chrono>

namespace seaside {

namespace {
constexpr int kCooldown = 60;  // real seconds

double DeviceNow() {
  // A steady clock does not jump when the date or time of the device is changed.
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Other words than the last time.
talk::Page SponsorsWords() {
  // The number of tries is limited, because a store with a single text would otherwise loop
  // forever. After 20 repeats the same words are accepted.
  constexpr int kTries = 20;
  static std::string last;
  talk::Page page = talk::Stored("sponsor");
  for (int i = 0; i < kTries && page->content == last; ++i) page = talk::Stored("sponsor");
  last = page->content;
  return page;
}
}  // namespace

void AdManager::Init() {
  _thisGuanggao = std::make_shared<Guanggao_AdMediation>();
  _thisGuanggao->Init();
  // Both clocks start 61 seconds back, one more than the pause, so the first video need not wait.
  lastGuanggaoTimeStamp = Time::instance().RealNow() - kCooldown - 1;
  _lastDeviceTime = DeviceNow() - kCooldown - 1;
}

void AdManager::OnStartGame() {
  Clock().dayUpdate.Set(this, [this] { onNewDay(); });
  // Loads a video ahead, so that the first request may find one ready.
  Routines::Start(this, LoadRewardVideoAd());
}

// Drops the reward of a running video, because its game has ended. What was watched today counted there, too.
void AdManager::OnEndGame() {
  _onRewardVideoPlayFinished = nullptr;
  onNewDay();
  // onNewDay leaves this alone because it holds a day, not a daily count, so the end of a game
  // resets it separately.
  _flee_func_day_timestamp = 0;
  if (ClockManager::instance) Clock().dayUpdate.RemoveAll(this);
}

void AdManager::onNewDay() {
  _day_has_use_resurrection_count = _day_use_force_bargin_count = 0;
  _day_watch_litang_count = _day_jingxibox_guanggao_count = _day_watch_newyearTv_count = 0;
}

double AdManager::SecondsSinceLast() const {
  // The clock that has moved further decides: with 20 seconds on one and 90 on the other, the
  // pause is over.
  return std::max(Time::instance().RealNow() - lastGuanggaoTimeStamp, DeviceNow() - _lastDeviceTime);
}

bool AdManager::HasToWait() const { return SecondsSinceLast() < kCooldown; }

void AdManager::StartToPlayRewardVideoAd(OnRewardVideoPlayFinishedDelegate onFinished,
                                         std::function<void()> onWait) {
  if (HasToWait()) {
    // Cutting off the fraction rounds the remaining time up: after 42.7 seconds the page says 18,
    // and it never says 0.
    const int elapsed = Truncate(SecondsSinceLast());
    return talk::Say("", talk::Then(talk::Text(GText::GFormat("观看广告过于频繁，请稍后再试，还剩{0}秒。",
                                                              {kCooldown - elapsed})),
                                    std::move(onWait)));
  }
  Log::Info("GGG StartToPlayRewardVideoAd");
  // The callback of the running video must still be called.
  if (_thisGuanggao->IsInLoading()) return onFinished(kFailed);
  _onRewardVideoPlayFinished = std::move(onFinished);
  Routines::Start(this, ShowRewardVideoAd());
}

Routine AdManager::ShowRewardVideoAd() {
  if (!_thisGuanggao->IsReadyToPlay()) {
    Log::Info("未加载好视频,准备加载视频!");
    Routines::Start(this, LoadRewardVideoAd());
    const auto isReady = [this] { return _thisGuanggao->IsReadyToPlay(); };
    // The wait is for the provider, not for the loading routine, so a load that somebody else
    // started serves as well.
    co_await Until(isReady);
  }
  Log::Info("InternalPlayRewardVideoAd");
  _thisGuanggao->ShowReward();
}

Routine AdManager::LoadRewardVideoAd() {
  if (_thisGuanggao->IsInLoading()) co_return;
  if (!_thisGuanggao->IsInited()) {
    _thisGuanggao->Init();
    const auto isInited = [this] { return _thisGuanggao->IsInited(); };
    co_await Until(isInited);
    Log::Info("广告sdk 初始化完毕");
  }
  _thisGuanggao->LoadReward();
}

void AdManager::onRewardVideoEnded(int status) {
  // The member is emptied before the call, so a second report for the same video gives no second
  // reward and does not restart the pause.
  if (const auto call = std::exchange(_onRewardVideoPlayFinished, nullptr)) {
    // Where the platform has no videos, a sponsor's page takes their place, and the reward comes
    // after that page. The callback is copied because it runs later.
    if (status == kWatched && !Platform::instance().adverts->HasVideos())
      talk::Say("赞助商广告", talk::Then(SponsorsWords(), [call] { call(kWatched); }));
    else
      call(status);
    lastGuanggaoTimeStamp = Time::instance().RealNow();
    _lastDeviceTime = DeviceNow();
  }
  // Stands outside the block above, so the next video is loaded even if the callback was already
  // used or dropped.
  if (status == kClosed) _thisGuanggao->LoadReward();
}

Json AdManager::ArchiveSave() {
  return Json::MakeObject({{"day_watch_litang_count", _day_watch_litang_count},
                           {"day_jingxibox_guanggao_count", _day_jingxibox_guanggao_count},
                           {"day_watch_newyearTv_count", _day_watch_newyearTv_count},
                           {"flee_func_timestamp", _flee_func_day_timestamp}});
}

void AdManager::ArchiveLoad(const Json& json) {
  _day_watch_litang_count = json.Get("day_watch_litang_count", 0);
  _day_jingxibox_guanggao_count = json.Get("day_jingxibox_guanggao_count", 0);
  _day_watch_newyearTv_count = json.Get("day_watch_newyearTv_count", 0);
  // Missing counts become 0, but a missing day keeps the present value, which OnEndGame has set to
  // 0.
  _flee_func_day_timestamp = json.Get("flee_func_timestamp", _flee_func_day_timestamp);
}

}  // namespace seaside
