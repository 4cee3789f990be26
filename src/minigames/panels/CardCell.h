#pragma once
#include "ui/widgets/GButton.h"

#include <memory>
#include <vector>

namespace seaside {

class Card;

// Shows a card. Holding it shows the description of the card's buff.
class CardCell : public GButton {
 public:
  const std::shared_ptr<Card>& TCard() const { return _card; }
  void SetTCard(std::shared_ptr<Card> card);
  void SetInUse(bool inUse);  // marks a card of the deck
  void UpdateUI();

  void OnStart() override;
  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<Card> _card;
  bool _inUse = false;

  Ref<Image> img_num_back, img_line, img_art;
  Ref<Label> txt_num, txt_name, txt_desc, txt_unlockedval;
  std::vector<Ref<Image>> star_list;
  Ref<Object> _unlocked_mask, txt_in_use;
};

// Colours the text and its outline like that card.
void ShowCardName(Label& label, const Card& card);

}  // namespace seaside
