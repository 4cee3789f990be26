#pragma once
#include "engine/base/Json.h"

#include <optional>
#include <string>
#include <vector>

namespace seaside {

enum class ChallengeMatchLevel { Fail, Poor, Good, Perfect };

// A condition for an outfit. The type decides which of the other fields are used.
struct MirrorCondition {
  std::string Type{}, Prefix{}, Comparison{}, Style{}, Season{};
  int Value = 0, MinPieces = 0, Threshold = 0, MinMatches = 0;
  std::vector<std::string> Styles{}, Tags{};
};

struct RuleResponse {
  std::string Text;
  int Score = 0;
  std::string Tone;
};

struct MirrorRule {
  std::string Id;
  int Priority = 0;  // rules with a higher priority are tried first
  std::optional<MirrorCondition> Condition;
  std::vector<RuleResponse> Responses;
};

// The mirror's answer to outfits for which no rule applies.
struct FallbackResponse : RuleResponse {
  std::string Id;
  int Weight = 1;
};

struct BanterLibrary {
  std::vector<std::string> Greetings, Goodbyes, RepeatVisitor;
};

struct ChallengeResponse {
  ChallengeMatchLevel Level = ChallengeMatchLevel::Fail;
  std::string Text;  // can contain "{bonus}"
  int Bonus = -1;    // below 0: the level's bonus
};

struct MirrorChallenge {
  std::string Id, Title, Description;
  std::optional<MirrorCondition> Condition;
  std::vector<ChallengeResponse> Responses;

  const ChallengeResponse* GetResponse(ChallengeMatchLevel level) const;
};

// All texts and rules of the style mirror.
struct MirrorConfig {
  std::vector<MirrorRule> Rules;
  std::vector<FallbackResponse> FallbackResponses;
  BanterLibrary Banter;
  std::vector<MirrorChallenge> Challenges;

  static MirrorConfig ParseConfig(const Json& root);  // every key is optional
};

}  // namespace seaside
