/*
 * Reads the clothes and the tastes of NPCs from two JSON assets and answers questions about them:
 * look-ups by id, searches by words, scores and choices of pieces. Init has to run first, since
 * all answers come from the two lists that it fills. Item ids are turned into pointers to the
 * loaded records, scores compare the words of those records, and the choosing methods filter and
 * rank by these scores. The pointers lead into the manager's own storage, so they hold only until
 * the clothes are loaded again.
 */
#include "social/clothing/ClothingTagManager.h"

#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/save/LoadEach.h"
#include "engine/base/Characters.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "social/JsonCReader.h"

#include <algorithm>
#include <set>

namespace seaside {

namespace {

using Words = ClothingTag::Words;

constexpr std::pair<std::string_view, const char*> kTypeNames[] = {
    {"Top", "上衣"},       {"Bottom", "下装"}, {"Outfit", "套装"}, {"Shoes", "鞋子"}, {"Hat", "帽子"},
    {"Accessory", "饰品"}, {"Hair", "发型"},   {"Apron", "围裙"},  {"Socks", "袜子"}};
// Used when no taste is given. Its gender weight is also the least one that
// CalculateCompatibilityScore applies for people with a taste of their own.
constexpr ClothingPreferencePriority kUsualPriority{.stylePriority = 1,
                                                    .colorPriority = 1,
                                                    .seasonPriority = 0.8f,
                                                    .agePriority = 0.6f,
                                                    .genderPriority = 1.2f,
                                                    .occasionPriority = 0.7f,
                                                    .materialPriority = 0.5f};
// The least compatibility that FindCompatibleClothing accepts. With weights of 1, one shared style
// (3 points) and one shared color (2 points) just reach it.
constexpr int kGoesWell = 5;
constexpr int kHabit = 6;  // points for clothes that the person has worn from the beginning
constexpr size_t kRecommended = 5;

// Joins the first `limit` words that aren't empty. Empty words don't use up the limit: "", "A",
// "B", "C" with a limit of 2 gives "A、B".
std::string FormatTagList(const Words& words, int limit) {
  std::string text;
  for (const std::string& word : words)
    if (!word.empty() && limit-- > 0) text += (text.empty() ? "" : "、") + word;
  return text;
}

// Builds one sentence from the type and up to two styles, two seasons and one gender. A part whose
// words are missing is left out together with its lead-in, so a piece without tags still gets a
// complete sentence.
std::string GenerateAutoDescription(const ClothingTag& piece) {
  std::string text = "这件" + ClothingTagManager::TypeDisplayName(piece.type);
  if (const std::string style = FormatTagList(piece.styleTags, 2); !style.empty())
    text += "，带有" + style + "的风格";
  if (const std::string season = FormatTagList(piece.seasonTags, 2); !season.empty())
    text += "，适合" + season;
  if (const std::string gender = FormatTagList(piece.genderTags, 1); !gender.empty())
    text += "，推荐给" + gender;
  // The last tag can bring its own full stop, which must not be doubled.
  return text.ends_with("。") ? text : text + "。";
}

// The values are matched to the fields of ClothingTag by position. Many neighbours have the same
// type, so a changed order there would still compile but fill the wrong fields.
ClothingTag ReadPiece(const Json& entry) {
  const auto words = [&entry](const char* key) { return JsonCReader::TextsOf(entry[key]); };
  ClothingTag piece{JsonCReader::TextOf(entry.At("id")),
                    JsonCReader::TextOf(entry.At("name")),
                    JsonCReader::TextOf(entry.At("type")),
                    JsonCReader::TextOf(entry["description"]),
                    entry.Get("npcOnly", false),
                    words("styleTags"),
                    words("colorTags"),
                    words("seasonTags"),
                    words("genderTags"),
                    words("ageTags"),
                    words("materialTags"),
                    words("occasionTags"),
                    words("comfortTags"),
                    words("festivalTags"),
                    words("originTags")};
  // Aprons, in any letter case, count as tops, so the outfit code can pair them with bottoms. This
  // must come before the description is generated, because that text names the type.
  if (ToLower(piece.type) == "apron") piece.type = "Top";
  if (Trim(piece.description).empty()) piece.description = GenerateAutoDescription(piece);
  return piece;
}

// Fills ClothingPreference and its priority by position, so the order here must follow the
// declarations.
ClothingPreference ReadTaste(const Json& entry) {
  const auto words = [&entry](const char* key) { return JsonCReader::TextsOf(entry[key]); };
  // A missing weight is 0 and doesn't fall back to kUsualPriority. The clamp keeps the later
  // products small enough to round to an int: the largest is 1000 * 3 = 3000 points for a shared
  // word. Negative weights are allowed and make shared words count against a match.
  const auto weight = [&entry](const char* key) {
    return std::clamp(entry.At("priority").Get(key, 0.f), -1000.f, 1000.f);
  };
  return {words("loveTags"),
          words("likeTags"),
          words("neutralTags"),
          words("dislikeTags"),
          words("hateTags"),
          {weight("stylePriority"), weight("colorPriority"), weight("seasonPriority"), weight("agePriority"),
           weight("genderPriority"), weight("occasionPriority"), weight("materialPriority")}};
}

// Returns the different words of one kind of these pieces. Pieces can be null.
std::set<std::string> WordsOf(Words ClothingTag::*kind, std::initializer_list<const ClothingTag*> pieces) {
  std::set<std::string> words;
  for (const ClothingTag* piece : pieces)
    if (piece) words.insert((piece->*kind).begin(), (piece->*kind).end());
  return words;
}

}  // namespace

// Needs TotalGameManager::instance. The two assets are loaded in separate guarded steps, and
// neither load uses the records of the other, so their order doesn't matter.
void ClothingTagManager::Init() {
  const GameDataAssetConfigFile& config = TotalGameManager::instance->GamedataAssetConfigFile();
  Guarded([&] { LoadClothingTags(JsonCReader::ParseJsoncFromTextAsset(config._cloth_tag_config)); },
          [&] { return config._cloth_tag_config; });
  Guarded(
      [&] {
        LoadNPCClothingPreferences(JsonCReader::ParseJsoncFromTextAsset(config._npc_clothing_preferences));
      },
      [&] { return config._npc_clothing_preferences; });
}

// Replaces all clothes, which invalidates every piece pointer handed out before. The list and the
// dictionary must be cleared together, since the dictionary holds positions in the list.
void ClothingTagManager::LoadClothingTags(const Json& asset) {
  clothingTags.clear();
  clothingTagDict.Clear();
  LoadEach(asset.At("cloth_tag").Items(), "an entry of cloth_tag is left out", [this](const Json& entry) {
    // ReadPiece finishes before the list grows, so an entry that throws there leaves nothing
    // behind.
    const ClothingTag& piece = clothingTags.emplace_back(ReadPiece(entry));
    // Stores an index and not a pointer, because the vector can move its elements while it grows.
    // A later piece with the same id stays in the list, where SearchByTags can find it, but
    // look-ups by id keep giving the first one.
    if (!clothingTagDict.Has(piece.id)) clothingTagDict[piece.id] = clothingTags.size() - 1;
  });
  Log::Info(Format("Loaded {0} clothing tags from JSON.", {static_cast<int>(clothingTags.size())}));
}

void ClothingTagManager::LoadNPCClothingPreferences(const Json& asset) {
  npcClothingPreferences.Clear();
  LoadEach(asset.At("npc_clothing_preferences").Items(), "an entry of npc_clothing_preferences is left out",
           [this](const Json& entry) {
             const std::string id = JsonCReader::TextOf(entry.At("npc_id"));
             // Throws before anything is stored, so the first taste for an id is kept.
             if (npcClothingPreferences.Has(id)) throw std::runtime_error(id + " is there twice");
             npcClothingPreferences.Set(id, ReadTaste(entry));
           });
  Log::Info(Format("Loaded {0} NPC clothing preferences from JSON.",
                   {static_cast<int>(npcClothingPreferences.Size())}));
}

// ---- Looking up

const ClothingTag* ClothingTagManager::GetClothingTag(std::string_view itemId) const {
  // The result points into clothingTags and must not be kept across another LoadClothingTags.
  const size_t* index = clothingTagDict.Find(itemId);
  return index ? &clothingTags[*index] : nullptr;
}

std::string ClothingTagManager::ResolveItemDescription(std::string_view itemId,
                                                       const std::string& itemDesc) const {
  // The look-up happens only for a blank text. If the item isn't clothing either, the blank text
  // is returned as it is.
  const ClothingTag* piece = Trim(itemDesc).empty() ? GetClothingTag(itemId) : nullptr;
  return piece ? piece->description : itemDesc;
}

ClothingTagManager::Pieces ClothingTagManager::SearchByTags(const Words& style, const Words& color,
                                                            const Words& season, const Words& gender,
                                                            const Words& age, const Words& occasion) const {
  // An empty `wanted` accepts every piece, so callers pass {} for the kinds of words that don't
  // matter to them. The words of one kind are joined by "and": {"A", "B"} needs a piece with both.
  const auto hasAll = [](const Words& own, const Words& wanted) {
    return std::ranges::all_of(wanted, [&own](const std::string& word) { return Contains(own, word); });
  };
  Pieces found;
  for (const ClothingTag& piece : clothingTags)
    if (hasAll(piece.styleTags, style) && hasAll(piece.colorTags, color) &&
        hasAll(piece.seasonTags, season) && hasAll(piece.genderTags, gender) && hasAll(piece.ageTags, age) &&
        hasAll(piece.occasionTags, occasion))
      found.push_back(&piece);
  return found;
}

// The comparison is exact, so "top" in small letters isn't found and comes back unchanged, like
// any unknown type.
std::string ClothingTagManager::TypeDisplayName(const std::string& type) {
  for (const auto& [word, name] : kTypeNames)
    if (word == type) return name;
  return type;
}

// Drops ids that aren't clothing and repeated pieces, and keeps the order of the ids. That order
// matters, because it decides between pieces with equal scores later on.
ClothingTagManager::Pieces ClothingTagManager::PiecesOf(const Words& itemIds) const {
  Pieces pieces;
  for (const std::string& id : itemIds)
    if (const ClothingTag* piece = GetClothingTag(id); piece && !Contains(pieces, piece))
      pieces.push_back(piece);
  return pieces;
}

// ---- Judging

std::string ClothingTagManager::GetNPCClothingAttitude(std::string_view nameId,
                                                       const ClothingTag& piece) const {
  // Without a taste the piece is judged as if it had scored 0, so the caller still gets an
  // attitude.
  const ClothingPreference* taste = GetPreference(nameId);
  if (!taste) Log::Warning(Format("NPC {0} does not have clothing preference data.", {nameId}));
  return ClothingPreference::GetClothingAttitudeText(taste ? taste->CalculateClothingPreferenceScore(piece)
                                                           : 0);
}

// Counts different words, however often either list repeats them: {"A", "A", "B"} and {"A", "A"}
// overlap in 1 word. The result is the same with the lists swapped.
int ClothingTagManager::CountOverlap(const Words& a, const Words& b) {
  return static_cast<int>(std::ranges::count_if(std::set(a.begin(), a.end()),
                                                [&b](const std::string& word) { return Contains(b, word); }));
}

int ClothingTagManager::CalculateCompatibilityScore(const ClothingTag& a, const ClothingTag& b,
                                                    const ClothingPreference* taste) {
  // Only the weights of the taste matter here; its loved and hated words play no part.
  const ClothingPreferencePriority& weights = taste ? taste->priority : kUsualPriority;
  // The points for one word are rounded before they are multiplied by the number of shared words,
  // so small weights can vanish. With the usual material weight of 0.5, half rounds to the even 0,
  // and even ten shared materials add nothing.
  const auto shared = [&](Words ClothingTag::*kind, float points) {
    return CountOverlap(a.*kind, b.*kind) * RoundHalfEven(points);
  };
  // With the usual weights a shared word gives 3 points for style, 2 for color, 2 for season (1.6
  // rounded), 4 for gender (3.6 rounded), 1 for age and 1 for occasion. Gender gives at least
  // these 4 points even if the person's own weight is lower or negative.
  return shared(&ClothingTag::styleTags, weights.stylePriority * 3) +
         shared(&ClothingTag::colorTags, weights.colorPriority * 2) +
         shared(&ClothingTag::seasonTags, weights.seasonPriority * 2) +
         shared(&ClothingTag::genderTags,
                std::max(weights.genderPriority, kUsualPriority.genderPriority) * 3) +
         shared(&ClothingTag::ageTags, weights.agePriority) +
         shared(&ClothingTag::occasionTags, weights.occasionPriority) +
         shared(&ClothingTag::materialTags, weights.materialPriority);
}

// Rewards outfits with few different styles and seasons and without a clash of colors. Any piece
// can be null and then adds no words. A lone top with two styles, one season, no clash, "Unisex"
// and "Comfortable" gets 30 + 10 + 20 + 5 + 5 = 70.
int ClothingTagManager::CalculateOutfitScore(const ClothingTag* top, const ClothingTag* bottom,
                                             const ClothingTag* shoes, const ClothingTag* headwear,
                                             const ClothingTag* accessory) {
  const int styles =
      static_cast<int>(WordsOf(&ClothingTag::styleTags, {top, bottom, shoes, headwear, accessory}).size());
  const int seasons = static_cast<int>(WordsOf(&ClothingTag::seasonTags, {top, bottom}).size());
  const std::set<std::string> colors = WordsOf(&ClothingTag::colorTags, {top, bottom});
  // The floors keep a long list of words from eating up the other points: the style part is used
  // up at 8 styles and the season part at 2 seasons.
  int score = std::max(40 - 5 * styles, 0) + std::max(20 - 10 * seasons, 0);
  score += colors.contains("Warm") && colors.contains("Cool") ? -10 : 20;
  for (const ClothingTag* piece : {top, bottom})
    score += piece && Contains(piece->genderTags, "Unisex") ? 5 : 0;
  for (const ClothingTag* piece : {top, shoes})
    score += piece && Contains(piece->comfortTags, "Comfortable") ? 5 : 0;
  // Without any bonus, a clash of "Warm" and "Cool" could otherwise leave -10.
  return std::max(score, 0);
}

// ---- Choosing

const ClothingTag* ClothingTagManager::FindCompatible(std::string_view type, const ClothingTag& core,
                                                      const Pieces& pool, const ClothingPreference* taste) {
  // Filters a copy, since MatchOutfitForNPC uses the same pool for several types.
  Pieces ofType = pool;
  std::erase_if(ofType, [type](const ClothingTag* piece) { return piece->type != type; });
  // Must come before max_element, whose result couldn't be dereferenced for an empty list.
  if (ofType.empty()) return nullptr;
  // Of equal pieces the first in the pool wins. There is no least score, so a poor match is
  // returned if nothing better of that type exists.
  return *std::ranges::max_element(
      ofType, {}, [&](const ClothingTag* piece) { return CalculateCompatibilityScore(core, *piece, taste); });
}

const ClothingTag* ClothingTagManager::FindCompatibleClothing(std::string_view nameId,
                                                              const ClothingTag& piece,
                                                              std::string_view targetType,
                                                              const Words& inventory) const {
  // Checked first because both filters below depend on the taste.
  const ClothingPreference* taste = GetPreference(nameId);
  if (!taste) {
    Log::Warning(Format("No clothing preference found for NPC {0}", {nameId}));
    return nullptr;
  }
  Pieces pool = PiecesOf(inventory);
  // Here, unlike in MatchOutfitForNPC, hated and badly matching pieces are removed before the best
  // one is chosen, so the result can be null although the person owns something of that type.
  std::erase_if(pool, [&](const ClothingTag* other) {
    return GetNPCClothingAttitude(nameId, *other) == "hate" ||
           CalculateCompatibilityScore(piece, *other, taste) < kGoesWell;
  });
  return FindCompatible(targetType, piece, pool, taste);
}

ClothingTagManager::Outfit ClothingTagManager::MatchOutfitForNPC(std::string_view nameId,
                                                                 const Words& inventory,
                                                                 const Words& initialIds) const {
  Outfit outfit;
  const ClothingPreference* taste = GetPreference(nameId);
  if (!taste) return outfit;
  // Pieces from the inventory come before the initial ones and so win ties. PiecesOf removes those
  // that are in both lists.
  Words owned = inventory;
  owned.insert(owned.end(), initialIds.begin(), initialIds.end());
  const Pieces pool = PiecesOf(owned);

  std::vector<std::pair<int, const ClothingTag*>> ranking;  // today's best pieces first
  // The random part varies the outfit between calls. It is drawn once for each piece before
  // sorting, since a comparison that changed its mind would break the sort. Two pieces differ by
  // at most 6 random points, which kHabit makes up for, so an initial piece doesn't fall below
  // another one that the person likes equally.
  for (const ClothingTag* piece : pool)
    ranking.emplace_back(taste->CalculateClothingPreferenceScore(*piece) + Random::Int(-3, 3) +
                             (Contains(initialIds, piece->id) ? kHabit : 0),
                         piece);
  std::ranges::stable_sort(ranking, std::greater(), [](const auto& ranked) { return ranked.first; });

  const ClothingTag* core = nullptr;
  // Goes down the ranking until a piece can serve as the base: an "Outfit" alone, or a top or
  // bottom that has a counterpart. One without a counterpart is passed over, so a lower-ranked
  // piece can become the base.
  for (const auto& [score, piece] : ranking) {
    if (piece->type == "Outfit") {
      core = outfit["Outfit"] = piece;
    } else if (piece->type == "Top" || piece->type == "Bottom") {
      // The counterpart is the best match for this piece, not the next best in the ranking.
      const ClothingTag* other = FindCompatible(piece->type == "Top" ? "Bottom" : "Top", *piece, pool, taste);
      if (!other) continue;
      outfit[piece->type] = piece;
      outfit[other->type] = other;
      // The top is the core even if the bottom ranked higher, so accessory and hat are matched to
      // the top.
      core = outfit["Top"];
    }
    if (core) break;
  }
  // Shoes follow the ranking alone and don't need a core, so the outfit can consist of nothing but
  // shoes.
  for (const auto& [score, piece] : ranking)
    if (piece->type == "Shoes" && !outfit.Has("Shoes")) outfit["Shoes"] = piece;
  // These are matched to the core and left out without one. Neither the ranking nor its random
  // part affects them.
  for (const char* type : {"Accessory", "Hat"})
    if (const ClothingTag* piece = core ? FindCompatible(type, *core, pool, taste) : nullptr)
      outfit[type] = piece;
  return outfit;
}

ClothingTagManager::Pieces ClothingTagManager::RecommendBestOutfit(const Words& styles,
                                                                   const Words& seasons) const {
  Pieces pieces = SearchByTags(styles, {}, seasons);
  // Each piece is scored alone, in the place of the top whatever its type. Equal pieces keep their
  // order from the asset.
  std::ranges::stable_sort(pieces, std::greater(),
                           [](const ClothingTag* piece) { return CalculateOutfitScore(piece); });
  // The minimum keeps resize from padding a short list with null pointers: 3 finds stay 3, and 9
  // become 5.
  pieces.resize(std::min(pieces.size(), kRecommended));
  return pieces;
}

ClothingTagManager& Clothes() { return InGameManager::instance->TClothTagManager(); }

}  // namespace seaside
