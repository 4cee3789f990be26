/*
 * Keeps what one character feels about another: friendliness, daily counters and a list of
 * manners, each with a value. BeginDay moves the counters on, and UpdateManner ages the manners
 * before it applies the rules of the day. The list holds one entry for each id, which both
 * UpdateManner and ArchiveLoad maintain. Plain fields are saved through DescribeSave, while
 * ArchiveSave and ArchiveLoad add the list.
 */
#include "social/PlayerFetter.h"

#include "engine/base/Log.h"
#include "tables/PeopleMannerConfig.h"

#include <algorithm>

namespace seaside {

namespace {

// Limits saved numbers, so that their sums fit into an int.
constexpr int kMost = 10'000'000;

}  // namespace

Json PlayerFetter::Manner::ArchiveSave() const {
  return Json::MakeObject({{"manner_id", _manner_id},
                           {"this_manner_val", _thisMannerVal},
                           {"last_days", _lastDays},
                           {"is_infinity", _isInfinity}});
}

void PlayerFetter::Manner::ArchiveLoad(const Json& json) {
  _manner_id = json.Get("manner_id", "");
  // Limited on loading, so that a damaged save cannot make TotalMannerVal overflow with a list of
  // ordinary length.
  _thisMannerVal = std::clamp(json.Get("this_manner_val", 0), -10'000, kMost);
  _lastDays = std::clamp(json.Get("last_days", 0), 0, kMost);
  _isInfinity = json.Get("is_infinity", false);
}

int PlayerFetter::TotalMannerVal() const {
  int total = 0;
  for (const Manner& manner : _mannerList) total += manner._thisMannerVal;
  return total;
}

// The pointer leads into the list and is valid until the list changes. Null means that there is no
// such manner.
const PlayerFetter::Manner* PlayerFetter::GetManner(std::string_view mannerId) const {
  const auto found = std::ranges::find(_mannerList, mannerId, &Manner::_manner_id);
  return found == _mannerList.end() ? nullptr : &*found;
}

void PlayerFetter::BeginDay() {
  // The oldest counter is overwritten first; in the other order one value would spread to all.
  // With 4 talks today and 2 yesterday, the three counters become 2, 4 and 0.
  _beforeYesterDayDialogCount = _yesterdayDialogCount;
  _yesterdayDialogCount = _dayDialogCount;
  _dayDialogCount = _dayGiftCount = _daySellCount = 0;
}

void PlayerFetter::UpdateManner(const std::vector<MannerFunc::Rule>& rules, const PlayerState& judged) {
  // Ageing comes before the rules, so a manner renewed today keeps its full days. One with 3 days
  // that is not renewed goes to 2, 1 and 0, and leaves at the third update. Endless ones count
  // down as well, but the test below spares them.
  for (Manner& manner : _mannerList) --manner._lastDays;
  std::erase_if(_mannerList,
                [](const Manner& manner) { return manner._lastDays <= 0 && !manner._isInfinity; });

  for (const MannerFunc::Rule& rule : rules) {
    const PeopleMannerConfig& row = *rule.row;
    const int value = MannerFunc::CheckCanInvokeManner(rule, *this, judged);
    // Searched anew for each rule, because adding or erasing an entry invalidates earlier
    // iterators. A manner that is already held is overwritten with its new value and full days,
    // not added twice.
    const auto held = std::ranges::find(_mannerList, row.ID, &Manner::_manner_id);
    if (value == 0) {
      // An endless manner ends with its reason. One with a number of days stays until they run
      // out.
      if (held != _mannerList.end() && held->_isInfinity) _mannerList.erase(held);
      continue;
    }
    (held != _mannerList.end() ? *held : _mannerList.emplace_back()) = {row.ID, value, row.Days,
                                                                        row.Days == 0};
  }
}

void PlayerFetter::DescribeSave(SaveFields fields) {
  fields.Write("player_0_id", _player_0_id);
  fields.Write("player_1_id", _player_1_id);
  fields("is_know", _is_know);
  // Friendliness and the counters are held between 0 and kMost. The time stamps have no such
  // limits, as _lastGoodGiftTimeStamp starts out negative.
  fields("friendly", _friendly, 0, kMost);
  fields("last_dialog_time_stamp", _lastDialogTimeStamp);
  fields("day_dialog_count", _dayDialogCount, 0, kMost);
  fields("yesterday_dialog_count", _yesterdayDialogCount, 0, kMost);
  fields("before_yesterday_dialog_count", _beforeYesterDayDialogCount, 0, kMost);
  fields("day_gift_count", _dayGiftCount, 0, kMost);
  fields("day_sell_count", _daySellCount, 0, kMost);
  fields("last_sell_time_stamp", _lastSellTimeStamp);
  fields("last_good_gift_time_stamp", _lastGoodGiftTimeStamp);
  fields("is_lover", _is_lover);
}

Json PlayerFetter::ArchiveSave() {
  Json json = ArchiveInterface::ArchiveSave();
  Json manners = Json::MakeArray();
  for (const Manner& manner : _mannerList) manners.Push(manner.ArchiveSave());
  json.Add("manner_list", std::move(manners));
  return json;
}

void PlayerFetter::ArchiveLoad(const Json& json) {
  ArchiveInterface::ArchiveLoad(json);
  // Cleared before the check below, so a save without a list leaves no manners from earlier.
  _mannerList.clear();
  if (!json["manner_list"].IsArray()) return;
  for (const Json& saved : json["manner_list"].Items()) {
    Manner manner;
    manner.ArchiveLoad(saved);
    // Ids without a row in the table are dropped, and of two entries with the same id the first
    // one stays.
    if (PeopleMannerConfig::GetData(manner._manner_id) && !GetManner(manner._manner_id))
      _mannerList.push_back(std::move(manner));
    else
      Log::Warning("a saved manner is left out: " + manner._manner_id);
  }
}

}  // namespace seaside
