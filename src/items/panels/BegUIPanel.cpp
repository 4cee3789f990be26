/*
 * Maps one page of a bag onto a fixed set of cells and passes the player's input on to the
 * functions of the surrounding panel. `Init` collects and binds the cells once, and `SetBeg`
 * starts a new bag at its first page. `SetThisPage` and the regular update after `OnShow` both end
 * in `UpdateCellItems`, which counts the pages again and gives each cell its slot. Input goes the
 * other way: a cell's event finds the slot by the index in the cell and hands it to the listener.
 */
#include "items/panels/BegUIPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "core/time/ClockManager.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegItemCell.h"
#include "player/input/MouseInputManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(BegUIPanel);
constexpr float kReading = 0.5f;  // in seconds; holding a cell longer than that only shows its tooltip

// An empty cell is open too, so listeners must expect a cell without a stack.
bool IsOpen(const Ref<BegItemCell>& cell) {
  const TBeg::Item item = cell->OwnBegItem();
  return !cell->_isLock && !(item && item->isProhibit);
}

void Tell(BegUIPanel::BegCellTouchFunc listener, const Ref<BegItemCell>& cell) {
  if (listener) listener(cell);
}

}  // namespace

void BegUIPanel::Init() {
  // A second run would bind each cell twice, and one click would then count as two.
  if (std::exchange(_hasInit, true)) return;
  for (int i = 0; _useGenBegCell && i < _begCellCount; ++i)
    Resources().InstanceObj("BegItemCell", _root, /*canUsePool=*/false)->SetName(Format("cell_{0}", {i}));
  // Includes cells that were already below the root, also inactive ones. Their order here decides
  // which slot each one shows.
  _begItemCellList = _root->AllBelow<BegItemCell>(Inactive::Include);
  for (const Ref<BegItemCell>& cell : _begItemCellList) Bind(cell);
  if (btn_next_page) btn_next_page->onClick.Add(this, [this] { SetThisPage(_thisPage + 1); });
  if (btn_pre_page) btn_pre_page->onClick.Add(this, [this] { SetThisPage(_thisPage - 1); });
}

void BegUIPanel::Bind(Ref<BegItemCell> cell) {
  cell->onEnter.Add(this, [this, cell] {
    if (!IsOpen(cell)) return;
    SetSelectItem(cell);
    PlaySound("select");
    Tell(_onBegCellEnter, cell);
  });
  cell->onExit.Add(this, [this, cell] {
    // Done without asking `IsOpen`, since the cell may have been locked or prohibited while the
    // pointer was on it.
    if (_selectItem == cell) SetSelectItem(nullptr);
    if (IsOpen(cell)) Tell(_onBegCellExit, cell);
  });
  cell->onClick_data.Add(this, [this, cell](const PointerEvent& event) {
    if (event.seconds < kReading) Click(cell, /*takesAll=*/false);
  });
  cell->onRightClick.Add(this, [this, cell] {
    // A right click on an empty cell is dropped, while a left click there still reaches the
    // listener, with no slot.
    if (cell->OwnBegItem()) Click(cell, /*takesAll=*/true);
  });
  cell->onPointerDown.Add(this, [this, cell] { PointerDown(cell); });
  cell->onPointerUp.Add(this, [this, cell] { Tell(_onBegCellPointUp, cell); });
  const auto isDragged = [this, cell] {
    return (UseDirectClickFunc || _onBegCellPointerDown) && IsOpen(cell) && cell->OwnBegItem();
  };
  cell->onBeginDrag_data.Add(this, [cell, isDragged](const PointerEvent&) {
    if (isDragged()) MouseInputManager::instance->SetMouseSideSprite(cell->OwnBegItem()->Config().Sprite());
  });
  cell->onEndDrag_data.Add(this, [this, cell, isDragged](const PointerEvent& event) {
    if (!isDragged()) return;
    MouseInputManager::instance->SetMouseSideSprite(nullptr);
    const Ref<BegUIPanel> goal = event.over ? event.over->GetAbove<BegUIPanel>() : nullptr;
    const bool isClick = Length(event.position - event.pressedAt) < GButton::kClickReach;
    // Dropping on the same grid or outside any grid does nothing. A movement shorter than
    // `kClickReach` is left to the click handler, or one press could count twice.
    if (!isClick && goal && goal != Ref<BegUIPanel>(this)) Click(cell, /*takesAll=*/false);
  });
  cell->onSubmit = [this, cell] {
    // A locked or prohibited cell goes to `Click` even with a listener, so that the player gets
    // the answer for locked slots or the message.
    if (_onBegCellSubmit && IsOpen(cell))
      Tell(_onBegCellSubmit, cell);
    else
      Click(cell, /*takesAll=*/false);
  };
  FloatWindowPanel::InitItemCellOnEnterShowWindow(cell);
}

