/*
 * Shows a stack of the player in one of two looks: on offer, with its price and the button that
 * takes it down, or not on offer, with a note and the button that puts it up. Clicks are handled
 * by whoever owns the cell.
 */
#include "ui/cells/StallSaleCell.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "items/bags/BegItem.h"
#include "items/panels/BegItemCell.h"
#include "ui/cells/CellParts.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

REGISTER_COMPONENT(StallSaleCell);

void StallSaleCell::Describe(Fields& fields) {
  FIELDS(_obj_saleOut, _begItemCell, _txt_price, _txt_notSale, _btn_downStall, _btn_upStall);
}

void StallSaleCell::Init() {
  // The cell is tested first, so a call without it doesn't use up the single run. Later calls
  // would attach the tooltip again.
  if (!_begItemCell || std::exchange(_isInit, true)) return;
  FloatWindowPanel::InitItemCellOnEnterShowWindow(_begItemCell);
  _begItemCell->is_show_img_back = false;
}

void StallSaleCell::SetTBegItem(std::shared_ptr<BegItem> item) {
  _begItem = std::move(item);
  // A null stack leaves the former look in place.
  if (!_begItem) return;
  const bool isOffered = _begItem->is_in_stall;
  const auto show = [](const auto& part, bool isShown) {
    if (part) part->Host().SetActive(isShown);
  };
  show(_txt_price, isOffered);
  show(_btn_downStall, isOffered);
  show(_txt_notSale, !isOffered);
  show(_btn_upStall, !isOffered);
  if (_begItemCell) {
    _begItemCell->_useDirectBegItem = true;
    _begItemCell->_directBegItem = _begItem;
    _begItemCell->UpdateUI();
  }
  // A sold-out stack stays on offer with number 0, which is how it's told from one taken down.
  SetShown(_obj_saleOut, isOffered && _begItem->number == 0);
  if (isOffered) SetText(_txt_price, GText::GFormat("¥{0}", {_begItem->stall_sale_money}));
}

}  // namespace seaside
