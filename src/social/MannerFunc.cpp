#include "social/MannerFunc.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "social/SocialManager.h"
#include "tables/PeopleMannerConfig.h"

#include <algorithm>
#include <climits>

namespace seaside {

namespace {

using CheckManner = MannerFunc::CheckManner;
constexpr int kHour = 3600, kWeek = 7 * 24 * kHour;

CheckManner Popularity(int least, int most) {
  return [=](const PlayerState&, const PlayerState& judged) {
    const int popularity = judged._val_popularty.ThisValInt();
    return popularity >= least && popularity <= most;
  };
}

CheckManner Skill(const char* id) {
  return [id](const PlayerState&, const PlayerState&) {
    return PeopleSkillDataManager::instance->CheckHasSkill(id);
  };
}

CheckManner Relation(bool (*holds)(const PlayerFetter&)) {
  return [holds](const PlayerState& judge, const PlayerState& judged) {
    const auto fetter = Social().GetPlayerFetter(judge.PlayerNameId(), judged.PlayerNameId());
    return fetter && holds(*fetter);
  };
}

int64_t SecondsSince(int stamp) { return int64_t{GameSeconds()} - stamp; }

bool TalksALot(const PlayerFetter& it) { return it._beforeYesterDayDialogCount + it._dayDialogCount > 20; }

bool IsLeftOut(const PlayerFetter& it) {
  return it._friendly > 800 &&
         it._beforeYesterDayDialogCount + it._yesterdayDialogCount + it._dayDialogCount < 2;
}

}  // namespace

void MannerFunc::Init() {
  auto& tests = _checkMannerFuncDict;
  tests["popularty_so_high"] = Popularity(2000, INT_MAX);
  tests["popularty_high"] = Popularity(1000, 1999);
  tests["popularty_low"] = Popularity(-99, 0);
  tests["popularty_so_low"] = Popularity(INT_MIN, -100);
  tests["old_friend"] = [](const PlayerState& judge, const PlayerState& judged) {
    return judge.PlayerNameId() == "xiao_wan" || judged.PlayerNameId() == "xiao_wan";
  };
  tests["like_money"] = [](const PlayerState&, const PlayerState& judged) {
    return judged._val_money.ThisValInt() >= 6000;
  };
  tests["like_strong"] = Skill("qiang_jian_1");
  tests["like_book"] = Skill("zuan_yan_1");
  tests["like_empathy"] = Skill("kou_cai_1");
  tests["like_cook"] = Skill("peng_ren_1");
  tests["not_interact_long_time"] =
      Relation([](const PlayerFetter& it) { return SecondsSince(it._lastDialogTimeStamp) > kWeek; });
  tests["too_much_contact"] = Relation(TalksALot);
  tests["close_contact"] = Relation(TalksALot);
  tests["left_out"] = Relation(IsLeftOut);
  tests["good_gift"] =
      Relation([](const PlayerFetter& it) { return SecondsSince(it._lastGoodGiftTimeStamp) < 3 * kHour; });
  for (const char* never :
       {"not_repaid_money", "behaviour_out_bound", "like_interesting", "unlike_interesting", "like_inimate",
        "understand", "not_good_anymore", "not_surprise", "unlike_depression", "like_happy"})
    tests[never] = [](const PlayerState&, const PlayerState&) { return false; };
}

int MannerFunc::CheckCanInvokeManner(const PeopleMannerConfig& row, const PlayerState& judge,
                                     const PlayerState& judged) {
  for (const std::string& entry : row.NeedCharacters) {
    const std::string_view trait = Trim(entry);
    if (!trait.empty() && !Contains(judge._character_list, trait)) return 0;
  }
  const CheckManner* holds = _checkMannerFuncDict.Find(row.ID);
  if (!holds || row.Value.empty()) return 0;
  if ((*holds)(judge, judged)) return row.Value[0];
  return row.Value.size() == 2 ? row.Value[1] : 0;
}

}  // namespace seaside