// Checks the lock first, then the prohibition, and only then looks for a slot and a listener.
// Mouse clicks, drops on another grid and Return all come through here.
void BegUIPanel::Click(Ref<BegItemCell> cell, bool takesAll) {
  if (cell->_isLock) return Tell(_onLockBegCellClick, cell);
  if (const TBeg::Item item = cell->OwnBegItem(); item && item->isProhibit)
    return CommonUIUtils::AddQuickMsg(GText::GFormat("这里用不上{0}", {item->Name()}));
  if (!cell->BIPair() || !_beg || !UseDirectClickFunc || !_directClickFunc) return;
  const int index = cell->BIPair()->_index;
  const TBeg::Place place = _beg->GetBIBItem(index);
  const DirectClickFunc click = _directClickFunc;  // the call may replace `_directClickFunc`
  // For a stack of 12, the right button passes 12 and the left button 1. An empty slot also gives
  // 1, so the listener must check the slot before it uses the number.
  click(place, index, takesAll && place ? place->item->number : 1);
}

// Reports the whole number of the stack, or 0 for an empty slot, unlike `Click`. It doesn't depend
// on `UseDirectClickFunc`.
void BegUIPanel::PointerDown(Ref<BegItemCell> cell) {
  if (!IsOpen(cell) || !cell->BIPair() || !_beg) return;
  const int index = cell->BIPair()->_index;
  const TBeg::Place place = _beg->GetBIBItem(index);
  if (_directPointerDownFunc) _directPointerDownFunc(place, index, place ? place->item->number : 0);
  Tell(_onBegCellPointerDown, cell);
}

void BegUIPanel::SetSelectItem(Ref<BegItemCell> cell) {
  if (_selectItem == cell) return;
  if (_selectItem) _selectItem->SetIsSelect(false);
  _selectItem = cell;
  if (!cell) return;
  cell->SetIsSelect(true);
  Log::Info("set select : " + cell->Host().Name());
}

void BegUIPanel::SetBeg(std::shared_ptr<TBeg> beg) {
  // Setting the same bag again keeps its page and filter.
  if (_beg == beg) return;
  _beg = std::move(beg);
  ReInit();
}

void BegUIPanel::ReInit() {
  // Without a bag, the cells keep what they show until the next `UpdateCellItems`.
  if (!_beg) return;
  Init();
  for (const Ref<BegItemCell>& cell : _begItemCellList) {
    cell->CanShowItemWindow = CellCanShowInfoBob;
    cell->is_show_img_back = CellShowImgBack;
  }
  // A filter belongs to one bag, so a panel must set its own after `SetBeg`. It is cleared before
  // `SetThisPage`, which would otherwise count pages by the old one.
  begItemRuleFunc = nullptr;
  SetSelectItem(nullptr);
  SetThisPage(0);
}

// Shows a last page that has only locked slots, but no empty page.
void BegUIPanel::CountPages() {
  const int cells = static_cast<int>(_begItemCellList.size());
  if (!_beg || cells == 0) return;
  // Locked slots count as one at most, so they add no more than one page. With 27 cells, a
  // capacity of 27 and 60 locked slots, 28 places give two pages; without locked slots there is
  // one.
  const int places = begItemRuleFunc ? static_cast<int>(_beg->GetAllBIBItemsByRule(begItemRuleFunc).size())
                                     : _beg->Capacity() + std::min(_beg->LockNumber(), 1);
  // Rounds up. The minimum of 1 keeps `SetThisPage` from dividing by zero when a filter passes
  // nothing.
  _pageNum = std::max((places + cells - 1) / cells, 1);
  // The bag or the filtered list may have become shorter than the page that was shown.
  _thisPage = std::min(_thisPage, _pageNum - 1);
}

