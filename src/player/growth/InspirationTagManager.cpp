/*
 * Holds the player's inspiration tags, each id once with a count, along with the level and the
 * progress towards the next one. `AddProcess` moves the level and offers new tags when one is
 * gained. For a roll, `GetAllInspirationList` supplies the tags and `GetAddVal` scores each place
 * of the board, first by the tag's own worth and then by its surroundings, both taken from the
 * table in `Rules`. Tags, level and progress are saved, and what is loaded is brought into range
 * first.
 */
#include "player/growth/InspirationTagManager.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/driver/ContentCheck.h"
#include "player/PlayerController.h"
#include "tables/IdeaConfig.h"
#include "tables/LevelExpConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

using enum InspirationScene;
using Board = InspirationTagManager::Board;

constexpr size_t kOffered = 3;
// Applied on loading. `GetAllInspirationList` writes out every copy, so a huge saved count would
// make a huge list.
constexpr int kMostOfOneTag = 9999;

// Refers to the board without owning it, so it must not outlive the call of `GetAddVal` that makes
// it.
struct Spot {
  const Board& board;
  int index;
  InspirationScene scene;

  // A number, so that rules can add it to their points.
  int In(InspirationScene other) const { return scene == other ? 1 : 0; }
  int Neighbours() const { return InspirationTagManager::getNearTagAdd("all", index, board); }
};

// Fields that the table leaves out keep these defaults: a rule that names only `likes` still gives
// one point in the first pass.
struct Rule {
  int points = 1;
  int (*more)(const Spot&) = nullptr;  // in the first pass
  float mood = 0, energy = 0, energyInSleep = 0;
  std::vector<const char*> likes = {};  // a point for each such neighbour
  int (*bonus)(const Spot&) = nullptr;  // in the second pass
};

int WhileLearning(const Spot& spot) { return spot.In(LEARN_); }
int WhileAsleep(const Spot& spot) { return spot.In(SLEEP_); }

// Built at the first call. Some rules depend on more than neighbours: "xing_zuo" counts
// "xing_xing" on the whole board, "tai_ji" gets 8 in the second pass when it stands alone and 0
// with four neighbours, and "shou_ji" gives 1 + 1 = 2 in `IDEA_` but 1 - 1 = 0 in `LEARN_`.
const OrderedMap<std::string, Rule>& Rules() {
  // clang-format off
  static const std::pair<const char*, Rule> kRules[] = {
      {"jiao_ke_shu", {.more = WhileLearning}},
      {"xiang_ya_ta", {.likes = {"jiao_ke_shu"}}},
      {"yue_liang", {.points = 2, .more = WhileAsleep, .mood = -5, .likes = {"yue_liang", "pi_jiu"}}},
      {"xing_xing", {.likes = {"yue_liang", "xing_xing"}}},
      {"hai_wang_xing", {.likes = {"hai_lang"}}},
      {"tai_yang", {.points = 2, .energy = 5}},
      {"xing_zuo", {.bonus = [](const Spot& spot) { return static_cast<int>(std::ranges::count(spot.board, "xing_xing")); }}},
      {"emo", {.points = 2, .mood = -9, .likes = {"yue_liang", "pi_jiu"}}},
      {"zuan_yan", {.points = 2, .likes = {"jiao_ke_shu"}}},
      {"kuai_le_shui", {.mood = 3}},
      {"meng_yan", {.points = 0, .more = WhileAsleep, .mood = -1, .energy = -5}},
      {"hai_lang", {.mood = 5, .likes = {"tai_yang", "pi_jiu"}}},
      {"mian_yang", {.points = 2, .more = WhileAsleep, .energy = -5}},
      {"hua_duo", {.mood = 3, .likes = {"tai_yang"}}},
      {"gang_bi", {.more = WhileLearning}},
      {"bi_ji_ben", {.more = WhileLearning, .likes = {"gang_bi"}}},
      {"shou_ji", {.more = [](const Spot& spot) { return spot.In(IDEA_) - spot.In(LEARN_); }, .mood = 3, .energyInSleep = -8}},
      {"xiao_shuo", {.mood = 3, .energyInSleep = -5}},
      {"kao_ji", {.likes = {"kuai_le_shui", "pi_jiu"}}},
      {"pi_jiu", {.mood = 3}},
      {"tou_zi", {.more = [](const Spot&) { return Random::Int(0, 3); }}},
      {"tai_ji", {.points = 3, .bonus = [](const Spot& spot) { return 8 - 2 * spot.Neighbours(); }}},
      {"jiao_ji_hua", {.points = 0, .more = [](const Spot& spot) { return spot.Neighbours() + spot.In(IDEA_); }}},
      {"you_miao", {.likes = {"tai_yang", "yue_fu"}}},
      {"yue_fu", {.likes = {"emo", "yue_liang"}}},
      {"san_cha_ji", {.likes = {"hai_wang_xing", "hai_lang", "yu"}}},
      {"yu", {.likes = {"hai_lang"}}},
      {"xiao_mao", {.mood = 3, .likes = {"yu"}}},
      {"xiao_gou", {.mood = 3, .likes = {"yue_liang"}}},
      {"liu_mian_tou_zi", {.more = [](const Spot&) { return Random::Int(0, 6); }}},
      {"yu_chuan", {.likes = {"hai_lang"}}},
      {"piao_liu_pin", {.likes = {"hai_lang"}}},
      {"bao_xiang", {.points = 5}},
      {"tie_guo", {.points = 3, .likes = {"yu", "kao_ji"}}},
      {"soul", {.points = 6, .mood = 9, .energy = 9}}};
  // clang-format on
  static const OrderedMap<std::string, Rule> rules = [] {
    OrderedMap<std::string, Rule> byId;
    for (const auto& [id, rule] : kRules) byId[id] = rule;
    return byId;
  }();
  return rules;
}

