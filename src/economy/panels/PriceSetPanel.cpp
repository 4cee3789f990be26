/*
 * Edits an amount as a row of decimal digits and hands the result to a one-time callback.
 * ShowPanel spreads the starting price over the cells and locks the player's input; HidePanel
 * unlocks it and reports what the cells hold by then. Calling off takes the same way out, with the
 * cells zeroed first. The caption and the starting price are read on showing, so they must be set
 * before.
 */
#include "economy/panels/PriceSetPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"
#include "player/input/InputAxisManager.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/dialogs/PriceNumCell.h"

#include <ranges>

namespace seaside {

REGISTER_COMPONENT(PriceSetPanel);

void PriceSetPanel::Init() {
  CommonInteractUIPanel::Init();
  const size_t last = _price_num_cell_list.size() - 1;
  for (size_t i = 0; i <= last; ++i) {
    PriceNumCell& digit = *_price_num_cell_list[i];
    digit.Init();
    digit.SetArrowsChoose(true);  // a press confirms
    digit.onCancel = [this] { CallOff(); };
    // The outermost cells point to themselves, so a move past either end stays put.
    digit.Left = _price_num_cell_list[i > 0 ? i - 1 : 0]->Host();
    digit.Right = _price_num_cell_list[std::min(i + 1, last)]->Host();
  }
  btn_confirm->onClick.Add(this, [this] { Close(); });
  btn_cancel->onClick.Add(this, [this] { CallOff(); });
  for (const Ref<GButton>& button : {btn_confirm, btn_cancel}) button->onCancel = [this] { CallOff(); };
}

void PriceSetPanel::OnFrame() {
  if (IsCancelled()) CallOff();
}

void PriceSetPanel::CallOff() {
  InputAxisManager::instance->GetAxis("Cancel", /*onlyOneUsed=*/true);  // nothing below reacts to the press
  // The zeros must be in place before Close, because the reported price is read from the cells.
  for (const Ref<PriceNumCell>& digit : _price_num_cell_list) digit->SetThisNum(0);
  Close();
}

void PriceSetPanel::ShowPanel() {
  CommonInteractUIPanel::ShowPanel();
  int rest = std::max(normal_price, 0);
  // Fills from the last digit: with three cells, 1234 sets 4, 3 and 2 and leaves 1 in rest, so the
  // cells become 999.
  for (const Ref<PriceNumCell>& digit : _price_num_cell_list | std::views::reverse) {
    digit->SetThisNum(rest % 10);
    rest /= 10;
  }
  if (rest > 0)
    for (const Ref<PriceNumCell>& digit : _price_num_cell_list) digit->SetThisNum(9);
  txt_label->SetText(set_txt);
  Hero().AddLockPlayerInput();
}

int PriceSetPanel::getPrice() const {
  int price = 0;
  for (const Ref<PriceNumCell>& digit : _price_num_cell_list) price = price * 10 + digit->ThisNum();
  return price;
}

void PriceSetPanel::HidePanel() {
  CommonInteractUIPanel::HidePanel();
  for (const Ref<PriceNumCell>& digit : _price_num_cell_list) digit->ShowExit();
  Hero().RemoveLockPlayerInput();
  // The member is emptied before the call, so the callback runs once and may itself install the
  // next one.
  if (const auto tell = std::exchange(onFinishSetPrice, nullptr)) tell(getPrice());
}

void PriceSetPanel::Describe(Fields& fields) {
  CommonInteractUIPanel::Describe(fields);
  FIELDS(_price_num_cell_list, btn_confirm, btn_cancel, txt_label);
  fields.Read("price", [this] { return getPrice(); });
}

}  // namespace seaside
