/*
 * Lets the player fill a fish tank's places with ornaments and its bottom with stones, and take
 * them back. One handler pair, set up by Bind, serves both kinds of cell, with kStones standing in
 * for the index of the stones. The tank holds the records; the cells merely mirror them, so each
 * change goes to the tank and the bag first and then through UpdateUI. _fishTank has to be set
 * before the panel is shown, or the cells aren't refreshed.
 */
#include "homes/panels/FishPlacePanel.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "homes/Uses.h"
#include "homes/furniture/SII_FishTank.h"
#include "items/bags/TBeg.h"
#include "player/NCamera.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/CellParts.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(FishPlacePanel);
REGISTER_COMPONENT(FishPlaceCell);

// Without an item the cell turns into an empty slot: exactly one of the two buttons is active at a
// time.
void FishPlaceCell::SetItem(std::shared_ptr<BegItem> item) {
  _item = std::move(item);
  SetSprite(img_icon, _item ? _item->Config().Sprite() : nullptr);
  SetShown(img_empty, !_item);
  btn_put_in->Host().SetActive(!_item);
  btn_get_out->Host().SetActive(_item != nullptr);
  txt_name->SetText(_item ? _item->Config().textName : "待放入");
}

void FishPlaceCell::Describe(Fields& fields) {
  FIELDS(txt_name, img_icon, img_empty, btn_put_in, btn_get_out);
}

void FishPlacePanel::Init() {
  PhoneAppPanel::Init();
  Bind(_stonePlaceCell, kStones);
  for (size_t i = 0; i < _allFishPlaceCellList.size(); ++i)
    Bind(_allFishPlaceCellList[i], static_cast<int>(i));
}

void FishPlacePanel::Bind(Ref<FishPlaceCell> cell, int index) {
  // Picking happens later, in the bag, so the callbacks hold the panel by a Ref and the index by
  // value. The second function is true for items that lack the slot's tag, which are the ones to
  // keep out.
  cell->btn_put_in->onClick.Add(this, [panel = Ref(this), index] {
    const char* tag = index == kStones ? "FishTankPlaceStone" : "FishTankPlaceItem";
    uses::PickFromBag([panel, index](const std::shared_ptr<BegItem>& item) { panel->PutIn(item, index); },
                      [tag](const std::shared_ptr<BegItem>& item) { return !item->CheckHasTag(tag); });
  });
  cell->btn_get_out->onClick.Add(this, [this, cell] {
    if (!_fishTank) return;
    // The item must be out of the tank's records and with the player before UpdateUI, because
    // UpdateUI empties this cell and with it cell->Item().
    _fishTank->RemovePlaceRecordByBegItem(cell->Item());
    CommonUIUtils::AddItemToPlayer(cell->Item(), /*isRightDownPop=*/true);
    UpdateUI();
    PlaySound("click_2", 1);
  });
}

void FishPlacePanel::PutIn(const std::shared_ptr<BegItem>& item, int index) {
  // The tank is checked again because the choice in the bag comes some time after the press.
  if (!_fishTank) return;
  if (index == kStones)
    _fishTank->FillBottomWithStones(item);
  else
    _fishTank->AddOnePlaceItem(item, index);
  MainBag()->RemoveItem(item);
  UpdateUI();
  PlaySound("click_2", 1);
}

void FishPlacePanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  if (!_fishTank) return;
  UpdateUI();
  NCamera::instance->BeginFocus(_fishTank->Host().Position(), 2);
}

void FishPlacePanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  NCamera::instance->EndFocus();
}

void FishPlacePanel::UpdateUI() {
  const auto show = [this](FishPlaceCell& cell, int index) {
    const SII_FishTank::PlaceRecord* record = _fishTank->GetFishTankRecordByIdx(index);
    // Cells past the tank's capacity are hidden: with room for 4, cells 0 to 3 stay. A slot
    // without a record gets no item and shows as empty.
    cell.Host().SetActive(index < _fishTank->PlaceCapacity());
    cell.SetItem(record ? record->_ownBegItem : nullptr);
  };
  show(*_stonePlaceCell, kStones);
  for (size_t i = 0; i < _allFishPlaceCellList.size(); ++i)
    show(*_allFishPlaceCellList[i], static_cast<int>(i));
}

void FishPlacePanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_stonePlaceCell, _allFishPlaceCellList);
}

}  // namespace seaside