// Without a rule, an idea scores nothing and is left out when a save is loaded.
const ContentCheck inspirationCheck("inspiration", [] {
  for (const std::string& id : IdeaConfig::GetKeys())
    if (!Rules().Has(id)) Log::Error("no rule scores the idea " + id);
});

const std::vector<std::string>& StartTags() {
  return TotalGameManager::instance->GamedataAssetConfigFile()._startInspirationTags;
}

// Levels count from 0, so 20 rows make 19 the last level.
int LastLevel() { return static_cast<int>(std::ranges::distance(LevelExpConfig::Rows())) - 1; }

// An id without a row in the table shows no message.
void Announce(const char* pattern, std::string_view id) {
  if (const IdeaConfig* row = IdeaConfig::GetData(id))
    CommonUIUtils::AddQuickMsg(GText::GFormat(pattern, {GText::GetLocalizeText(row->Name)}));
}

// Shuffles before cutting, so each id has a chance. A shorter list comes back whole.
std::vector<std::string> ThreeOf(std::vector<std::string> ids) {
  Random::Shuffle(ids);
  ids.resize(std::min(ids.size(), kOffered));
  return ids;
}

}  // namespace

void InspirationTagManager::Init() {
  // An id that is listed twice among the start tags gets a count of 2.
  for (const std::string& id : StartTags()) AddInspirationTag(id, /*showMsg=*/false);
}

std::vector<std::string> InspirationTagManager::GetAllInspirationList() const {
  // One entry for each copy: counts of 2 and 1 give three entries.
  std::vector<std::string> ids;
  for (const InspirationTag& tag : allInspirationList)
    ids.insert(ids.end(), static_cast<size_t>(tag.count), tag.id);
  return ids;
}

// The pointer leads into the list, so don't keep it while tags are added or removed.
const InspirationTag* InspirationTagManager::GetInspirationTag(std::string_view id) const {
  const auto tag = std::ranges::find(allInspirationList, id, &InspirationTag::id);
  return tag == allInspirationList.end() ? nullptr : &*tag;
}

void InspirationTagManager::AddInspirationTag(std::string_view id, bool showMsg) {
  if (showMsg) {
    PlaySound("level_up");
    Announce("获得了新的灵感标记-<color=yellow>{0}</color>", id);
  }
  if (!GetInspirationTag(id)) allInspirationList.push_back({std::string(id)});
  ++std::ranges::find(allInspirationList, id, &InspirationTag::id)->count;
}

void InspirationTagManager::RemoveInspirationTag(std::string_view id, bool showMsg) {
  if (showMsg) Announce("去除灵感标记-<color=yellow>{0}</color>", id);
  const auto tag = std::ranges::find(allInspirationList, id, &InspirationTag::id);
  // The entry goes with its last copy. An id that isn't held leaves the list as it is.
  if (tag != allInspirationList.end() && --tag->count < 1) allInspirationList.erase(tag);
}

void InspirationTagManager::ShowGetRandomTag() {
  std::vector<std::string> ids;
  for (const IdeaConfig& row : IdeaConfig::Rows())
    if (row.CanBeExtract) ids.push_back(row.ID);
  CommonUIUtils::ShowInspirationGetPanel(ThreeOf(std::move(ids)));
}

void InspirationTagManager::ShowLoseRandomTag() {
  std::vector<std::string> ids;
  // Each id is offered once, however many copies there are. With fewer than three different ids no
  // panel opens.
  for (const InspirationTag& tag : allInspirationList) ids.push_back(tag.id);
  if (ids.size() >= kOffered) CommonUIUtils::ShowInspirationLosePanel(ThreeOf(std::move(ids)));
}

int InspirationTagManager::ThisLevelNeedProcess() const {
  // There must be a row for `thisLevel`, which is why changes and loading keep it between 0 and
  // `LastLevel()`.
  return LevelExpConfig::GetData(thisLevel)->NeedExp / 10;
}

