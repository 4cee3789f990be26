#pragma once
#include "core/ArchiveInterface.h"

#include <functional>

namespace seaside {

// Films that are watched for a reward.
class AdManager : public ArchiveInterface {
 public:
  int _flee_func_day_timestamp = 0;  // the day on which the player was last freed from the scenery

  void Init() {}
  // Hears how it ended: 0 when the film was watched to its end. Within a minute of the last one there is
  // none.
  void StartToPlayRewardVideoAd(std::function<void(int status)> onFinished);
  void OnStartGame();
  void OnEndGame();
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  int day_watch_litang_count = 0, day_jingxibox_guanggao_count = 0, day_watch_newyearTv_count = 0;
  int cancel_afdian_count = 0;
  int _dayListener = 0;
  double _lastEnd = -60;  // seconds of real time
};

}  // namespace seaside
