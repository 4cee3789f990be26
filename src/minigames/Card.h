#pragma once
#include <string>

namespace seaside {

// A card for negotiations that somebody owns: a row of CardConfig.
class Card {
 public:
  explicit Card(std::string id = "") : _cardId(std::move(id)) {}

  std::string _cardId;
  int _starLevel = 1;
  bool _inUse = false;  // in the deck
  int _cardConsume = 0;
  int _owningPlayerUUID = 0;
  bool _hasBeenUnlocked = true;
};

}  // namespace seaside
