#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"

#include <functional>
#include <memory>

namespace seaside {

class GuangggaoInterface;
class Routine;

// Films that are watched for a reward, and how often that was done today. It lives as long as the program.
class AdManager : public Tracked, public ArchiveInterface {
 public:
  using OnRewardVideoPlayFinishedDelegate = std::function<void(int status)>;
  static constexpr int kWatched = 0, kFailed = 2, kClosed = 3;

  // Whoever gives the reward raises its counter.
  int _day_has_use_resurrection_count = 0, _day_use_force_bargin_count = 0;
  int _day_watch_litang_count = 0, _day_jingxibox_guanggao_count = 0, _day_watch_newyearTv_count = 0;
  int _flee_func_day_timestamp = 0;  // the real day on which the player was last freed from the scenery

  void Init();
  void OnStartGame();
  void OnEndGame();
  // Within a minute of the last one the player is told to wait, and the callback hears nothing.
  void StartToPlayRewardVideoAd(OnRewardVideoPlayFinishedDelegate onFinished);
  void onRewardVideoEnded(int status);  // by the provider

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  Routine ShowRewardVideoAd();
  Routine LoadRewardVideoAd();
  void onNewDay();

  std::shared_ptr<GuangggaoInterface> _thisGuanggao;
  OnRewardVideoPlayFinishedDelegate _onRewardVideoPlayFinished;
  double lastGuanggaoTimeStamp = 0;  // seconds of real time
};

}  // namespace seaside
