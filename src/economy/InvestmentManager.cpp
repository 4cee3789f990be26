/*
 * Keeps a town fund whose worth per share is its total value divided by the shares held. Buying
 * and selling change both numbers along with the holder's entry, while unsold shares wait in a
 * separate stock that isn't part of the worth. Each day the value grows and some townspeople may
 * buy; each month the purchase counts restart, the dividend is paid and new shares join the stock.
 */
#include "economy/InvestmentManager.h"

#include "core/Game.h"
#include "core/KeptText.h"
#include "core/save/DataTranslateTool.h"
#include "core/time/G_Time.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "items/bags/BegItem.h"
#include "social/mail/MailManager.h"

namespace seaside {

namespace {

constexpr std::pair<const char*, int> initial_player_fund_dict[] = {
    {"fu_da_jiang", 200}, {"gao_yong", 100},    {"tang_hai", 50}, {"ding_wei", 50},   {"li_yi", 50},
    {"xiao_wan", 30},     {"li_hai_qiang", 50}, {"liu_fang", 50}, {"sun_yan_fan", 20}};
constexpr float kFirstWorth = 1000, kDividendShare = 0.1f;
constexpr int kMonthlyLimit = 200;        // townspeople who have bought more buy nothing until the next month
constexpr int kMostShares = 100'000'000;  // a save with more is cut to this

// Uses Find rather than the index operator, so asking about someone without shares doesn't add an
// entry.
int SharesIn(const OrderedMap<std::string, int>& holders, std::string_view holder) {
  const int* shares = holders.Find(holder);
  return shares ? *shares : 0;
}

void SendMail(const std::string& text, const std::vector<std::shared_ptr<BegItem>>& items = {}) {
  MailManager::instance->AddRegularMailToPlayer(
      MailManager::CreateMailFromNoPeople("后海发展基金", text, items));
}

}  // namespace

void InvestmentManager::OnGameStart() {
  G_Time& clock = Clock();
  clock.dayUpdate.Set(this, [this] { onNewDay(); });
  clock.monthUpdate.Set(this, [this] { onNewMonth(); });
  // These first shares are created without drawing on the stock and don't count as purchases of
  // the month.
  for (const auto& [holder, shares] : initial_player_fund_dict)
    AddFund(holder, shares, /*checkLastFund=*/false);
}

float InvestmentManager::FundWorth() const {
  return _houhai_fund_count > 0 ? _houhai_fund_total_val / static_cast<float>(_houhai_fund_count)
                                : kFirstWorth;
}

int InvestmentManager::GetPlayerFund(std::string_view holder) const {
  return SharesIn(_player_fund_dict, holder);
}
int InvestmentManager::GetMonthPlayerFund(std::string_view holder) const {
  return SharesIn(_month_player_fund_dict, holder);
}

// With checkLastFund the shares come out of the unsold stock and count for the month. It is all or
// nothing: if the stock is too small, nothing changes.
bool InvestmentManager::AddFund(std::string_view holder, int count, bool checkLastFund) {
  if (count < 0 || (checkLastFund && _last_fund_count < count)) return false;
  _player_fund_dict[holder] += count;
  _month_player_fund_dict[holder] += checkLastFund ? count : 0;
  if (checkLastFund) _last_fund_count -= count;
  // Has to come before the share count changes, so that the worth stays the same. With 10 shares
  // and a total of 12000, 5 more add 5 * 1200, and 18000 / 15 is 1200 again.
  _houhai_fund_total_val += FundWorth() * static_cast<float>(count);
  _houhai_fund_count += count;
  return true;
}

// Selling presses the price: the shares leave at what each of the remaining ones would be worth. For half of
// the fund or more that would leave nothing, so those leave at their old worth.
bool InvestmentManager::RemoveFund(std::string_view holder, int count) {
  int* shares = _player_fund_dict.Find(holder);
  if (!shares || count < 0 || *shares < count) return false;
  // Read before the counts change, because FundWorth would give another value afterwards.
  const float before = FundWorth();
  *shares -= count;
  _last_fund_count += count;
  _houhai_fund_count -= count;
  const bool wouldRuin = _houhai_fund_count > 0 && count >= _houhai_fund_count;
  // Selling 10 of 100 shares with a total of 100000 takes out 10 * 100000 / 90, about 11111, and
  // the other 90 fall from 1000 to about 988 each. Selling 50 would take out 50 * 2000, the whole
  // total, so the old worth of 1000 is used and 50000 stay.
  _houhai_fund_total_val -= (wouldRuin ? before : FundWorth()) * static_cast<float>(count);
  return true;
}

void InvestmentManager::onNewDay() {
  // Growth of 0.5 to 1 percent a day, which raises the worth because the number of shares stays
  // the same.
  _houhai_fund_total_val *= Random::Real(1.005f, 1.01f);
  for (const auto& [holder, shares] : initial_player_fund_dict)
    if (GetMonthPlayerFund(holder) <= kMonthlyLimit && Random::Chance(1.f / 30))
      AddFund(holder, shares / 4, /*checkLastFund=*/true);
}

void InvestmentManager::onNewMonth() {
  _month_player_fund_dict.Clear();
  PayDividend();
  const int issued = Random::Int(150, 300);
  // Added to what is left from earlier months, so unsold shares don't expire.
  _last_fund_count += issued;
  if (GetPlayerFund(kPlayer) < 1) return;  // the town hall sells none to newcomers
  SendMail(KeptText(
      "亲爱的镇民们:\n为了后海镇更好的建设和发展，现后海发展基金新发行了{0}份基金，各位镇民可前往礼堂认购。",
      {issued}));
}

void InvestmentManager::PayDividend() {
  const int shares = GetPlayerFund(kPlayer);
  if (shares < 1 || _houhai_fund_count < 1) return;
  // A tenth of the total leaves the fund, not just the player's part. With a total of 600000, 600
  // shares and 30 of them the player's, the pool is 60000, each share gets 100 and the mail brings
  // 3000.
  const float pool = _houhai_fund_total_val * kDividendShare;
  _houhai_fund_total_val -= pool;
  const auto cash = std::make_shared<BegItem>("xian_jin");
  cash->_add_intval = Truncate(pool / static_cast<float>(_houhai_fund_count) * static_cast<float>(shares));
  SendMail(KeptText("亲爱的镇民们:"
                    "\n感谢您对后海发展做出的贡献，后海的发展离不开我们广大镇民的热心和支持。在大家的努"
                    "力下，后海的建设发展依旧增长迅速，后海发展基金也继续保持稳健增长，根据您基金的持有"
                    "份额（{0}），您获得的分红为<color=yellow>{1}</color>，再一次感谢大家的支持!",
                    {shares, cash->_add_intval}),
           {cash});
}

// The keys have to match those in ArchiveLoad.
Json InvestmentManager::ArchiveSave() {
  return Json::MakeObject(
      {{"houhai_fund_total_val", _houhai_fund_total_val},
       {"houhai_fund_count", _houhai_fund_count},
       {"player_fund_dict", DataTranslateTool::StrIntDictToJson(_player_fund_dict)},
       {"month_player_fund_dict", DataTranslateTool::StrIntDictToJson(_month_player_fund_dict)},
       {"last_fund_count", _last_fund_count}});
}

void InvestmentManager::ArchiveLoad(const Json& json) {
  // Limits share numbers from a save, so -5 becomes 0. The total value isn't limited.
  const auto sane = [](int shares) { return std::clamp(shares, 0, kMostShares); };
  const auto load = [&](const char* key, OrderedMap<std::string, int>& holders) {
    // A key that the save lacks leaves the present holders as they are; the single numbers below
    // do the same through their defaults.
    if (!json.Has(key)) return;
    for (auto& [holder, shares] : DataTranslateTool::JsonToStrInt(holders, json[key])) shares = sane(shares);
  };
  _houhai_fund_total_val = json.Get("houhai_fund_total_val", _houhai_fund_total_val);
  _houhai_fund_count = sane(json.Get("houhai_fund_count", _houhai_fund_count));
  _last_fund_count = sane(json.Get("last_fund_count", _last_fund_count));
  load("player_fund_dict", _player_fund_dict);
  load("month_player_fund_dict", _month_player_fund_dict);
}

}  // namespace seaside
