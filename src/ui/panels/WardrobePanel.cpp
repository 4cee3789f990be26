/*
 * Shows a wardrobe's bag beside the player's equipment and moves a piece across when it is
 * clicked. _setWardrobeBeg and checkItemProhibitFunc have to be set before ShowPanel, which reads
 * them.
 */
#include "ui/panels/WardrobePanel.h"

#include "characters/PlayerSightManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "ui/CommonUIUtils.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(WardrobePanel);

void WardrobePanel::Init() {
  PhoneAppPanel::Init();
  _wardrobeBegUI->UseDirectClickFunc = _equipBegUI->UseDirectClickFunc = true;
  _wardrobeBegUI->_directClickFunc = [this](const TBeg::Place& place, int, int) {
    // EquipThing also gets the wardrobe's bag; the sound is played only if it reports success.
    if (place && Player()->EquipThing(place->item, _setWardrobeBeg)) PlaySound("equip");
  };
  _equipBegUI->_directClickFunc = [this](const TBeg::Place& place, int, int) {
    // HangUp uses the bag without a check, so it is tested here.
    if (place && _setWardrobeBeg) HangUp(place->item);
  };
  _btn_sort->onClick.Add(this, [this] {
    PlaySound("sort_beg");
    if (_setWardrobeBeg) _setWardrobeBeg->SortAll();
  });
}

void WardrobePanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // The marks are put on the bag, which is shared and can outlive this visit, so HidePanel takes
  // them off again.
  if (_setWardrobeBeg) _setWardrobeBeg->MarkProhibited(checkItemProhibitFunc);
  _equipBegUI->SetBeg(Player()->EquipBeg());
  _wardrobeBegUI->SetBeg(_setWardrobeBeg);
  _equipBegUI->OnShow();
  _wardrobeBegUI->OnShow();
  PlayerSightManager::instance->SetIsShown(true);
  PlaySound("open_wardrobe");
}

void WardrobePanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  if (_setWardrobeBeg) _setWardrobeBeg->MarkProhibited(nullptr);
  _equipBegUI->OnHide();
  _wardrobeBegUI->OnHide();
  PlayerSightManager::instance->SetIsShown(false);
  PlaySound("close_wardrobe");
}

bool WardrobePanel::IsCostly() const { return !_setWardrobeBeg || _setWardrobeBeg->GetIsEmpty(); }

void WardrobePanel::HangUp(std::shared_ptr<BegItem> item) {
  // Room is checked before the piece leaves the equipment; otherwise a full wardrobe would leave
  // it in neither bag.
  if (!_setWardrobeBeg->CanAddItem(item)) return CommonUIUtils::AddQuickMsg("橱柜已满");
  Player()->EquipBeg()->RemoveItem(item);
  _setWardrobeBeg->AddItem(item);
  PlaySound("equip");
}

void WardrobePanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_wardrobeBegUI, _equipBegUI, _btn_sort);
}

}  // namespace seaside
