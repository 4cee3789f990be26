/*
 * Copies the localized title and the picture of a prize into the cell at the moment the prize is
 * assigned.
 */
#include "ui/cells/WheelPrizeCell.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "ui/cells/CellParts.h"

namespace seaside {

REGISTER_COMPONENT(WheelPrizeCell);

void WheelPrizeCell::Describe(Fields& fields) { FIELDS(txt_title, img_prize); }

void WheelPrizeCell::SetTWheelPrize(std::shared_ptr<WheelPrize> prize) {
  _wheelPrize = std::move(prize);
  // Without a prize the former title and picture stay.
  if (!_wheelPrize) return;
  SetText(txt_title, GText::GetLocalizeText(_wheelPrize->_prize_str));
  SetSprite(img_prize, _wheelPrize->_img_prize);
}

}  // namespace seaside
