/*
 * Fills a fixed set of cells with stacks and keeps track of the one selected. Init must run first,
 * because it collects the cells and connects their presses; SetBegItemList then only fills, shows
 * or hides them.
 */
#include "items/panels/SimpleBegCellUIBeg.h"

#include "engine/scene/Fields.h"
#include "ui/cells/SimpleBegItemCell.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

REGISTER_COMPONENT(SimpleBegCellUIBeg);

void SimpleBegCellUIBeg::Init() {
  _begItemCellList = Host().AllBelow<SimpleBegItemCell>();
  for (const Ref<SimpleBegItemCell>& cell : _begItemCellList) {
    // The selection moves before _onPress is called, so a callback that asks for
    // TSelectBegItemCell gets the pressed cell.
    cell->onPointerDown.Add(this, [this, cell] {
      if (_canSelect) SetTSelectBegItemCell(cell);
      if (_onPress) _onPress(cell);
    });
    cell->onPointerUp.Add(this, [this, cell] {
      if (_onPressUp) _onPressUp(cell);
    });
    FloatWindowPanel::InitItemCellOnEnterShowWindow(cell);
    cell->SetIsCant(false);
    cell->SetIsSelected(false);
  }
  if (_canSelect && !_begItemCellList.empty()) SetTSelectBegItemCell(_begItemCellList.front());
}

void SimpleBegCellUIBeg::SetBegItemList(const std::vector<std::shared_ptr<BegItem>>& item_list,
                                        const CheckBegItemIsCant& checkFunc) {
  for (size_t i = 0; i < _begItemCellList.size(); ++i) {
    SimpleBegItemCell& cell = *_begItemCellList[i];
    // Three stacks in five cells leave the last two hidden. Stacks beyond the last cell are not
    // shown.
    cell.Host().SetActive(i < item_list.size());
    if (i >= item_list.size()) continue;
    cell.SetTBegItem(item_list[i]);
    if (checkFunc) cell.SetIsCant(checkFunc(item_list[i]));
  }
}

// The old cell is unmarked first, so selecting the same cell again leaves it marked. Null just
// clears the selection.
void SimpleBegCellUIBeg::SetTSelectBegItemCell(Ref<SimpleBegItemCell> cell) {
  if (_selectBegItemCell) _selectBegItemCell->SetIsSelected(false);
  _selectBegItemCell = cell;
  if (cell) cell->SetIsSelected(true);
}

}  // namespace seaside
