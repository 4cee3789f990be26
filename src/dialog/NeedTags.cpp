/*
 * Decides whether a line of dialog suits the moment by evaluating its needtag, such as
 * "friend&!rain". The tag is split at its joint, and each part is trimmed, freed of a leading "!"
 * and looked up, first among the prefixes that carry a value, then among the plain names. The
 * checks read the speaker, the player and the world as they are at the call, and nothing is kept
 * between calls. IsKnown uses the same lookup without running a check, so a new condition needs
 * just an entry in one of the two tables.
 */
#include "dialog/NeedTags.h"

#include "ai/AIController.h"
#include "ai/GoalAgent.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "social/SocialManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "social/roles/Worker.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "world/BaseSceneManager.h"
#include "world/sky/WeatherManager.h"

#include <algorithm>
#include <unordered_map>

namespace seaside {

namespace {

using Speaker = PlayerState&;

constexpr std::string_view kCharm = "player_charm_ge_", kSuit = "giftbox_suit_ge_";
constexpr int kThreeDays = 259200, kMonth = 30 * 86400;  // game seconds

// ---- What the conditions look at

bool IsHour(int first, int last) {
  // Both ends count as whole hours: IsHour(18, 21) holds from 18:00 to 21:59. The range can't
  // cross midnight, so "midnight" is written as the opposite of 5 to 21, which gives 22 to 4.
  const int hour = Clock().Hour();
  return hour >= first && hour <= last;
}

WeatherType Weather() { return InGameManager::instance->WeatherMgr().TWeather(); }

// The direction matters: HasNotTalkedForLong asks from the speaker to the player, WasSoldTooMuch
// from the player to the speaker. Both allow for a missing relation.
std::shared_ptr<PlayerFetter> Relation(const PlayerState& from, const PlayerState& to) {
  return Social().GetPlayerFetter(from.PlayerNameId(), to.PlayerNameId());
}

int Friendly(Speaker who) { return Social().GetPlayerFriendly(who.PlayerNameId(), Player()->PlayerNameId()); }

Ref<BaseScene> PlaceOf(Speaker who) { return BaseSceneManager::instance->GetPawnScene(who.Controller()); }

bool IsIn(Speaker who, std::string_view sceneId) {
  const Ref<BaseScene> place = PlaceOf(who);
  return place && place->SceneId() == sceneId;
}

bool IsAtHome(Speaker who) {
  const Ref<BaseScene> place = PlaceOf(who);
  return place && place->ReleventHouseState();
}

// The speaker isn't used. It is there because the functions in kWithValue share one signature.
bool IsPartner(Speaker, std::string_view nameId) {
  const Ref<PlayerState> person = PawnManager::instance->GetPlayerByPeopleNameId(nameId);
  return person && person->IsLover();
}

bool IsYoung(Speaker who) { return who.Age() < 0.5f; }

bool IsAtWork(Speaker who) {
  const Ref<Worker> role = who.Host().Get<Worker>();
  return role && role->Running();
}

// A speaker without a Worker component is busy with nothing, so the tag fails instead of reading a
// null role.
bool IsBusyWith(Speaker who, std::string_view statusTag) {
  const Ref<Worker> role = who.Host().Get<Worker>();
  return role && role->CheckHasStatusTag(statusTag);
}

bool IsAtConcert(Speaker who) {
  const Ref<GoalAgent> agent = who.Host().Get<GoalAgent>();
  const GoalBase::Ptr goal = agent ? agent->RunningGoal() : nullptr;
  return goal && (goal->GoalId() == "goto_lihuawan_guitar_show" || goal->GoalId() == "fuyue_guitarshow");
}

// Without a relation there was no earlier talk to measure from, so this is false. A gap of exactly
// 259200 seconds is not yet long enough.
bool HasNotTalkedForLong(Speaker who) {
  const auto relation = Relation(who, *Player());
  return relation && GameSeconds() - relation->_lastDialogTimeStamp > kThreeDays;
}

// Sales are counted on the player's side.
bool WasSoldTooMuch(Speaker who) {
  // The third sale of the day is the first that is too much.
  const auto relation = Relation(*Player(), who);
  return relation && relation->_daySellCount > 2;
}

bool GotClothesLike(Speaker who, std::string_view word) {
  // Before the first gift there is nothing to compare. A gift that isn't clothing ends as false
  // too, through the null tag below.
  if (!who._this_receive_gift) return false;
  const ClothingTag* clothes = Clothes().GetClothingTag(who._this_receive_gift->itemId);
  return clothes && clothes->HasTag(word);
}

// The underscore is part of each prefix: "xygt_" doesn't match an id that begins with "xygtw_",
// which is why both are listed.
bool IsGiftboxSuitItem(const std::shared_ptr<BegItem>& item) {
  static constexpr std::string_view GiftboxSuitPrefixes[] = {
      "sea_breeze_rim_", "wave_rock_", "xygt_", "xygtw_", "yylm_", "yymg_", "qrmb_",
      "hyqm_",           "sthm_",      "wllz_", "hgxz_",  "cahy_", "hdyx_", "ytyq_"};
  return std::ranges::any_of(GiftboxSuitPrefixes,
                             [&](std::string_view prefix) { return item->itemId.starts_with(prefix); });
}

// "player_charm_ge_50" hands over "50", and a value of 50 is enough. Text that isn't a number
// makes the condition false.
bool Reaches(int value, std::string_view least) {
  int number = 0;
  return ParseInt(least, number) && value >= number;
}

// Rolls anew at each call, so the same tag can hold now and fail a moment later. "random_0" never
// holds.
bool IsLucky(std::string_view percent) {
  int number = 0;
  return ParseInt(percent, number) && Random::Int(0, 100) < number;
}

// ---- The conditions

struct WithValue {
  // The rest of the name after the prefix goes to holds as its value: "in_scene:scene_mlr" gives
  // "scene_mlr".
  std::string_view prefix;
  bool (*holds)(Speaker, std::string_view value);
};
// The first prefix that fits wins. If one prefix ever begins with another, the longer one must
// stand first.
constexpr WithValue kWithValue[] = {
    {kCharm, [](Speaker, std::string_view least) { return Reaches(Player()->_thisMeili, least); }},
    {kSuit,
     [](Speaker, std::string_view least) {
       // All the suits are counted together: two "wave_rock_" items and one "yylm_" item satisfy
       // "giftbox_suit_ge_3".
       return Reaches(static_cast<int>(Player()->EquipBeg()->GetAllBegItems(IsGiftboxSuitItem).size()),
                      least);
     }},
    {"in_scene:", IsIn},
    {"player_loves:", IsPartner},
    {"random_", [](Speaker, std::string_view percent) { return IsLucky(percent); }},
    {"clothing_tag_", GotClothesLike}};

using Check = bool (*)(Speaker);
// Built at the first call and then kept. Names must match in full, and the keys are literals, so
// the views stay valid. A new name mustn't begin with a prefix from kWithValue, since that table
// is asked first and would take it.
const std::unordered_map<std::string_view, Check>& Named() {
  static const std::unordered_map<std::string_view, Check> checks{
      // Who speaks
      {"young", IsYoung},
      {"outgoing", [](Speaker who) { return who.Outgoing() > 0.5f; }},
      {"man", [](Speaker who) { return who.Gender(); }},
      {"boy", [](Speaker who) { return who.Gender() && IsYoung(who); }},
      {"girl", [](Speaker who) { return !who.Gender() && IsYoung(who); }},
      // What it does, and where
      {"work", IsAtWork},
      {"sp_in_guitar_show", IsAtConcert},
      {"getting_herbal", [](Speaker who) { return IsBusyWith(who, "getting_herbal"); }},
      {"eating_bbq", [](Speaker who) { return IsBusyWith(who, "eating_bbq"); }},
      {"in_home", IsAtHome},
      {"near_sea", [](Speaker who) { return IsIn(who, "scene_lihuawan") || IsIn(who, "small_bird_scene"); }},
      // How the two get on
      {"friend", [](Speaker who) { return Friendly(who) >= 1200; }},
      {"good_friend", [](Speaker who) { return Friendly(who) >= 1800; }},
      {"low_friendly", [](Speaker who) { return Friendly(who) < 2700; }},
      {"middle_friendly", [](Speaker who) { return Friendly(who) > 2700 && Friendly(who) < 5400; }},
      {"high_friendly", [](Speaker who) { return Friendly(who) > 5400; }},
      {"lovers", [](Speaker who) { return who.IsLover(); }},
      {"long_time_no_see", HasNotTalkedForLong},
      {"too_much_sell", WasSoldTooMuch},
      {"too_much_contact", [](Speaker) { return false; }},
      // The last gift
      {"love", [](Speaker who) { return who._attitude_to_gift == "love"; }},
      {"like", [](Speaker who) { return who._attitude_to_gift == "like"; }},
      {"neutral", [](Speaker who) { return who._attitude_to_gift == "neutral"; }},
      {"dislike", [](Speaker who) { return who._attitude_to_gift == "dislike"; }},
      {"hate", [](Speaker who) { return who._attitude_to_gift == "hate"; }},
      {"clothing_tag", [](Speaker who) { return GotClothesLike(who, "clothing_tag"); }},
      // The player
      {"newcomer", [](Speaker) { return GameSeconds() < kMonth; }},
      {"player_isfemale", [](Speaker) { return !Player()->Gender(); }},
      {"player_has_lover",  // or the day of the wedding is set
       [](Speaker) {
         return Social().GetHasLover(Player()->PlayerNameId()) ||
                InGameManager::instance->IngameTownActivityMgr().IsInMarrageLastDay();
       }},
      {"player_has_vehicle", [](Speaker) { return Player()->VechileCount() > 0; }},
      {"has_mlr_work", [](Speaker) { return talk::HasTask("mlr_promotion"); }},
      {"has_como_house", [](Speaker) { return talk::HasTask("house_hire"); }},
      {"change_hairstyle", [](Speaker) { return false; }},
      {"in_mlr", [](Speaker) { return IsIn(*Player(), "scene_mlr"); }},
      {"in_pinshuijie", [](Speaker) { return IsIn(*Player(), "scene_main"); }},
      {"in_fengtanlu", [](Speaker) { return IsIn(*Player(), "scene_fengtanlu"); }},
      // Time and weather
      {"morning", [](Speaker) { return IsHour(4, 11); }},
      {"moring", [](Speaker) { return IsHour(4, 11); }},
      {"night", [](Speaker) { return IsHour(18, 21); }},
      {"evening", [](Speaker) { return IsHour(18, 21); }},
      {"midnight", [](Speaker) { return !IsHour(5, 21); }},
      {"winter", [](Speaker) { return Clock().GetSeason() == Season::WINTER_; }},
      {"new_year", [](Speaker) { return true; }},
      {"rain", [](Speaker) { return Weather() == WeatherType::RAIN_; }},
      {"sunny", [](Speaker) { return Weather() == WeatherType::SUN_ && IsHour(9, 17); }}};
  return checks;
}

// "clothing_tag_red" is found here with the value "red". Plain "clothing_tag" lacks the last
// underscore, so it gives null and is looked up in Named().
const WithValue* FindWithValue(std::string_view name) {
  const auto found =
      std::ranges::find_if(kWithValue, [&](const WithValue& tag) { return name.starts_with(tag.prefix); });
  return found == std::end(kWithValue) ? nullptr : found;
}

// Takes off one "!" at most, so "!!rain" becomes the unknown name "!rain".
std::string_view NameOf(std::string_view tag) { return tag.substr(tag.starts_with('!') ? 1 : 0); }

// Comparing with isInverted flips the result for "!". This also flips a false that came from
// missing data: before any gift, "!clothing_tag_red" holds.
bool CheckTagSingleCondition(std::string_view tag, Speaker speaker) {
  const bool isInverted = tag.starts_with('!');
  const std::string_view name = NameOf(tag);
  if (const WithValue* check = FindWithValue(name))
    return check->holds(speaker, name.substr(check->prefix.size())) != isInverted;
  if (const auto check = Named().find(name); check != Named().end())
    return check->second(speaker) != isInverted;
  // An unknown name is false even with "!" before it, so a misspelt condition can't let a line
  // through by itself.
  Log::Warning("Cannot find needtag func: " + std::string(name));
  return false;
}

// "&" and "|" don't mix.
char JointOf(std::string_view needtag) { return needtag.find('&') == std::string_view::npos ? '|' : '&'; }

}  // namespace

bool NeedTags::CheckTagComplexCondition(std::string_view needtag, PlayerState& speaker) {
  // A tag without a joint counts as "|" with a single part. In "friend&rain|night" the "&" wins,
  // and "rain|night" is then looked up as one name, which doesn't exist, so the whole tag fails.
  const char joint = JointOf(needtag);
  const std::vector<std::string_view> parts = Split(needtag, joint);
  const auto holds = [&](std::string_view part) { return CheckTagSingleCondition(Trim(part), speaker); };
  return joint == '&' ? std::ranges::all_of(parts, holds) : std::ranges::any_of(parts, holds);
}

// Looks at the start of the whole tag, not at each part: "player_charm_ge_50&friend" is about
// looks, "friend&player_charm_ge_50" isn't.
bool NeedTags::IsAboutLooks(std::string_view needtag) {
  return Trim(needtag).starts_with(kCharm) || Trim(needtag).starts_with(kSuit);
}

// Checks names, not values: "player_charm_ge_abc" is known although it can't hold. It needs no
// speaker, so tags can be tested before anyone talks.
bool NeedTags::IsKnown(std::string_view needtag) {
  // Each part must be known even where "|" joins them, or a misspelt part would stay hidden behind
  // one that is right.
  return std::ranges::all_of(Split(needtag, JointOf(needtag)), [](std::string_view part) {
    const std::string_view name = NameOf(Trim(part));
    return FindWithValue(name) || Named().contains(name);
  });
}

}  // namespace seaside
