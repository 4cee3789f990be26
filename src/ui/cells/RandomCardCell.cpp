/*
 * Shows one of three faces, chosen from the open flag and the card. Both setters redraw, so their
 * order doesn't matter.
 */
#include "ui/cells/RandomCardCell.h"

#include "engine/scene/Fields.h"
#include "minigames/panels/CardCell.h"
#include "ui/cells/CellParts.h"

namespace seaside {

REGISTER_COMPONENT(RandomCardCell);

void RandomCardCell::Describe(Fields& fields) { FIELDS(back_open, back_close, _cardCell); }

void RandomCardCell::SetIsOpen(bool open) {
  _isOpen = open;
  UpdateUI();
}

void RandomCardCell::SetTCard(std::shared_ptr<Card> card) {
  _card = std::move(card);
  UpdateUI();
}

void RandomCardCell::UpdateUI() {
  SetShown(back_close, !_isOpen);
  SetShown(back_open, _isOpen && !_card);
  if (!_cardCell) return;
  // Closed shows the back, open without a card the empty front, and open with one the card itself.
  _cardCell->Host().SetActive(_isOpen && _card);
  if (_isOpen && _card) _cardCell->SetTCard(_card);
}

}  // namespace seaside
