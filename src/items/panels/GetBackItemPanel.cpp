/*
 * Lists the stacks in the town's bag of lost items and hands the selected one to the player. List
 * reads the bag anew, fills the cells and passes the selection to SetTSelectCell, which keeps the
 * highlight, the button and the item window in step. Cells are added on demand and kept, so a
 * shorter list hides the surplus ones. Retrieve moves a stack and then calls List again.
 */
#include "items/panels/GetBackItemPanel.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "items/bags/TBeg.h"
#include "items/panels/ItemSlot.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/CellParts.h"
#include "ui/tooltips/ItemFloatWindow.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(GetBackItemPanel);
REGISTER_COMPONENT(GetBackItemCell);

IngameTownActivityManager& Town() { return InGameManager::instance->IngameTownActivityMgr(); }
}  // namespace

void GetBackItemCell::SetBegItem(std::shared_ptr<BegItem> item) {
  _begItem = std::move(item);
  Host().SetActive(_begItem != nullptr);
  // A hidden cell keeps its old texts and picture until it gets another item.
  if (!_begItem) return;
  SetText(txt_name, ItemName(_begItem->itemId));
  SetText(txt_number, std::to_string(_begItem->number));
  plate->SetItem(_begItem);
}

void GetBackItemCell::SetIsSelected(bool selected) {
  SetShown(_obj_beselect, selected);
  Host().Get<AlphaGroup>()->SetAlpha(selected ? 1 : 0.5f);
}

// There is no separate flag: the mark's object itself holds the state that SetIsSelected has set.
bool GetBackItemCell::IsChosen() const { return _obj_beselect->IsActive(); }

void GetBackItemCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(txt_name, txt_number, plate, _obj_beselect);
}

void GetBackItemPanel::Init() {
  PhoneAppPanel::Init();
  btn_buy->onClick.Add(this, [this] { Retrieve(); });
}

void GetBackItemPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  List(0);
}

void GetBackItemPanel::AddCell() {
  const Ref<GetBackItemCell> cell =
      Resources().InstanceObj("GetBackItemCell", _container, /*canUsePool=*/false)->Get<GetBackItemCell>();
  cell->Host().SetName(Format("lost_{0}", {static_cast<int>(_allCellList.size())}));
  cell->onPointerDown.Add(this, [this, cell] {
    SetTSelectCell(cell);
    PlaySound("click");
  });
  // After a press with the pointer, this selects the same cell a second time, which changes
  // nothing.
  cell->onClick.Add(this, [this, cell] { SetTSelectCell(cell); });
  cell->SetArrowsChoose(true);
  _allCellList.push_back(cell);
}

void GetBackItemPanel::List(size_t chosen) {
  const std::vector<TBeg::Item> lost = Town().LostItemBeg()->GetAllBegItems();
  while (_allCellList.size() < lost.size()) AddCell();
  // Goes through the cells, not the stacks, so that cells left from a longer list get null and
  // hide.
  for (size_t i = 0; i < _allCellList.size(); ++i)
    _allCellList[i]->SetBegItem(i < lost.size() ? lost[i] : nullptr);
  _obj_empty->SetActive(lost.empty());
  // After the last of three stacks is taken, chosen is 2 and the new last index 1 is selected. The
  // test for an empty list matters, because size() - 1 would wrap around to a huge number.
  SetTSelectCell(lost.empty() ? nullptr : _allCellList[std::min(chosen, lost.size() - 1)]);
}

void GetBackItemPanel::SetTSelectCell(Ref<GetBackItemCell> cell) {
  _selectCell = cell;
  for (const Ref<GetBackItemCell>& each : _allCellList) each->SetIsSelected(each == cell);
  btn_buy->SetUsable(static_cast<bool>(cell));
  _itemFloatWindow->Host().SetActive(cell && cell->TBegItem());
  if (cell && cell->TBegItem()) _itemFloatWindow->SetBItem(cell->TBegItem());
}

void GetBackItemPanel::Retrieve() {
  // Holds its own reference, because List gives the cell another item or none.
  const TBeg::Item item = _selectCell ? _selectCell->TBegItem() : nullptr;
  if (!item) return;
  Town().LostItemBeg()->RemoveItem(item);
  CommonUIUtils::AddItemToPlayer(item);
  // The cell's position serves as the index. The stacks behind the removed one move up, so the
  // same cell now shows the next stack.
  List(static_cast<size_t>(std::ranges::find(_allCellList, _selectCell) - _allCellList.begin()));
  Town().UpdateLostItemBoxTooltipPanel();
  PlaySound("cost_money");
  Input::instance().Rest();  // a double press takes one: the next has moved up
}

void GetBackItemPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(btn_buy, _itemFloatWindow, _container, _obj_empty);
}

}  // namespace seaside
