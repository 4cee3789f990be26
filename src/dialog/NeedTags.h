#pragma once
#include <string_view>

namespace seaside {

class PlayerState;

// The conditions of talk lines, as they hold for a speaker toward the player: "rain", "!young",
// "morning|night", "friend&in_scene:scene_main", "random_30", "player_charm_ge_5".
class NeedTags {
 public:
  static bool CheckTagComplexCondition(std::string_view needtag, PlayerState& speaker);
  static bool IsAboutLooks(std::string_view needtag);  // the player's charm or festive suit
  static bool IsKnown(std::string_view needtag);       // all its parts
};

}  // namespace seaside
