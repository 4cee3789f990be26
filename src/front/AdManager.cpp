#include "front/AdManager.h"

#include "characters/PawnManager.h"
#include "core/ClockManager.h"
#include "core/GText.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "dialog/FeatureDialogManager.h"
#include "engine/time/Time.h"
#include "platform/Platform.h"

#include <cmath>
#include <utility>

namespace seaside {

void AdManager::StartToPlayRewardVideoAd(std::function<void(int)> onFinished) {
  const double left = _lastEnd + 60 - Time::instance().RealNow();
  if (left > 0)
    return InGameManager::instance->FeatureDialogMgr().InvokeDownDialogByRawContent(
        GText::GFormat("观看广告过于频繁，请稍后再试，还剩{0}秒。", {static_cast<int>(std::ceil(left))}), "",
        PawnManager::instance->MainController()->_player);
  // A film that was watched is closed afterwards; only the first of the two counts.
  Platform::instance().adverts->Show("", Owner(),
                                     [self = TotalGameManager::instance->TAdManager(), onFinished](
                                         AdvertStatus status, const std::string&) mutable {
                                       if (const auto call = std::exchange(onFinished, nullptr)) {
                                         call(static_cast<int>(status));
                                         self->_lastEnd = Time::instance().RealNow();
                                       }
                                     });
}

void AdManager::OnStartGame() {
  _dayListener = ClockManager::instance->G_Time().dayUpdate.Add(
      [this] { day_watch_litang_count = day_jingxibox_guanggao_count = day_watch_newyearTv_count = 0; });
}

void AdManager::OnEndGame() {
  if (ClockManager::instance) ClockManager::instance->G_Time().dayUpdate.Remove(_dayListener);
}

Json AdManager::ArchiveSave() {
  return Json::MakeObject({{"day_watch_litang_count", day_watch_litang_count},
                           {"day_jingxibox_guanggao_count", day_jingxibox_guanggao_count},
                           {"day_watch_newyearTv_count", day_watch_newyearTv_count},
                           {"flee_func_timestamp", _flee_func_day_timestamp},
                           {"cancel_afdian_count", cancel_afdian_count}});
}

void AdManager::ArchiveLoad(const Json& json) {
  day_watch_litang_count = json.At("day_watch_litang_count").AsInt();
  day_jingxibox_guanggao_count = json.At("day_jingxibox_guanggao_count").AsInt();
  day_watch_newyearTv_count = json.At("day_watch_newyearTv_count").AsInt();
  _flee_func_day_timestamp = json.Get("flee_func_timestamp", _flee_func_day_timestamp);
  cancel_afdian_count = json.Get("cancel_afdian_count", cancel_afdian_count);
}

}  // namespace seaside
