/*
 * Shows a bag and turns a click on a stack into an answer. OnClickCell either answers with 1 at
 * once or asks for a number first, and both ways end in Finish. The public fields must be set
 * before ShowPanel, which hands the bag and its check to the view.
 */
#include "ui/dialogs/SelectItemPanel.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "player/PlayerController.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

REGISTER_COMPONENT(SelectItemPanel);

void SelectItemPanel::Init() {
  PhoneAppPanel::Init();
  _begpanel->UseDirectClickFunc = true;
  _begpanel->_directClickFunc = [this](const std::shared_ptr<BegItemInBeg>& place, int, int) {
    if (place) OnClickCell(place->item);
  };
}

void SelectItemPanel::SetTitle(std::string_view question) { txt_title->SetText(question); }

void SelectItemPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // This replaces an earlier title, so SetTitle has to follow ShowPanel.
  SetTitle("选择物品");
  _thisSelectItem = nullptr;
  _selectNum = 0;
  // The stacks are marked before the view gets the bag.
  if (_frombeg) _frombeg->MarkProhibited(checkItemProhibitFunc);
  _begpanel->SetBeg(_frombeg);
  _begpanel->OnShow();
}

void SelectItemPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  // The marks belong to the bag and would outlast the panel. _frombeg must therefore stay the same
  // until here.
  if (_frombeg) _frombeg->MarkProhibited(nullptr);
  _begpanel->OnHide();
}

void SelectItemPanel::OnClickCell(const std::shared_ptr<BegItem>& item) {
  // A sale asks even for a single piece, since other stacks may hold more of it: stacks of 1 and 5
  // allow 6.
  if (!_canSetNumber || (item->number <= 1 && !_isSale)) return Finish(item, 1);
  const int most = _isSale ? Player()->MainBeg()->GetItemNumber(item->itemId) : item->number;
  CommonUIUtils::ShowNumberSet([this, item](int number) { Finish(item, number); }, _numberSetFunc, most, 1);
}

void SelectItemPanel::Finish(const std::shared_ptr<BegItem>& item, int number) {
  _thisSelectItem = item;
  _selectNum = number;
  // The choice is stored first, so the callback can already read ThisSelectItem.
  if (const FinishSelectItemDelegate finish = onFinishSelectItemFunc) finish(item, number);
  Close();
}

void SelectItemPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_begpanel, txt_title);
}

}  // namespace seaside
