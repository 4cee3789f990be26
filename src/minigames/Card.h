#pragma once
#include <memory>
#include <string>

namespace seaside {

class Fields;
struct CardColors;
struct CardConfig;

// A negotiation card: either one that a character owns, or its copy in a running fight.
class Card {
 public:
  enum Colour { kRed, kBlue, kPurple, kGreen, kColours };

  explicit Card(std::string id = "") : _cardId(std::move(id)) {}
  std::shared_ptr<Card> GetCopy() const { return std::make_shared<Card>(*this); }
  const CardConfig& Config() const;  // throws if the table has no such card
  const CardColors& Colors() const;
  int LevelUpPrice() const { return _starLevel == 1 ? 6 : 12; }  // in negotiation points
  void Describe(Fields& fields);

  std::string _cardId;
  int _starLevel = 1;
  bool _inUse = false;  // whether it is in the deck
  int _cardConsume = 0;
  int _owningPlayerUUID = 0;
  bool _hasBeenUnlocked = true;
};

}  // namespace seaside
