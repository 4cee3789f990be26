/*
 * Starts the platform's advert service and plays rewarded videos through it, passing the results
 * on to the game's AdManager. ShowReward refuses while a video is running or if the service hasn't
 * started successfully, and OnAdvertEvent forwards what the service reports about a shown video. A
 * refusal and an exception end in the same Failed notice as a failed video.
 */
#include "front/AdMediation.h"

#include "core/ConfigManager.h"
#include "core/TotalGameManager.h"
#include "engine/base/Log.h"
#include "front/AdManager.h"
#include "platform/Platform.h"

namespace seaside {

namespace {

const std::string kTag = "[AdMediation] ";

void NotifyEnded(AdvertStatus status) {
  if (const auto adverts = TotalGameManager::instance ? TotalGameManager::instance->TAdManager() : nullptr)
    adverts->onRewardVideoEnded(static_cast<int>(status));
}

void ReportFailed(const std::string& reason) {
  Log::Warning(kTag + reason + "，按失败处理");
  NotifyEnded(AdvertStatus::Failed);
}

}  // namespace

void AdMediationInitializer::EnsureInitialized() {
  // The order of the tests matters: without consent the exchange isn't reached, so _initStarted
  // stays false and a later call can still start the service.
  if (!ConfigManager::HasPrivacyConsent() || std::exchange(_initStarted, true)) return;
  Log::Info(kTag + "开始初始化聚合 SDK ...");
  Platform::instance().adverts->Start(this, [this](const Answer<Nothing>& answer) {
    _initFinished = true;
    _initSucceeded = answer.Succeeded();
    if (_initSucceeded)
      Log::Info(kTag + "初始化成功");
    else
      Log::Warning(kTag + "初始化失败: " + std::to_string(answer.code) + " / " + answer.error);
  });
}

void Guanggao_AdMediation::ShowReward() {
  if (_isInLoading) return ReportFailed("上一条激励视频还在展示中");
  if (!_initializer.IsInitialized()) return ReportFailed("聚合 SDK 未初始化成功");
  _isInLoading = true;
  try {
    Platform::instance().adverts->Show(
        TotalGameManager::instance->UserId, this,
        [this](AdvertStatus status, const std::string& reason) { OnAdvertEvent(status, reason); });
  } catch (const std::exception& error) {
    // Without this reset, every later video would be refused as still showing.
    _isInLoading = false;
    Log::Error(kTag + error.what());
    ReportFailed("调用自动展示接口异常");
  }
}

// After `Watched`, the video is still on the screen.
void Guanggao_AdMediation::OnAdvertEvent(AdvertStatus status, const std::string& reason) {
  // Watched keeps the flag set, so a new video is refused until another status arrives.
  _isInLoading = status == AdvertStatus::Watched;
  if (status == AdvertStatus::Watched) Log::Info(kTag + "激励校验通过");
  if (status == AdvertStatus::Failed) Log::Warning(kTag + "激励视频加载/展示失败: " + reason);
  NotifyEnded(status);
}

}  // namespace seaside
