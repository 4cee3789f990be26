#pragma once
#include <string_view>

namespace seaside {

class PlayerState;

// The conditions of talk lines, checked for a speaker and the player: "rain", "!young", "morning|night",
// "friend&in_scene:scene_main", "random_30", "player_charm_ge_5".
class NeedTags {
 public:
  static bool CheckTagComplexCondition(std::string_view needtag, PlayerState& speaker);
  // Whether it is about the player's charm or festive suit.
  static bool IsAboutLooks(std::string_view needtag);
  static bool IsKnown(std::string_view needtag);  // whether all its parts are known conditions
};

}  // namespace seaside
