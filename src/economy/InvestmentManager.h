#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"

namespace seaside {

// The town's fund and its shareholders. Townspeople are named by their name id, the player is "player_self".
class InvestmentManager : public Tracked, public ArchiveInterface {
 public:
  static constexpr const char* kPlayer = "player_self";

  void OnGameStart();
  float FundWorth() const;                                // the value of one share
  int LastFundCount() const { return _last_fund_count; }  // the shares for sale
  int GetPlayerFund(std::string_view holder) const;
  int GetMonthPlayerFund(std::string_view holder) const;  // the shares bought in this month
  // With `checkLastFund`, the shares are taken from those for sale. This function moves no money.
  bool AddFund(std::string_view holder, int count, bool checkLastFund);
  bool RemoveFund(std::string_view holder, int count);
  void onNewDay();
  void onNewMonth();

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  void PayDividend();

  float _houhai_fund_total_val = 0;
  int _houhai_fund_count = 0;
  OrderedMap<std::string, int> _player_fund_dict, _month_player_fund_dict;
  int _last_fund_count = 200;
};

}  // namespace seaside
