#pragma once
namespace seaside {

class PawnBuff;
class PlayerState;

// What living costs. The player's needs are counted each game minute: they drain, refill, and bring moods and
// weaknesses with them.
class LivingNeeds {
 public:
  static void base_life_tick(PawnBuff& buff, int seconds);     // the player
  static void ai_base_life_tick(PawnBuff& buff, int seconds);  // a townsperson

 private:
  static void UpdateWeaknesses(PlayerState& player);
  static void Breathe(PlayerState& player, int seconds);
  static void Exert(PlayerState& player, int seconds);
  static void UpdateMoods(PlayerState& player);
};

}  // namespace seaside
