#pragma once
#include "engine/base/Json.h"

#include <optional>
#include <string>
#include <vector>

namespace seaside {

enum class ChallengeMatchLevel { Fail, Poor, Good, Perfect };

// What an outfit has to be like. Its type says which of the others count.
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
  int Priority = 0;  // higher ones are tried first
  std::optional<MirrorCondition> Condition;
  std::vector<RuleResponse> Responses;
};

// For outfits that no rule fits.
struct FallbackResponse : RuleResponse {
  std::string Id;
  int Weight = 1;
};

struct BanterLibrary {
  std::vector<std::string> Greetings, Goodbyes, RepeatVisitor;
};

struct ChallengeResponse {
  ChallengeMatchLevel Level = ChallengeMatchLevel::Fail;
  std::string Text;  // may hold "{bonus}"
  int Bonus = -1;    // below 0: that of the level
};

struct MirrorChallenge {
  std::string Id, Title, Description;
  std::optional<MirrorCondition> Condition;
  std::vector<ChallengeResponse> Responses;

  const ChallengeResponse* GetResponse(ChallengeMatchLevel level) const;
};

// All that the style mirror knows and says.
struct MirrorConfig {
  std::vector<MirrorRule> Rules;
  std::vector<FallbackResponse> FallbackResponses;
  BanterLibrary Banter;
  std::vector<MirrorChallenge> Challenges;

  static MirrorConfig ParseConfig(const Json& root);  // any key may be left out
};

}  // namespace seaside
