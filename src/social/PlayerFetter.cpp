#include "social/PlayerFetter.h"

#include "engine/base/Log.h"
#include "tables/PeopleMannerConfig.h"

#include <algorithm>

namespace seaside {

namespace {

// Limits saved numbers, so that their sums fit into an int.
int Bounded(const Json& json, std::string_view key, int least = 0) {
  constexpr int kMost = 10'000'000;
  return std::clamp(json.Get(key, 0), least, kMost);
}

}  // namespace

Json PlayerFetter::Manner::ArchiveSave() const {
  return Json::MakeObject({{"manner_id", _manner_id},
                           {"this_manner_val", _thisMannerVal},
                           {"last_days", _lastDays},
                           {"is_infinity", _isInfinity}});
}

void PlayerFetter::Manner::ArchiveLoad(const Json& json) {
  _manner_id = json.Get("manner_id", "");
  _thisMannerVal = Bounded(json, "this_manner_val", -10'000);
  _lastDays = Bounded(json, "last_days");
  _isInfinity = json.Get("is_infinity", false);
}

int PlayerFetter::TotalMannerVal() const {
  int total = 0;
  for (const Manner& manner : _mannerList) total += manner._thisMannerVal;
  return total;
}

const PlayerFetter::Manner* PlayerFetter::GetManner(std::string_view mannerId) const {
  const auto found = std::ranges::find(_mannerList, mannerId, &Manner::_manner_id);
  return found == _mannerList.end() ? nullptr : &*found;
}

void PlayerFetter::BeginDay() {
  _beforeYesterDayDialogCount = _yesterdayDialogCount;
  _yesterdayDialogCount = _dayDialogCount;
  _dayDialogCount = _dayGiftCount = _daySellCount = 0;
}

void PlayerFetter::UpdateManner(const std::vector<MannerFunc::Rule>& rules, const PlayerState& judged) {
  for (Manner& manner : _mannerList) --manner._lastDays;
  std::erase_if(_mannerList,
                [](const Manner& manner) { return manner._lastDays <= 0 && !manner._isInfinity; });

  for (const MannerFunc::Rule& rule : rules) {
    const PeopleMannerConfig& row = *rule.row;
    const int value = MannerFunc::CheckCanInvokeManner(rule, *this, judged);
    const auto held = std::ranges::find(_mannerList, row.ID, &Manner::_manner_id);
    if (value == 0) {
      if (held != _mannerList.end() && held->_isInfinity) _mannerList.erase(held);
      continue;
    }
    (held != _mannerList.end() ? *held : _mannerList.emplace_back()) = {row.ID, value, row.Days,
                                                                        row.Days == 0};
  }
}

Json PlayerFetter::ArchiveSave() {
  Json manners = Json::MakeArray();
  for (const Manner& manner : _mannerList) manners.Push(manner.ArchiveSave());
  return Json::MakeObject({{"player_0_id", _player_0_id},
                           {"player_1_id", _player_1_id},
                           {"is_know", _is_know},
                           {"friendly", _friendly},
                           {"last_dialog_time_stamp", _lastDialogTimeStamp},
                           {"day_dialog_count", _dayDialogCount},
                           {"yesterday_dialog_count", _yesterdayDialogCount},
                           {"before_yesterday_dialog_count", _beforeYesterDayDialogCount},
                           {"day_gift_count", _dayGiftCount},
                           {"day_sell_count", _daySellCount},
                           {"last_sell_time_stamp", _lastSellTimeStamp},
                           {"last_good_gift_time_stamp", _lastGoodGiftTimeStamp},
                           {"manner_list", std::move(manners)},
                           {"is_lover", _is_lover}});
}

void PlayerFetter::ArchiveLoad(const Json& json) {
  _is_know = json.Get("is_know", false);
  _friendly = Bounded(json, "friendly");
  _lastDialogTimeStamp = json.Get("last_dialog_time_stamp", 0);
  _dayDialogCount = Bounded(json, "day_dialog_count");
  _yesterdayDialogCount = Bounded(json, "yesterday_dialog_count");
  _beforeYesterDayDialogCount = Bounded(json, "before_yesterday_dialog_count");
  _dayGiftCount = Bounded(json, "day_gift_count");
  _daySellCount = Bounded(json, "day_sell_count");
  _lastSellTimeStamp = json.Get("last_sell_time_stamp", 0);
  _lastGoodGiftTimeStamp = json.Get("last_good_gift_time_stamp", _lastGoodGiftTimeStamp);
  _is_lover = json.Get("is_lover", _is_lover);
  _mannerList.clear();
  if (!json["manner_list"].IsArray()) return;
  for (const Json& saved : json["manner_list"].Items()) {
    Manner manner;
    manner.ArchiveLoad(saved);
    if (PeopleMannerConfig::GetData(manner._manner_id) && !GetManner(manner._manner_id))
      _mannerList.push_back(std::move(manner));
    else
      Log::Warning("a saved manner is left out: " + manner._manner_id);
  }
}

}  // namespace seaside