void BegUIPanel::SetThisPage(int page) {
  CountPages();
  // The remainder of a negative number is negative in C++, hence the second step. With three
  // pages, 3 becomes 0 and -1 becomes 2.
  _thisPage = (page % _pageNum + _pageNum) % _pageNum;
  UpdateCellItems();
}

void BegUIPanel::OnScroll(const PointerEvent& event) {
  if (_pageNum < 2) return;
  _notches += event.wheel;
  // Small movements add up: three of 0.4 make 1.2, which turns one page and keeps 0.2. A fast turn
  // of several notches in one event still moves by a single page.
  const int pages = Truncate(_notches);
  _notches -= static_cast<float>(pages);
  if (pages != 0) SetThisPage(_thisPage + (pages < 0 ? 1 : -1));
}

// Needs a matching `OnHide`, which removes the handler that holds `this`. The cells are filled at
// once and don't wait for the first `displayUpdate`.
void BegUIPanel::OnShow() {
  ClockManager::instance->displayUpdate.Set(this, [this] {
    if (IsActive()) UpdateCellItems();
  });
  UpdateCellItems();
}

void BegUIPanel::OnHide() {
  ClockManager::instance->displayUpdate.RemoveAll(this);
  SetSelectItem(nullptr);
}

void BegUIPanel::UpdateCellItems() {
  if (!_beg) {
    for (const Ref<BegItemCell>& cell : _begItemCellList) cell->SetBIPair(std::nullopt);
    return;
  }
  CountPages();
  SetShown(_pager, _pageNum > 1);
  if (txt_page) txt_page->SetText(Format("{0}/{1}", {_thisPage + 1, _pageNum}));

  // With a filter, a position counts the stacks that passed and not the slots. If slots 2, 5 and 9
  // pass, the second cell of the first page gets slot 5.
  const std::vector<TBeg::Place> passed =
      begItemRuleFunc ? _beg->GetAllBIBItemsByRule(begItemRuleFunc) : std::vector<TBeg::Place>();
  const int places = begItemRuleFunc ? static_cast<int>(passed.size()) : _beg->Capacity();
  const int locked = begItemRuleFunc ? 0 : _beg->LockNumber();
  int position = _thisPage * static_cast<int>(_begItemCellList.size());
  for (const Ref<BegItemCell>& cell : _begItemCellList) {
    // With 27 cells, a capacity of 30 and 3 locked slots, the second page starts at position 27:
    // three cells show slots, three are locked and the other 21 are hidden.
    cell->Host().SetActive(position < places + locked);
    // Must be set before `SetBIPair`, which redraws the cell together with its lock.
    cell->_isLock = position >= places && position < places + locked;
    // Keys stop at an empty or locked cell only if a listener can do something with it.
    cell->_isUsableWhenEmpty = cell->_isLock ? _onLockBegCellClick != nullptr : _onBegCellSubmit != nullptr;
    if (position < places) {
      cell->SetBIPair(BegIndexPair{
          _beg.get(), begItemRuleFunc ? passed[static_cast<size_t>(position)]->index : position});
      // Called after the cell was drawn, so the listener can change the result. It runs at each
      // update, even if the slot is the same.
      if (onUpdateBegItemFunc) onUpdateBegItemFunc(cell);
    } else {
      cell->SetBIPair(std::nullopt);
    }
    ++position;
  }
}

void BegUIPanel::Describe(Fields& fields) {
  FIELDS(_useGenBegCell, _begCellCount, CellCanShowInfoBob, CellShowImgBack, _root, _pager, btn_next_page,
         btn_pre_page, txt_page);
  fields.Read("ThisPage", [this] { return _thisPage; });
}

}  // namespace seaside
