/*
 * Turns the mirror's JSON into a MirrorConfig. ParseConfig hands each section to a small parser
 * for its struct, and ParseAll applies such a parser to every element of an array, keeping the
 * order of the file. Rules aren't sorted by priority here. GetResponse later finds a challenge's
 * answer for a level in the parsed list.
 */
#include "social/clothing/MirrorConfig.h"

#include "engine/base/Characters.h"
#include "engine/base/Numbers.h"
#include "social/JsonCReader.h"

#include <algorithm>

namespace seaside {

namespace {

std::string GetString(const Json& json, const char* key) { return JsonCReader::TextOf(json[key]); }
std::vector<std::string> ExtractStringList(const Json& json, const char* key) {
  return JsonCReader::TextsOf(json[key]);
}

// `whenAbsent` applies only to a missing key. A value that is there but isn't a number gives 0,
// and fractions are cut off: 2.7 becomes 2.
int GetInt(const Json& json, const char* key, int whenAbsent = 0) {
  if (!json.Has(key)) return whenAbsent;
  return json[key].IsNumber() ? Truncate(json[key].AsDouble()) : 0;
}

template <class T>
std::vector<T> ParseAll(const Json& array, T (*parse)(const Json&)) {
  std::vector<T> all;
  for (const Json& element : array.Items()) all.push_back(parse(element));
  return all;
}

// A null condition stays distinct from an empty object, which gives a condition with an empty
// type. The values are matched to the fields of MirrorCondition by position.
std::optional<MirrorCondition> ParseCondition(const Json& json) {
  if (json.IsNull()) return std::nullopt;
  return MirrorCondition{
      GetString(json, "type"),           GetString(json, "prefix"),      GetString(json, "comparison"),
      GetString(json, "style"),          GetString(json, "season"),      GetInt(json, "value"),
      GetInt(json, "minPieces"),         GetInt(json, "threshold"),      GetInt(json, "minMatches"),
      ExtractStringList(json, "styles"), ExtractStringList(json, "tags")};
}

RuleResponse ParseResponse(const Json& json) {
  return {GetString(json, "text"), GetInt(json, "score"), GetString(json, "tone")};
}

MirrorRule ParseRule(const Json& json) {
  return {GetString(json, "id"), GetInt(json, "priority"), ParseCondition(json["condition"]),
          ParseAll(json["responses"], ParseResponse)};
}

// A missing weight counts as 1, and a negative one is raised to 0, so weights can be added up
// without going below zero.
FallbackResponse ParseFallback(const Json& json) {
  return {ParseResponse(json), GetString(json, "id"), std::max(GetInt(json, "weight", 1), 0)};
}

BanterLibrary ParseBanter(const Json& json) {
  return {ExtractStringList(json, "greetings"), ExtractStringList(json, "goodbyes"),
          ExtractStringList(json, "repeatVisitor")};
}

// Ignores letter case. Unknown and empty words count as Fail.
ChallengeMatchLevel ParseMatchLevel(const std::string& word) {
  const std::string level = ToLower(word);
  if (level == "perfect") return ChallengeMatchLevel::Perfect;
  if (level == "good") return ChallengeMatchLevel::Good;
  return level == "poor" ? ChallengeMatchLevel::Poor : ChallengeMatchLevel::Fail;
}

// A missing bonus becomes -1, while an explicit 0 stays 0 and really means no bonus.
ChallengeResponse ParseChallengeResponse(const Json& json) {
  return {ParseMatchLevel(GetString(json, "match")), GetString(json, "text"), GetInt(json, "bonus", -1)};
}

MirrorChallenge ParseChallenge(const Json& json) {
  return {GetString(json, "id"), GetString(json, "title"), GetString(json, "description"),
          ParseCondition(json["condition"]), ParseAll(json["responses"], ParseChallengeResponse)};
}

}  // namespace

// Gives the first response for the level, or null if there is none. The pointer leads into
// Responses and is valid only as long as that list is unchanged.
const ChallengeResponse* MirrorChallenge::GetResponse(ChallengeMatchLevel level) const {
  const auto found = std::ranges::find(Responses, level, &ChallengeResponse::Level);
  return found == Responses.end() ? nullptr : &*found;
}

MirrorConfig MirrorConfig::ParseConfig(const Json& root) {
  return {ParseAll(root["rules"], ParseRule), ParseAll(root["fallbackResponses"], ParseFallback),
          ParseBanter(root["banterLibrary"]), ParseAll(root["dailyChallenges"], ParseChallenge)};
}

}  // namespace seaside
