/*
 * Lets the player carry stacks between bag slots and worn clothes, or throw them away, by pointer
 * or by keys. Both ways of input share one state, the taken-up cell: TakeUp fills it, and DropOn
 * and DropInTrash copy what they need from it, clear it and then act. The cell under the pointer
 * and the bin's open flag decide where a released stack goes. Init wires the grids and tooltips,
 * ShowPanel hands the grids their bags, and HidePanel resets the shared state so that nothing is
 * still held at the next showing.
 */
#include "ui/panels/sheet/BegPanel.h"

#include "characters/PlayerSightManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegItemCell.h"
#include "items/panels/BegUIPanel.h"
#include "player/input/MouseInputManager.h"
#include "tables/ItemConfig.h"
#include "tables/TitleConfig.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/PropertyCell.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(BegPanel);

// Tells the two grids apart by the bag behind the cell, so the cell must have a pair.
bool IsWorn(const BegItemCell& cell) { return cell.BIPair()->_beg == Player()->EquipBeg().get(); }

// Moves a stack to a slot, and the stack there to the old slot. Equal stacks aren't joined.
void Move(TBeg& bag, int from, int to) {
  // Both stacks are looked up before an index changes; afterwards two stacks would share slot "to"
  // and the lookup could find the wrong one. Moving 2 to 5 gives the stack at 5 index 2, then the
  // moved one index 5. An empty target is simply filled, but "from" must hold a stack.
  const TBeg::Place moved = bag.GetBIBItem(from);
  if (const TBeg::Place other = bag.GetBIBItem(to)) other->index = from;
  moved->index = to;
  // The item in use is remembered by slot, so it is renewed when either slot got other contents.
  if (const int used = bag.ThisUseItemIndex(); used == from || used == to) bag.RenewUsedItem();
}

}  // namespace

void BegPanel::Init() {
  btn_trash->onEnter.Add(this, [this] { SetIsTrashOpen(true); });
  btn_trash->onExit.Add(this, [this] { SetIsTrashOpen(false); });
  btn_trash->onClick.Add(this, [this] {
    if (!_thisSelectBegItemCell) return CommonUIUtils::AddQuickMsg("先拿起要丢的东西");
    DropInTrash();
  });
  _btn_sort->onClick.Add(this, [this] {
    // Sorting changes what lies in the slots, so a cell still taken up could stand for another
    // stack afterwards.
    CancelDargBegItemCell();
    PlaySound("sort_beg");
    MainBag()->SortAll();
  });
  _mainBegUI->_onLockBegCellClick = [](auto) {
    CommonUIUtils::AddQuickMsg("可用<color=yellow>后海神珠</color>解锁背包格子，平水街的旅行商人有");
  };
  BindGrid(*_mainBegUI);
  BindGrid(*_equipBegUI);
  BindGauge(_property_kaixin, &PlayerState::_val_mood, "心情值", "desc_mood");
  BindGauge(_property_hungry, &PlayerState::_val_full, "饱食度", "desc_full");
  BindGauge(_property_energy, &PlayerState::_val_energy, "精力值", "desc_energy");
  BindGauge(_property_blood, &PlayerState::_val_blood, "气血", "desc_blood");
  BindGauge(_property_lung, &PlayerState::_val_lung, "气值", "desc_lung");
  BindTitle(_btn_money, &PlayerState::_val_money, "现金", "money");
  BindTitle(_btn_popularty, &PlayerState::_val_popularty, "人气", "popularty");
}

void BegPanel::BindGrid(BegUIPanel& grid) {
  grid._onBegCellEnter = [this](Ref<BegItemCell> cell) { _thisEnterBegItemCell = cell; };
  grid._onBegCellExit = [this](Ref<BegItemCell> cell) {
    // Clears the cell only if it is still the current one. Should the next cell report its enter
    // before this exit, the newer cell is kept.
    if (_thisEnterBegItemCell == cell) _thisEnterBegItemCell = nullptr;
  };
  grid._onBegCellPointerDown = [this](Ref<BegItemCell> cell) { TakeUp(cell); };
  // The cell passed in is ignored, because the stack lands where the pointer is now. The open bin
  // goes first.
  grid._onBegCellPointUp = [this](auto) {
    if (_isTrashOpen)
      DropInTrash();
    else
      DropOn(_thisEnterBegItemCell);
  };
  // The first press takes up and the second puts down. A second press on the same cell just lets
  // go, since DropOn ignores a target equal to the source.
  grid._onBegCellSubmit = [this](Ref<BegItemCell> cell) {
    if (_thisSelectBegItemCell)
      DropOn(cell);
    else
      TakeUp(cell);
  };
}

// Keeps the cell with a member pointer instead of a value, so UpdateGauges and the tooltip both
// read the player's state at the time they run.
void BegPanel::BindGauge(Ref<PropertyCell> cell, Property property, std::string title, std::string descId) {
  _gauges.emplace_back(cell, property);
  FloatWindowPanel::ShowInfoUnderPointer(cell, [=] {
    const ManProperty& value = (*Player()).*property;
    return FloatInfo{title, Word(descId), Format("{0}/{1}", {value.ThisValInt(), value.MaxValInt()})};
  });
}

// Tells what the town calls the player for that number.
void BegPanel::BindTitle(Ref<GButton> number, Property property, std::string name, std::string family) {
  FloatWindowPanel::ShowInfoUnderPointer(number, [=] {
    // The result is dereferenced at once, so each family needs a title for whatever number the
    // player can reach.
    const TitleConfig& title = *TitleConfig::For(family, ((*Player()).*property).ThisValInt());
    return FloatInfo{name, title.Desc, title.Name};
  });
}