int InspirationTagManager::ThisLevelVal() const {
  // Whole thirds: start tags and level adding up to 45 or 47 both give 15. The curve then adds 15
  // * 0.4 * (15 * 0.2 - 1) * 0.25 = 3, which makes 18. At 5 it adds nothing, and it grows faster
  // above that.
  const int base = (static_cast<int>(StartTags().size()) + thisLevel) / 3;
  const auto real = static_cast<float>(base);
  return base + Truncate(real * 0.4f * (real * 0.2f - 1) * 0.25f);
}

void InspirationTagManager::AddProcess(int addval) {
  // The ratio raises gains only: at 1.5, a gain of 10 becomes 15, while a loss of 10 stays 10.
  if (addval > 0) addval = Truncate(_val_addRatio.MaxVal() * static_cast<float>(addval));
  thisProcess = Truncate(static_cast<double>(thisProcess) + addval);
  // `need` belongs to the level before the change. One call gains at most one level: with a need
  // of 25 and a progress of 50, the remaining 25 wait for the next call.
  if (const int need = ThisLevelNeedProcess(); thisProcess >= need) {
    thisLevel = std::min(thisLevel + 1, LastLevel());  // the last one is gained again and again
    thisProcess -= need;
    ShowGetRandomTag();
  } else if (thisProcess < 0) {
    // What goes below zero is forgotten. Above level 0 the player drops a level and starts halfway
    // through it, so the need is read after `thisLevel` has changed: a need of 40 gives 20.
    thisProcess = 0;
    if (thisLevel == 0) return;
    --thisLevel;
    thisProcess = ThisLevelNeedProcess() / 2;
  }
}

int InspirationTagManager::getNearTagAdd(std::string_view need_tag_id, int index, const Board& allTags) {
  const auto holds = [&](bool isOnBoard, int place) {
    // Comes before the access, since a place beyond the edge can lie outside the board.
    if (!isOnBoard) return 0;
    const std::string& id = allTags.at(static_cast<size_t>(place));
    return (need_tag_id == "all" ? !id.empty() : id == need_tag_id) ? 1 : 0;
  };
  // The board runs up one column and then goes on with the next, so the row tests keep `index - 1`
  // and `index + 1` from reaching into another column. Diagonal places don't count, so the result
  // is between 0 and 4.
  const int column = index / kSide, row = index % kSide;
  return holds(row > 0, index - 1) + holds(row < kSide - 1, index + 1) + holds(column > 0, index - kSide) +
         holds(column < kSide - 1, index + kSide);
}

int InspirationTagManager::GetAddVal(const Board& allTags, int index, InspirationScene scene,
                                     bool isFirst) const {
  const Rule* rule = Rules().Find(allTags.at(static_cast<size_t>(index)));
  // Empty places end here too.
  if (!rule) return 0;
  const Spot spot{allTags, index, scene};
  if (!isFirst) {
    int points = rule->bonus ? rule->bonus(spot) : 0;
    // Each neighbour that is liked gives a point: "yue_liang" beside another "yue_liang" and a
    // "pi_jiu" gets 2.
    for (const char* id : rule->likes) points += getNearTagAdd(id, index, allTags);
    return points;
  }
  PlayerState& player = *Player();
  // The first pass acts on the player, so asking twice would change mood and energy twice. The
  // second pass only counts.
  if (rule->mood != 0) player.ChangeHappinessVal(rule->mood);
  if (const float energy = rule->energy + (scene == SLEEP_ ? rule->energyInSleep : 0); energy != 0)
    player._val_energy.AddVal(energy);
  // "yue_liang" gives 2 points, and 3 in `SLEEP_`.
  return rule->points + (rule->more ? rule->more(spot) : 0);
}

Json InspirationTagManager::ArchiveSave() {
  Json tags = Json::MakeArray();
  for (const InspirationTag& tag : allInspirationList)
    tags.Push(Json::MakeObject({{"id", tag.id}, {"count", tag.count}}));
  return Json::MakeObject(
      {{"this_level", thisLevel}, {"this_process", thisProcess}, {"tag_list", std::move(tags)}});
}

void InspirationTagManager::ArchiveLoad(const Json& json) {
  thisProcess = json.Get("this_process", 0);
  thisLevel = std::clamp(json.Get("this_level", 0), 0, LastLevel());
  // Without a list in the save the tags already held stay, though level and progress have been
  // taken over.
  if (!json["tag_list"].IsArray()) return;
  allInspirationList.clear();
  for (const Json& entry : json["tag_list"].Items()) {
    const InspirationTag tag{entry.Get("id", ""), std::min(entry.Get("count", 0), kMostOfOneTag)};
    // The first entry of an id wins and repeats are left out, as are counts below 1. A count of
    // 20000 is kept as 9999.
    if (tag.count > 0 && Rules().Has(tag.id) && !GetInspirationTag(tag.id))
      allInspirationList.push_back(tag);
    else
      Log::Warning("a saved inspiration tag is left out: " + tag.id);
  }
}

}  // namespace seaside
