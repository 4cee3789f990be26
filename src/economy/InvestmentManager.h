#pragma once
#include "core/ArchiveInterface.h"

namespace seaside {

// The town's fund and who holds shares of it.
class InvestmentManager : public ArchiveInterface {
 public:
  void OnGameStart() {}
  float FundWorth() const { return 0; }  // of one share
  Json ArchiveSave() override {
    return Json::MakeObject({{"houhai_fund_total_val", 0},
                             {"houhai_fund_count", 0},
                             {"player_fund_dict", Json::MakeArray()},
                             {"month_player_fund_dict", Json::MakeArray()},
                             {"last_fund_count", 0}});
  }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
