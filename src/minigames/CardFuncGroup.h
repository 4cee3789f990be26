#pragma once
#include <string_view>

namespace seaside {

class Card;
class CardPlayer;

// What each card does, once it is paid for and has left the hand.
class CardFuncGroup {
 public:
  static bool Has(std::string_view cardId);
  static void Play(CardPlayer& side, const Card& card);
};

}  // namespace seaside
