#pragma once
#include "core/ArchiveInterface.h"

namespace seaside {

// Films that are watched for a reward.
class AdManager : public ArchiveInterface {
 public:
  void Init() {}
  void OnStartGame();
  void OnEndGame();
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  int day_watch_litang_count = 0, day_jingxibox_guanggao_count = 0, day_watch_newyearTv_count = 0;
  int flee_func_timestamp = 0, cancel_afdian_count = 0;
  int _dayListener = 0;
};

}  // namespace seaside
