/*
 * Decides how one person's manners value another. Init fills a table of conditions by id, RulesOf
 * pairs each configured manner with its condition if the judging person has the needed traits, and
 * CheckCanInvokeManner turns a rule into a value. Rules point into the table, so Init must run
 * before RulesOf, and rules must not be used after RunOnStart has cleared it.
 */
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

// Both bounds are included, so neighbouring ranges must not share a number.
CheckManner Popularity(int least, int most) {
  return [=](const PlayerFetter&, const PlayerState& judged) {
    const int popularity = judged._val_popularty.ThisValInt();
    return popularity >= least && popularity <= most;
  };
}

// Looks at neither argument: the answer comes from the skill manager alone. Only the pointer to
// the id is kept, so the id must outlive the condition, as a literal does.
CheckManner Skill(const char* id) {
  return [id](const PlayerFetter&, const PlayerState&) {
    return PeopleSkillDataManager::instance->CheckHasSkill(id);
  };
}

CheckManner Relation(bool (*holds)(const PlayerFetter&)) {
  return [holds](const PlayerFetter& relation, const PlayerState&) { return holds(relation); };
}

int64_t SecondsSince(int stamp) { return GameSeconds() - stamp; }

bool TalksALot(const PlayerFetter& it) { return it._beforeYesterDayDialogCount + it._dayDialogCount > 20; }

// Needs more than 800 in _friendly, and at most one talk over the three counts together.
bool IsLeftOut(const PlayerFetter& it) {
  return it._friendly > 800 &&
         it._beforeYesterDayDialogCount + it._yesterdayDialogCount + it._dayDialogCount < 2;
}

}  // namespace

void MannerFunc::Init() {
  auto& tests = _checkMannerFuncDict;
  // The ranges leave a gap: a popularity from 1 to 999 meets none of these four.
  tests["popularty_so_high"] = Popularity(2000, INT_MAX);
  tests["popularty_high"] = Popularity(1000, 1999);
  tests["popularty_low"] = Popularity(-99, 0);
  tests["popularty_so_low"] = Popularity(INT_MIN, -100);
  tests["old_friend"] = Relation(
      [](const PlayerFetter& it) { return it._player_0_id == "xiao_wan" || it._player_1_id == "xiao_wan"; });
  tests["like_money"] = [](const PlayerFetter&, const PlayerState& judged) {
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
  // These are never met, but still have a condition, so a manner with two values yields its second
  // one. An id without a condition yields 0 instead.
  for (const char* never :
       {"not_repaid_money", "behaviour_out_bound", "like_interesting", "unlike_interesting", "like_inimate",
        "understand", "not_good_anymore", "not_surprise", "unlike_depression", "like_happy"})
    tests[never] = [](const PlayerFetter&, const PlayerState&) { return false; };
}

std::vector<MannerFunc::Rule> MannerFunc::RulesOf(const PlayerState& judge) {
  const auto cares = [&judge](const PeopleMannerConfig& row) {
    // Every listed trait is needed. Blank entries count as met, and so does an empty list.
    return std::ranges::all_of(row.NeedCharacters, [&judge](const std::string& entry) {
      const std::string_view trait = Trim(entry);
      return trait.empty() || Contains(judge._character_list, trait);
    });
  };
  std::vector<Rule> rules;
  for (const PeopleMannerConfig& row : PeopleMannerConfig::Rows())
    rules.push_back({&row, cares(row) && !row.Value.empty() ? _checkMannerFuncDict.Find(row.ID) : nullptr});
  return rules;
}

int MannerFunc::CheckCanInvokeManner(const Rule& rule, const PlayerFetter& relation,
                                     const PlayerState& judged) {
  if (!rule.holds) return 0;
  const std::vector<int>& value = rule.row->Value;
  if ((*rule.holds)(relation, judged)) return value[0];
  // The second value is for a condition that fails: {5, -2} gives 5 if it holds and -2 if not,
  // while {5} gives 5 or 0.
  return value.size() == 2 ? value[1] : 0;
}

}  // namespace seaside