void BegPanel::UpdateGauges() {
  for (const auto& [cell, property] : _gauges) cell->SetTProperty(&((*Player()).*property));
  _txt_money->SetText(std::to_string(Player()->_val_money.ThisValInt()));
  _txt_popularty->SetText(std::to_string(Player()->_val_popularty.ThisValInt()));
}

void BegPanel::ShowPanel() {
  _mainBegUI->SetBeg(MainBag());
  _equipBegUI->SetBeg(Player()->EquipBeg());
  _mainBegUI->OnShow();
  _equipBegUI->OnShow();
  UpdateGauges();
  PlayerSightManager::instance->SetIsShown(true);
}

void BegPanel::HidePanel() {
  CancelDargBegItemCell();
  _thisEnterBegItemCell = nullptr;
  SetIsTrashOpen(false);
  _mainBegUI->OnHide();
  _equipBegUI->OnHide();
  PlayerSightManager::instance->SetIsShown(false);
}

void BegPanel::SetIsTrashOpen(bool isOpen) {
  _isTrashOpen = isOpen;
  btn_trash->Host().Get<Animator>()->SetBool("IsOpen", isOpen);
}

// Null lets go, which also takes the sprite off the pointer. The old cell is unmarked before the
// new one is marked, so passing the same cell twice leaves it marked.
void BegPanel::SetThisSelectBegItemCell(Ref<BegItemCell> cell) {
  if (_thisSelectBegItemCell) _thisSelectBegItemCell->SetIsChosen(false);
  _thisSelectBegItemCell = cell;
  if (cell) cell->SetIsChosen(true);
  // A pointer shows what it holds once it moves: until then, the player may read the details.
  const bool isByKeys = cell && Ui::instance().SelectedByKeys();
  MouseInputManager::instance->SetMouseSideSprite(isByKeys ? cell->OwnBegItem()->Config().Sprite() : nullptr);
}

void BegPanel::TakeUp(Ref<BegItemCell> cell) {
  // A second cell can't replace the one held, and empty cells are refused, so a taken-up cell
  // starts out with an item.
  if (!_thisSelectBegItemCell && cell->OwnBegItem()) SetThisSelectBegItemCell(cell);
}

// Does nothing for worn clothes, which aren't in the bag. What a task or a plot of land needs can be fetched
// back.
void BegPanel::DropInTrash() {
  const TBeg::Item item = _thisSelectBegItemCell ? _thisSelectBegItemCell->OwnBegItem() : nullptr;
  CancelDargBegItemCell();
  if (!MainBag()->GetBIBItem(item)) return;
  if (item->CheckHasTag("task_item")) {
    // Task items go without a question. The stack leaves the bag first and is put back if the
    // lost-item bag doesn't take it.
    MainBag()->RemoveItem(item);
    if (InGameManager::instance->IngameTownActivityMgr().AddItemToLostItemBeg(item))
      CommonUIUtils::AddQuickMsg("任务物品可以在礼堂门口的<color=yellow>失物招领箱</color>取回", 5);
    else
      MainBag()->AddItem(item);
    return;
  }
  // The answer comes later, so the callback holds the item itself and not its cell or slot, which
  // may have changed by then.
  CommonUIUtils::ShowConfirmPanel(
      GText::GFormat("确定要丢弃{0} x{1}吗？", {ItemName(item->itemId), item->number}),
      [item] { MainBag()->RemoveItem(item); });
}

void BegPanel::DropOn(Ref<BegItemCell> target) {
  const Ref<BegItemCell> source = _thisSelectBegItemCell;
  // The stack is let go before the checks, so a drop on nothing or on a cell without a pair simply
  // leaves it where it was.
  CancelDargBegItemCell();
  const TBeg::Item item = source ? source->OwnBegItem() : nullptr;
  if (!item || !target || target == source || !target->BIPair()) return;
  PlayerState& player = *Player();
  TBeg& bag = *player.MainBeg();
  // Bag to bag moves or swaps by slot, bag to figure equips, and figure to bag takes off. Figure
  // to figure matches no branch and changes nothing.
  if (!IsWorn(*source) && !IsWorn(*target)) {
    Move(bag, source->BIPair()->_index, target->BIPair()->_index);
  } else if (!IsWorn(*source)) {
    if (player.EquipThing(item)) PlaySound("equip");
  } else if (!IsWorn(*target) && !bag.CanAddItem(item)) {
    CommonUIUtils::AddQuickMsg("背包已满");
  } else if (!IsWorn(*target)) {
    // Room was checked above, before the item leaves the figure. AddItem isn't told the target
    // slot, so the drop position doesn't matter here.
    player.EquipBeg()->RemoveItem(item);
    bag.AddItem(item);
    PlaySound("equip");
  }
  _mainBegUI->UpdateCellItems();
  _equipBegUI->UpdateCellItems();
  UpdateGauges();  // a necklace changes their maximum
}

void BegPanel::Describe(Fields& fields) {
  FIELDS(_mainBegUI, _equipBegUI, btn_trash, _btn_sort, _property_kaixin, _property_hungry, _property_energy,
         _property_blood, _property_lung, _btn_money, _btn_popularty, _txt_money, _txt_popularty);
}

}  // namespace seaside
