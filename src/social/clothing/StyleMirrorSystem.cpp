/*
 * Judges outfits against a parsed config: it picks a comment for an outfit, and rates an outfit
 * against a challenge chosen by the day. Clothing ids become an OutfitSnapshot, and OutfitAnalysis
 * turns that into counts of lower-case words. For comments EvaluateRule answers yes or no from
 * these counts; for challenges Measure gives a level, which then decides the bonus and the text.
 * The config is the one piece of state: until a load succeeds, there are no random lines, no
 * challenges, and "not_initialized" as the reason from EvaluateOutfit.
 */
#include "social/clothing/StyleMirrorSystem.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "core/time/G_Time.h"
#include "engine/base/Characters.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "social/clothing/ClothingTagManager.h"

#include <algorithm>
#include <set>

namespace seaside {

namespace {

using Words = std::vector<std::string>;

// Counts the words of an outfit, ignoring case.
class OutfitAnalysis {
 public:
  // The multisets keep duplicates, so a count tells how often a tag was noted: three pieces tagged
  // "Cute", "cute" and "CUTE" give a count of 3 for "cute".
  explicit OutfitAnalysis(const OutfitSnapshot& outfit) {
    const auto note = [](Counts& counts, const Words& words) {
      for (const std::string& word : words)
        if (!word.empty()) counts.insert(ToLower(word));
    };
    for (const ClothingItemSnapshot& item : outfit.Items) {
      // A list of one, so that the id gets the same lower case and empty check as the tags. An
      // item with an empty id still adds its tags, but isn't in ItemCount().
      note(_itemIds, {item.ItemId});
      note(_styleCounts, item.StyleTags);
      note(_colorCounts, item.ColorTags);
      note(_seasonCounts, item.SeasonTags);
      note(_festivalCounts, item.FestivalTags);
    }
  }

  int GetStyleCount(const std::string& word) const { return Count(_styleCounts, word); }
  int GetSeasonCount(const std::string& word) const { return Count(_seasonCounts, word); }
  int GetFestivalCount(const std::string& word) const { return Count(_festivalCounts, word); }
  // Sums the four kinds of tag, so a piece that bears the word both as a style and as a colour
  // adds 2.
  int GetAnyTagCount(const std::string& word) const {
    return GetStyleCount(word) + Count(_colorCounts, word) + GetSeasonCount(word) + GetFestivalCount(word);
  }
  int GetPrefixCount(const std::string& prefix) const {
    // Every id starts with the empty prefix, so without this line an empty prefix would count all
    // pieces.
    if (prefix.empty()) return 0;
    return static_cast<int>(std::ranges::count_if(
        _itemIds, [start = ToLower(prefix)](const std::string& id) { return id.starts_with(start); }));
  }
  int ItemCount() const { return static_cast<int>(_itemIds.size()); }
  int UniqueColorCount() const {
    // The set drops repeats: red, red and blue are 2 colours.
    return static_cast<int>(std::set(_colorCounts.begin(), _colorCounts.end()).size());
  }
  // Returns how many of the words occur at all.
  int Matches(const Words& words, int (OutfitAnalysis::*count)(const std::string&) const) const {
    return static_cast<int>(
        std::ranges::count_if(words, [&](const std::string& word) { return (this->*count)(word) > 0; }));
  }

 private:
  using Counts = std::multiset<std::string>;
  static int Count(const Counts& counts, const std::string& word) {
    return static_cast<int>(counts.count(ToLower(word)));
  }

