#pragma once
#include "social/clothing/MirrorConfig.h"

#include <string_view>

namespace seaside {

class ClothingTagManager;

struct ClothingItemSnapshot {
  std::string ItemId;
  std::vector<std::string> StyleTags{}, ColorTags{}, SeasonTags{}, FestivalTags{};
};

// A summary of a character's clothes.
struct OutfitSnapshot {
  std::vector<ClothingItemSnapshot> Items;
};

struct MirrorEvaluationResult : RuleResponse {
  std::string RuleId;  // if there is no text, the reason
};

// Rates outfits for the style mirror, and sets a challenge each day.
class StyleMirrorSystem {
 public:
  struct ChallengeResult {
    ChallengeMatchLevel Level = ChallengeMatchLevel::Fail;
    int Bonus = 0;     // charm
    std::string Text;  // in the player's language
  };

  // Logs entries that can't be read.
  void LoadFromTextAsset(const std::string& name);
  void LoadFromJson(std::string_view text);
  bool IsInitialized() const { return _config.has_value(); }

  // Empty if there is none
  std::string GetRandomGreeting() const { return RandomLine(&BanterLibrary::Greetings); }
  std::string GetRandomGoodbye() const { return RandomLine(&BanterLibrary::Goodbyes); }
  std::string GetRandomRepeatVisitorLine() const { return RandomLine(&BanterLibrary::RepeatVisitor); }

  static OutfitSnapshot BuildSnapshotFromItems(const std::vector<std::string>& itemIds,
                                               const ClothingTagManager& clothes);
  MirrorEvaluationResult EvaluateOutfit(const OutfitSnapshot& outfit) const;

  bool HasChallenges() const { return _config && !_config->Challenges.empty(); }
  static int GetCurrentDayKey();  // 0 if there is no clock
  const MirrorChallenge* GetChallengeForDay(int dayKey) const;
  const MirrorChallenge* GetDailyChallenge() const { return GetChallengeForDay(GetCurrentDayKey()); }
  static ChallengeResult EvaluateChallenge(const MirrorChallenge& challenge, const OutfitSnapshot& outfit);

 private:
  std::string RandomLine(std::vector<std::string> BanterLibrary::*lines) const;
  const FallbackResponse* PickFallback() const;

  std::optional<MirrorConfig> _config;
};

}  // namespace seaside
