/*
 * Spreads the places of a bag over a fixed set of cells and turns pointer events on them into
 * calls of `directClickFunc`. `SetBeg` leads to `ReInit`, which makes and binds the cells the
 * first time, counts the pages and goes to the first. `UpdateCellItems` copies the current page
 * from the bag into the cells: on a page change, on opening and every second while open.
 */
#include "items/BegUIPanel.h"

#include "core/ClockManager.h"
#include "core/CommonSoundPlayer.h"
#include "core/GText.h"
#include "core/ResourceManager.h"
#include "core/TotalGameManager.h"
#include "engine/scene/Fields.h"
#include "items/BegItemCell.h"
#include "items/TBeg.h"
#include "ui/FloatWindowPanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<BegUIPanel>("BegUIPanel");
constexpr float kReading = 0.5f;  // seconds; whoever holds a cell so long wanted its tooltip, and no more
}  // namespace

void BegUIPanel::Init() {
  if (!_begItemCellList.empty()) return;
  for (int i = 0; _useGenBegCell && i < _begCellCount; ++i)
    TotalGameManager::instance->RscMgr().InstanceObj("BegItemCell", _root);
  _begItemCellList = _root->AllBelow<BegItemCell>();
  for (size_t i = 0; i < _begItemCellList.size(); ++i) Bind(i);
  if (btn_next_page) btn_next_page->onClick.Add(this, [this] { SetThisPage(_thisPage + 1); });
  if (btn_pre_page) btn_pre_page->onClick.Add(this, [this] { SetThisPage(_thisPage - 1); });
}

void BegUIPanel::Bind(size_t index) {
  const Ref<BegItemCell> cell = _begItemCellList[index];
  // Asked anew at each event, since the same cell shows other places after a page change.
  const auto isOpen = [cell] {
    return !cell->_isLock && !(cell->OwnBegItem() && cell->OwnBegItem()->isProhibit);
  };
  cell->onEnter.Add(this, [this, cell, isOpen] {
    if (!isOpen()) return;
    SetSelectItem(cell);
    CommonSoundPlayer::instance->PlayShot("select", 0.55f);
  });
  cell->onExit.Add(this, [this, cell] {
    // The next cell's enter may come before this exit, and its selection must then stay.
    if (_selectItem == cell) SetSelectItem(nullptr);
  });
  cell->onClick_data.Add(this, [this, index, isOpen](const PointerEvent& event) {
    if (isOpen() && event.seconds < kReading) Click(index, false);
  });
  cell->onRightClick.Add(this, [this, cell, index, isOpen] {
    // Taking all reads the stack's number, so an empty place must not get through; a left click on
    // one does, with a count of 1.
    if (isOpen() && cell->OwnBegItem()) Click(index, true);
  });
  FloatWindowPanel::InitItemCellOnEnterShowWindow(cell);
}

void BegUIPanel::Click(size_t cell, bool takesAll) {
  if (!UseDirectClickFunc || !directClickFunc) return;
  // With 27 cells, cell 3 on page 1 is place 3 + 1 * 27 = 30.
  const int index = static_cast<int>(cell) + _thisPage * static_cast<int>(_begItemCellList.size());
  const std::shared_ptr<BegItemInBeg> place = _beg->GetBIBItem(index);
  directClickFunc(place, index, takesAll ? place->item->number : 1);
}

void BegUIPanel::SetSelectItem(Ref<BegItemCell> cell) {
  if (_selectItem == cell) return;
  if (_selectItem) _selectItem->SetIsSelect(false);
  _selectItem = cell;
  if (_selectItem) _selectItem->SetIsSelect(true);
}

void BegUIPanel::SetBeg(std::shared_ptr<TBeg> beg) {
  if (_beg == beg) return;
  _beg = std::move(beg);
  ReInit();
}

void BegUIPanel::ReInit() {
  if (!_beg) return;
  Init();
  const int cells = static_cast<int>(_begItemCellList.size());
  _pageNum = cells == 0 ? 1 : _beg->Capacity() / cells + 1;  // the locked places may fill another one
  SetThisPage(0);
  SetSelectItem(nullptr);
}

void BegUIPanel::SetThisPage(int page) {
  // Adding the page count first keeps the result from going negative: of 2 pages, -1 becomes 1 and
  // 2 becomes 0.
  _thisPage = (page + _pageNum) % _pageNum;
  UpdateCellItems();
  if (txt_page) txt_page->SetText(Format("{0}/{1}", {_thisPage + 1, _pageNum}));
}

void BegUIPanel::OnShow() {
  // A second `OnShow` without `OnHide` must not add another listener, as only one id is kept for
  // removal.
  if (_refresh == 0)
    _refresh = ClockManager::instance->R_Time().secondUpdate.Add(this, [this] { UpdateCellItems(); });
  UpdateCellItems();
}

void BegUIPanel::OnHide() {
  ClockManager::instance->R_Time().secondUpdate.Remove(_refresh);
  _refresh = 0;
  SetSelectItem(nullptr);
}

void BegUIPanel::UpdateCellItems() {
  if (!_beg) return;
  const int count = static_cast<int>(_begItemCellList.size());
  for (int i = 0; i < count; ++i) {
    BegItemCell& cell = *_begItemCellList[i];
    const int index = i + _thisPage * count;
    // With a capacity of 30, 6 locked places and 27 cells, page 1 has places 27 to 29 open and 30
    // to 35 locked, and hides its other cells.
    cell.Host().SetActive(index < _beg->Capacity() + _beg->LockNumber());
    cell._isLock = index >= _beg->Capacity();
    cell._useDirectBegItem = true;
    cell._directBegItem = cell._isLock ? nullptr : _beg->GetItem(index);
    cell.UpdateUI();
  }
}

void BegUIPanel::Describe(Fields& fields) {
  fields("_useGenBegCell", _useGenBegCell);
  fields("_begCellCount", _begCellCount);
  fields("_root", _root);
  fields("btn_next_page", btn_next_page);
  fields("btn_pre_page", btn_pre_page);
  fields("txt_page", txt_page);
}

}  // namespace seaside
