#pragma once
#include "engine/scene/Component.h"

#include <memory>

namespace seaside {

class Card;
class CardCell;

// A drawn card. It lies face down until the player turns it over.
class RandomCardCell : public Component {
 public:
  bool IsOpen() const { return _isOpen; }
  void SetIsOpen(bool open);
  std::shared_ptr<Card> TCard() const { return _card; }
  void SetTCard(std::shared_ptr<Card> card);

  void Describe(Fields& fields) override;

 private:
  void UpdateUI();

  Ref<Object> back_open, back_close;  // the front without a card, and the back
  Ref<CardCell> _cardCell;
  bool _isOpen = false;
  std::shared_ptr<Card> _card;
};

}  // namespace seaside
