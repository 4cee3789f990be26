#pragma once
#include <string_view>

namespace seaside {

class Card;
class CardPlayer;

// The effect of each card. It runs after the card was paid for and has left the hand.
class CardFuncGroup {
 public:
  static bool Has(std::string_view cardId);
  static void Play(CardPlayer& side, const Card& card);
};

}  // namespace seaside
