#pragma once
namespace seaside {

class PawnBuff;
class PlayerState;

// The needs of daily life. Each game minute the player's values fall or recover, and moods and weaknesses
// follow from them.
class LivingNeeds {
 public:
  static void base_life_tick(PawnBuff& buff, int seconds);     // for the player
  static void ai_base_life_tick(PawnBuff& buff, int seconds);  // for a townsperson

 private:
  static void UpdateWeaknesses(PlayerState& player);
  static void Breathe(PlayerState& player, int seconds);
  static void Exert(PlayerState& player, int seconds);
  static void UpdateMoods(PlayerState& player);
};

}  // namespace seaside
