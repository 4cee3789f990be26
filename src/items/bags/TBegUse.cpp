// The selected slot of a bag, and the use of its items.
#include "characters/equipment/PeopleEquipment.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "items/bags/TBeg.h"
#include "items/panels/DownPropertyPanel.h"
#include "items/use/ItemUseManager.h"
#include "player/PlayerController.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceFertManager.h"
#include "player/placing/PlaceItemManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/objects/RemovePlaceItemManager.h"

namespace seaside {

namespace {

void CloseSheet() { UIManager::instance->HidePanel(UIPanelIndex::MainPropertyPanel); }

// Whether the key and the button for tools apply the item in use instead: a seed, fertilizer or a licence.
void SetActionAppliesItem(bool appliesItem, const ItemConfig* shown = nullptr) {
  // The key and the touch button are switched together, so that both do the same thing. `shown`
  // stays null unless the caller wants the button to get an item's config, as the licence does.
  Hero().SetThisActionType(appliesItem ? PlayerController::SEED_ : PlayerController::TOOL_);
  PhoneTouchManager::instance->SetShowActionBtn(appliesItem, shown);
}

}  // namespace

// Remembers the stack in `_preBegItem` as well as the index, so that its effect can be undone
// later even if the slot then holds something else. It doesn't undo the earlier stack:
// `UseBegItem` does that first. An empty slot applies nothing, but the bar still learns the new
// index.
void TBeg::SetThisUseItemIndex(int index) {
  _thisUseItemIndex = index;
  _preBegItem = GetItem(index);
  if (const Item item = _preBegItem) OnBegItemUse(item);
  if (!UIManager::instance || !UIManager::instance->HasPanels()) return;
  if (const auto bar = UIManager::instance->GetPanel<DownPropertyPanel>())
    bar->UpdateThisPageByUseItemIndex();
}

// Undoes the earlier stack, then applies the new one. `std::exchange` clears the field before the
// call, so a nested call can't undo the same stack twice. Passing the current index again undoes
// and reapplies its stack.
void TBeg::UseBegItem(int index) {
  if (!IsPlayers()) return;
  if (const Item last = std::exchange(_preBegItem, nullptr)) OnBegItemUnUse(last);
  SetThisUseItemIndex(index);
}

// Brings the effect in line with the selected slot when its content may have changed. Most kinds
// simply start again through `UseBegItem`. Art work and land don't, because that would cancel and
// restart the placing.
void TBeg::RenewUsedItem() {
  const Item item = GetItem(_thisUseItemIndex);
  const int kind = item ? PlaceItemManager::UsedAs(item->Config()) : 0;
  if (kind != BegItemType::ART_WORK_ && kind != BegItemType::LAND_) return UseBegItem(_thisUseItemIndex);
  // With the same stack still in the slot, a placing in progress goes on untouched.
  if (!IsPlayers() || item == _preBegItem) return;
  // The new stack is remembered but not applied: its placing begins when the slot is next
  // selected.
  if (const Item last = std::exchange(_preBegItem, item)) OnBegItemUnUse(last);
}

void TBeg::OnBegItemUse(const Item& item) {
  PlayerController& player = Hero();
  switch (PlaceItemManager::UsedAs(item->Config())) {
    case BegItemType::ART_WORK_:
      PlaceItemManager::instance->ForceCancel();
      // Selecting art work starts its placing only in this touch mode or with the tag. Otherwise
      // the selection just cancels the earlier placing, and `PlaceItemFunc` can start a new one.
      if (PhoneTouchManager::instance->IsInPlaceItemMode() || item->CheckHasTag("direct_place"))
        PlaceItemManager::instance->PlayerBeginPlaceItem(item, /*canCancel=*/false);
      break;
    case BegItemType::TOOL_:
      player.WithDrawHandItem(/*addToBeg=*/false);
      // The hand is emptied before this call. The rod at the helm is checked only if `HandItem`
      // refuses the tool.
      if (!player.HandItem(item)) player.CheckRodAtHelm();
      break;
    case BegItemType::LAND_:
      PlaceItemManager::instance->ForceCancel();
      PlaceItemManager::instance->PlayerBeginPlaceItem(item, /*canCancel=*/false);
      break;
    case BegItemType::SEED_:
      PlaceItemManager::instance->ForceCancel();
      SetActionAppliesItem(true);
      break;
    case BegItemType::REMOVE_LICENSE_:
      PlaceItemManager::instance->ForceCancel();
      RemovePlaceItemManager::instance->BeginPlace(item);
      SetActionAppliesItem(true, &item->Config());
      break;
    case BegItemType::FERT_:
      // Ends an earlier round of fertilizing before `BeginPlace` starts one with this stack.
      PlaceFertManager::instance->EndPlace();
      PlaceItemManager::instance->ForceCancel();
      PlaceFertManager::instance->BeginPlace(item);
      SetActionAppliesItem(true);
      break;
  }
}

// The counterpart of `OnBegItemUse`: a kind added to one switch needs a case in the other. It must
// run before the new stack is applied. On a change from a seed to fertilizer, a late
// `SetActionAppliesItem(false)` would set the key back to tools.
void TBeg::OnBegItemUnUse(const Item& item) {
  switch (PlaceItemManager::UsedAs(item->Config())) {
    case BegItemType::ART_WORK_:
    case BegItemType::LAND_:
      PlaceItemManager::instance->ForceCancelPlaceItem();
      break;
    case BegItemType::TOOL_:
      Hero().WithDrawHandItem(/*addToBeg=*/false);
      break;
    case BegItemType::SEED_:
      SetActionAppliesItem(false);
      break;
    case BegItemType::REMOVE_LICENSE_:
      RemovePlaceItemManager::instance->EndPlace();
      SetActionAppliesItem(false);
      break;
    case BegItemType::FERT_:
      PlaceFertManager::instance->EndPlace();
      SetActionAppliesItem(false);
      break;
  }
}

bool TBeg::UseItem(int index) {
  const Place place = GetBIBItem(index);
  const Ref<PawnController> user = _owningPlayer ? _owningPlayer->Controller() : nullptr;
  if (!place || !user) return false;
  // Eating blocks only the player's own bag, while the check of the hand below holds for whoever
  // owns the bag.
  if (user->IsInEating() && IsPlayers()) {
    CommonUIUtils::PlayerAddQuickMsg(user, "当前正在食用物品，请食用完毕后再使用物品");
    return false;
  }
  if (user->THandedItem()) {
    CommonUIUtils::PlayerAddQuickMsg(user, "请放下手中的东西再使用");
    return false;
  }
  if (!InGameManager::instance->ItemUseMgr().UseItem(user, place->item)) return false;
  if (CheckItemIsValid(place)) DeleteItem(place);
  return true;
}

// Finds the slot of the stack and uses it by index. A stack without a slot in this bag gives
// false.
bool TBeg::UseItem(const Item& item) {
  const Place place = GetBIBItem(item);
  return place && UseItem(place->index);
}

void TBeg::UseItemFunc(TBeg& beg, int index) {
  // A refused use leaves the sheet open, and so does the use of a bag that isn't the player's.
  if (beg.UseItem(index) && beg.IsPlayers()) CloseSheet();
}

// Needs a bag with an owner, as do `HandItemFunc` and `ReadItemFunc`.
void TBeg::EquipItemFunc(TBeg& beg, int index) { beg._owningPlayer->EquipThing(index); }

void TBeg::HandItemFunc(TBeg& beg, int index) {
  beg._owningPlayer->Controller()->HandItem(beg.GetItem(index));
}

void TBeg::ReadItemFunc(TBeg& beg, int index) {
  const Item book = beg.GetItem(index);
  if (book && beg._owningPlayer->ReadBook(book) && beg.IsPlayers()) CloseSheet();
}

void TBeg::PlaceItemFunc(TBeg& beg, int index) {
  const Item item = beg.GetItem(index);
  if (!item) return;
  // Placing from the sheet can be cancelled, unlike the placing that starts when a slot is
  // selected.
  PlaceItemManager::instance->PlayerBeginPlaceItem(item, /*canCancel=*/true);
  CloseSheet();
}

void TBeg::UnEquipFunc(Ref<PlayerState> wearer, const Item& item) {
  if (!wearer->IsPlayer()) return;
  // Looks up what is worn by `itemId`, since `UnEquipThing` takes the worn equipment and not the
  // stack.
  if (const Ref<PeopleEquipment> worn = wearer->GetEquipment(item->itemId)) wearer->UnEquipThing(worn);
}

}  // namespace seaside
