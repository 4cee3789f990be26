#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"

#include <functional>
#include <memory>

namespace seaside {

class GuangggaoInterface;
class Routine;

// Shows videos that the player watches for a reward, and counts them for each day. It lives as long as the
// program.
class AdManager : public Tracked, public ArchiveInterface {
 public:
  using OnRewardVideoPlayFinishedDelegate = std::function<void(int status)>;
  static constexpr int kWatched = 0, kFailed = 2, kClosed = 3;

  // The caller raises the counter when it gives the reward.
  int _day_has_use_resurrection_count = 0, _day_use_force_bargin_count = 0;
  int _day_watch_litang_count = 0, _day_jingxibox_guanggao_count = 0, _day_watch_newyearTv_count = 0;
  int _flee_func_day_timestamp = 0;  // the real day on which the player was last freed from the scenery

  void Init();
  void OnStartGame();
  void OnEndGame();
  bool HasToWait() const;  // the last video was watched less than a minute ago
  // While the player has to wait, a page says so, and `onWait` is called instead.
  void StartToPlayRewardVideoAd(
      OnRewardVideoPlayFinishedDelegate onFinished, std::function<void()> onWait = [] {});
  void onRewardVideoEnded(int status);  // called by the provider

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  Routine ShowRewardVideoAd();
  Routine LoadRewardVideoAd();
  void onNewDay();
  double SecondsSinceLast() const;

  std::shared_ptr<GuangggaoInterface> _thisGuanggao;
  OnRewardVideoPlayFinishedDelegate _onRewardVideoPlayFinished;
  // When the last advert ended, by the clock of the frames and by the device's. The first stands still while
  // the player is elsewhere, the second hardly moves in a play script.
  double lastGuanggaoTimeStamp = 0, _lastDeviceTime = 0;
};

}  // namespace seaside
