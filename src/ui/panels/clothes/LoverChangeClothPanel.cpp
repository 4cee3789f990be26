/*
 * Lets the player dress the partner from the partner's own inventory. ShowPanel keeps a copy of
 * the list of worn items, and each click then changes the partner directly and has UpdateUI
 * rebuild both grids. Confirm only sets a flag and closes; HidePanel reads that flag and puts the
 * kept items back on if it isn't set. _setPlayer has to be set before the panel is shown.
 */
#include "ui/panels/clothes/LoverChangeClothPanel.h"

#include "characters/PawnController.h"
#include "characters/equipment/PeopleEquipment.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/MenuSide.h"
#include "ui/cells/CellList.h"
#include "ui/cells/SimpleBegItemCell.h"
#include "ui/tooltips/FloatWindowPanel.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

REGISTER_COMPONENT(LoverChangeClothPanel);

constexpr const char* kNotDressed = "请先把衣服穿整齐哦";

// Matches anywhere in the id, so "long_hair_2" counts too. Such items are kept out of both grids.
bool IsPartOfBody(const std::string& id) {
  return std::ranges::any_of(std::array{"head", "beard", "hair"},
                             [&id](const char* part) { return id.find(part) != std::string::npos; });
}

}  // namespace

void LoverChangeClothPanel::Init() {
  PhoneAppPanel::Init();
  btn_confirm->onClick.Add(this, [this] { Confirm(); });
}

void LoverChangeClothPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  _isConfirmed = false;
  if (!_setPlayer) return;
  KeepOffThePartner();
  UpdateUI();
  _original_begitem_list = _setPlayer->EquipBeg()->GetAllBegItems();
}

void LoverChangeClothPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  // Has to come before the exchange below, because IsChanged compares with the list that it
  // empties.
  if (!_isConfirmed && _setPlayer && IsChanged())
    CommonUIUtils::AddQuickMsg("没有按“确定”，所以TA换回了原来的衣服", 5);
  const Items original = std::exchange(_original_begitem_list, {});
  if (_isConfirmed || !_setPlayer) return;
  for (const auto& item : _setPlayer->EquipBeg()->GetAllBegItems()) _setPlayer->UnEquipThing(item);
  for (const auto& item : original) _setPlayer->EquipThing(item);
}

// Stands on the right of the screen, or on the left if the partner is there.
void LoverChangeClothPanel::KeepOffThePartner() {
  Rect& place = *Rect::Of(*window);
  // The distance from the edge is read once and only its sign follows the side: an x of -40 stays
  // -40 on the right and becomes 40 on the left.
  const auto standAt = [&place, at = place.AnchoredPosition()](float side) {
    place.SetAnchors({side, 0.5f}, {side, 0.5f});
    place.SetPivot({side, 0.5f});
    place.SetAnchoredPosition({std::copysign(at.x, 0.5f - side), at.y});
  };
  standAt(1);
  if (place.World().Overlaps(OnScreen(*_setPlayer->Controller()))) standAt(0);
}

void LoverChangeClothPanel::TakeOff(const std::shared_ptr<BegItem>& item) {
  // The top and the trousers being worn can't be taken off, only the other things.
  for (const Ref<PeopleEquipment>& needed : _setPlayer->GetEquipments({EquipType::YI_FU_, EquipType::KU_ZI_}))
    if (needed->Host().TemplateId() == item->itemId) return CommonUIUtils::AddQuickMsg(kNotDressed);
  _setPlayer->UnEquipThing(item);
  PlaySound("equip");
  UpdateUI();
}

void LoverChangeClothPanel::PutOn(const std::shared_ptr<BegItem>& item) {
  _setPlayer->EquipThing(item);
  PlaySound("equip");
  UpdateUI();
}

void LoverChangeClothPanel::Confirm() {
  if (!_setPlayer) return;
  if (!_setPlayer->GetEquipment(EquipType::YI_FU_) || !_setPlayer->GetEquipment(EquipType::KU_ZI_))
    return CommonUIUtils::AddQuickMsg(kNotDressed);
  // Only a real difference counts: taking a hat off and putting it on again adds nothing.
  if (IsChanged()) ++_setPlayer->_today_change_cloth_count;
  _isConfirmed = true;
  Close();
}

// Compares ids without regard to order, but with their number, as putting things back on may
// change the order.
bool LoverChangeClothPanel::IsChanged() const {
  const auto id = [](const auto& item) { return item->itemId; };
  return !std::ranges::is_permutation(_setPlayer->EquipBeg()->GetAllBegItems(), _original_begitem_list, {},
                                      id, id);
}

void LoverChangeClothPanel::UpdateUI() {
  const Items worn =
      _setPlayer->EquipBeg()->GetAllBegItems([](const auto& item) { return !IsPartOfBody(item->itemId); });
  // Works on a copy of the inventory. Each worn item removes just one equal id, so of two equal
  // shirts, one worn, the other is still offered.
  std::vector<std::string> owned = _setPlayer->inventory;
  for (const auto& item : worn)
    if (const auto found = std::ranges::find(owned, item->itemId); found != owned.end()) owned.erase(found);
  Items others;
  for (const std::string& id : owned)
    if (!IsPartOfBody(id) && ItemConfig::GetData(id)) others.push_back(std::make_shared<BegItem>(id));
  Fill(_equipedBegItemCellList, _equipbegitem_container, worn, &LoverChangeClothPanel::TakeOff);
  Fill(_unequipedBegItemCellList, _unequipbegitem_container, others, &LoverChangeClothPanel::PutOn);
  txt_nothing_else->SetActive(others.empty());
  Input::instance().Rest();  // a double press isn't meant for what has moved up
}

void LoverChangeClothPanel::Fill(Cells& cells, Ref<Object> parent, const Items& items,
                                 void (LoverChangeClothPanel::*onClick)(const std::shared_ptr<BegItem>&)) {
  ShowCells(cells, items.size(), "SimpleBegItemCell", parent, [this, onClick](Ref<SimpleBegItemCell> cell) {
    FloatWindowPanel::InitItemCellOnEnterShowWindow(cell);
    // The item is looked up at the click, since cells are reused for other items. The local
    // pointer also keeps it alive while UpdateUI gives this cell a new one.
    cell->onClick.Add(this, [this, onClick, cell] {
      if (const auto item = cell->TBegItem()) (this->*onClick)(item);
    });
  });
  // Cells left over from a longer list are emptied, which makes their clicks do nothing.
  for (size_t i = 0; i < cells.size(); ++i) cells[i]->SetTBegItem(i < items.size() ? items[i] : nullptr);
  // Down leads through all rows below, Right from the end of a row to the button.
  parent->Get<GridLayout>()->Arrange();
  const auto height = [&cells](size_t i) { return cells[i]->Host().Position().y; };
  // The next cell being lower marks the end of a row. With 5 items in rows of 3, cells 2 and 4
  // lead to the button.
  for (size_t i = 0; i < items.size(); ++i)
    cells[i]->Right =
        i + 1 == items.size() || height(i + 1) < height(i) ? Ref<Object>(btn_confirm->Host()) : nullptr;
}

void LoverChangeClothPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_setPlayer, window, _equipbegitem_container, _unequipbegitem_container, txt_nothing_else,
         btn_confirm);
}

}  // namespace seaside