  Counts _styleCounts, _colorCounts, _seasonCounts, _festivalCounts, _itemIds;
};

// Any other word, an empty one included, means ">=", so a condition without a comparison asks for
// at least the value.
bool Compare(int left, const std::string& comparison, int right) {
  if (comparison == ">") return left > right;
  if (comparison == "<=") return left <= right;
  if (comparison == "<") return left < right;
  if (comparison == "==") return left == right;
  if (comparison == "!=") return left != right;
  return left >= right;
}

bool IsCurrentSeason(const std::string& word) {
  constexpr std::pair<std::string_view, Season> kSeasons[] = {{"spring", Season::SPRING_},
                                                              {"summer", Season::SUMMER_},
                                                              {"autumn", Season::FALL_},
                                                              {"fall", Season::FALL_},
                                                              {"winter", Season::WINTER_}};
  // A word outside the table, or a missing clock, counts as the current season, so the tag count
  // alone then decides the condition.
  for (const auto& [name, season] : kSeasons)
    if (ClockManager::instance && name == ToLower(word)) return Clock().GetSeason() == season;
  return true;
}

// The checks for empty fields matter: with no tags Matches() gives 0, which would pass a
// MinMatches of 0.
bool EvaluateRule(const MirrorCondition& it, const OutfitAnalysis& outfit) {
  if (it.Type == "setPrefixPieces") return Compare(outfit.GetPrefixCount(it.Prefix), it.Comparison, it.Value);
  // True if all the listed styles occur in the outfit. At least two are needed, since an empty
  // list would otherwise match as 0 == 0.
  if (it.Type == "styleConflict")
    return it.Styles.size() >= 2 &&
           outfit.Matches(it.Styles, &OutfitAnalysis::GetStyleCount) == std::ssize(it.Styles);
  if (it.Type == "styleUniform") return !it.Style.empty() && outfit.GetAnyTagCount(it.Style) >= it.MinPieces;
  if (it.Type == "colorDiversity") return Compare(outfit.UniqueColorCount(), it.Comparison, it.Value);
  if (it.Type == "seasonalComfort")
    return !it.Season.empty() && IsCurrentSeason(it.Season) &&
           Compare(outfit.GetSeasonCount(it.Season), it.Comparison, it.Threshold);
  if (it.Type == "festivalTagMatch")
    return !it.Tags.empty() && outfit.Matches(it.Tags, &OutfitAnalysis::GetFestivalCount) >= it.MinMatches;
  if (it.Type == "styleCombo")
    return !it.Tags.empty() && outfit.Matches(it.Tags, &OutfitAnalysis::GetAnyTagCount) >= it.MinMatches;
  Log::Warning("[StyleMirrorSystem] Unsupported condition type: " + it.Type);
  return false;
}

// Rates the share that was reached. With 4 wanted, 3 matches give 0.75 and Perfect, 2 give Good, 1
// gives Poor and 0 gives Fail. A wanted number below 1 counts as 1, which avoids a division by
// zero.
ChallengeMatchLevel DetermineMatchLevel(int matches, int wanted) {
  if (matches < 1) return ChallengeMatchLevel::Fail;
  const float ratio = static_cast<float>(matches) / static_cast<float>(std::max(wanted, 1));
  if (ratio >= 0.75f) return ChallengeMatchLevel::Perfect;
  return ratio >= 0.5f ? ChallengeMatchLevel::Good : ChallengeMatchLevel::Poor;
}

// Grades what EvaluateRule answers with yes or no. For styleUniform it is the share of pieces in
// the style (3 of 5 is 0.6, so Good), for styleCombo the share of the tags that occur. Both look
// at style tags alone here, while EvaluateRule accepts the words as any kind of tag. Types without
// a measure give Fail.
ChallengeMatchLevel Measure(const MirrorCondition& it, const OutfitAnalysis& outfit) {
  if (it.Type == "styleUniform")
    return DetermineMatchLevel(outfit.GetStyleCount(it.Style), outfit.ItemCount());
  if (it.Type == "styleCombo")
    return DetermineMatchLevel(outfit.Matches(it.Tags, &OutfitAnalysis::GetStyleCount),
                               static_cast<int>(it.Tags.size()));
  if (it.Type == "setPrefixPieces") return DetermineMatchLevel(outfit.GetPrefixCount(it.Prefix), it.Value);
  return ChallengeMatchLevel::Fail;
}

// The enum's numeric values are the charm, so renumbering the levels changes the rewards.
int DefaultBonus(ChallengeMatchLevel level) { return static_cast<int>(level); }

}  // namespace

void StyleMirrorSystem::LoadFromTextAsset(const std::string& name) {
  std::string text;
  if (!Files::Read(Files::Content() / "texts" / (name + ".json"), text))
    return Log::Error("[StyleMirrorSystem] Config asset is null.");
  LoadFromJson(text);
}

void StyleMirrorSystem::LoadFromJson(std::string_view text) {
  if (text.empty()) return Log::Error("[StyleMirrorSystem] Cannot load empty json text.");
  try {
    _config = MirrorConfig::ParseConfig(Json::Parse(text));
  } catch (const std::exception& error) {
    // A failed parse also drops a config that was loaded before. Empty text returns earlier and
    // leaves it in place.
    _config.reset();
    Log::Error(Format("[StyleMirrorSystem] Failed to parse config: {0}", {error.what()}));
  }
}

std::string StyleMirrorSystem::RandomLine(Words BanterLibrary::*lines) const {
  return _config && !(_config->Banter.*lines).empty() ? Random::OneOf(_config->Banter.*lines) : "";
}

// ---- Judging

OutfitSnapshot StyleMirrorSystem::BuildSnapshotFromItems(const Words& itemIds,
                                                         const ClothingTagManager& clothes) {
  OutfitSnapshot outfit;
  // Ids that the manager doesn't know are left out, so they don't count as pieces in the analysis
  // either.
  for (const std::string& id : itemIds)
    if (const ClothingTag* piece = clothes.GetClothingTag(id))
      outfit.Items.push_back(
          {id, piece->styleTags, piece->colorTags, piece->seasonTags, piece->festivalTags});
  return outfit;
}

MirrorEvaluationResult StyleMirrorSystem::EvaluateOutfit(const OutfitSnapshot& outfit) const {
  if (!_config) return {{}, "not_initialized"};
  const OutfitAnalysis analysis(outfit);
  // Sorts a copy, highest priority first. The stable sort keeps the config's order among equals:
  // priorities 5, 9, 5 are tried as 9, the first 5, the second 5. The first rule that holds wins,
  // and one without a condition or responses is passed over.
  std::vector<MirrorRule> rules = _config->Rules;
  std::ranges::stable_sort(rules, std::greater(), &MirrorRule::Priority);
  for (const MirrorRule& rule : rules)
    if (rule.Condition && !rule.Responses.empty() && EvaluateRule(*rule.Condition, analysis))
      return {Random::OneOf(rule.Responses), rule.Id};
  if (const FallbackResponse* fallback = PickFallback()) return {*fallback, fallback->Id};
  return {{}, "no_rule_matched"};
}

// Reads _config unchecked, so the caller must make sure it is loaded, as EvaluateOutfit does.
// Weights below 1 are raised to 1: weights 0 and 3 are drawn as 1 to 3.
const FallbackResponse* StyleMirrorSystem::PickFallback() const {
  return Random::Weighted(_config->FallbackResponses,
                          [](const FallbackResponse& fallback) { return std::max(fallback.Weight, 1); });
}

// ---- The challenge of the day

int StyleMirrorSystem::GetCurrentDayKey() {
  if (!ClockManager::instance) return 0;
  const G_Time& time = Clock();
  // Year 2, month 3, day 4 gives 2000 + 150 + 4 = 2154. The factors leave room for a month's days
  // and a year's months, so two dates don't share a key, but keys jump at the end of a month.
  return time.Year() * 1000 + time.Month() * 50 + time.Day();
}

const MirrorChallenge* StyleMirrorSystem::GetChallengeForDay(int dayKey) const {
  if (!HasChallenges()) return nullptr;
  // Key 2154 with 7 challenges picks index 5. The key is widened first because the absolute value
  // of the lowest int doesn't fit in an int. The pointer leads into the config, so don't keep it
  // across a load.
  return &_config->Challenges[static_cast<size_t>(std::abs(int64_t{dayKey})) % _config->Challenges.size()];
}

StyleMirrorSystem::ChallengeResult StyleMirrorSystem::EvaluateChallenge(const MirrorChallenge& challenge,
                                                                        const OutfitSnapshot& outfit) {
  const ChallengeMatchLevel level =
      challenge.Condition ? Measure(*challenge.Condition, OutfitAnalysis(outfit)) : ChallengeMatchLevel::Fail;
  const ChallengeResponse* answer = challenge.GetResponse(level);
  // A level without its own answer borrows the one for Fail, but the result keeps the measured
  // level.
  if (!answer) answer = challenge.GetResponse(ChallengeMatchLevel::Fail);
  if (!answer) return {level, DefaultBonus(level), ""};
  // A negative Bonus stands for the level's default, while 0 is a real bonus of nothing.
  const int bonus = answer->Bonus >= 0 ? answer->Bonus : DefaultBonus(level);
  // Translated first and filled in afterwards, so the lookup gets the text with "{bonus}" still in
  // it.
  return {level, bonus, ReplaceAll(GText::GetLocalizeText(answer->Text), "{bonus}", std::to_string(bonus))};
}

}  // namespace seaside
