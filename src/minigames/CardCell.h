/*
 * A button that shares ownership of the card it is given.
 */
#pragma once
#include "ui/GButton.h"

#include <memory>

namespace seaside {

class Card;

// Shows a card.
class CardCell : public GButton {
 public:
  void SetTCard(std::shared_ptr<Card> card) { _card = std::move(card); }

 private:
  std::shared_ptr<Card> _card;
};

}  // namespace seaside
