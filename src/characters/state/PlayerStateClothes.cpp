/*
 * Dresses a character. A worn piece exists twice: as a BegItem in _equipBeg and as a
 * PeopleEquipment object on the body, listed in _current_equipment_list. EquipThing builds the
 * object, clears the slots it needs and moves the item over from its bag; UnEquipThing goes the
 * other way. DressFromEquipBeg keeps the bag and rebuilds only the objects. Temporary outfits hang
 * on the body but enter neither the bag nor the list, and news for the sight and suit managers is
 * sent for the player alone.
 */
#include "characters/Pawn.h"
#include "characters/PawnController.h"
#include "characters/PlayerSightManager.h"
#include "characters/equipment/EquipOxygenTank.h"
#include "characters/state/PlayerState.h"
#include "core/ConfigManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/animation/Figure.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "items/bags/TBeg.h"
#include "player/growth/SuitDataManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

// Hair and head are the body's own: they go to no bag.
bool IsBodyPart(const PeopleEquipment& equip) {
  return equip.Covers(EquipType::TOU_FA) || equip.Covers(EquipType::HEAD_);
}

// An index outside the palette takes the nearest end: with 4 colours, 9 gives entry 3 and -1 gives
// entry 0. The empty palette must be caught first, because std::clamp with an upper bound of -1 is
// undefined.
Color FromPalette(const std::vector<Color>& palette, int index) {
  if (palette.empty()) return {};
  return palette[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(palette.size()) - 1))];
}

void Release(Ref<PeopleEquipment> equip) {
  equip->Host().SetActive(false);  // hidden at once, but destroyed only at the end of the frame
  Resources().DestoryInstanceObj(equip);
}

}  // namespace

// ---- Putting on and taking off

Ref<Object> PlayerState::Body() const {
  // Null while there is no controller or no pawn. UpdateBodyColors copes with that; PutOnBody uses
  // the result unchecked, so whatever wears something needs a body first.
  const Ref<Pawn> pawn = _controller ? _controller->OwnerPawn() : nullptr;
  return pawn ? pawn->TBody() : nullptr;
}

// For the player, the pieces already below the host are destroyed and the start list is replaced
// by the one chosen in ConfigManager. Anybody else wears the start_equip_id_list they already
// have.
void PlayerState::InitEquipments() {
  if (IsPlayer()) {
    for (const auto& equip : Host().AllBelow<PeopleEquipment>(Inactive::Include)) Release(equip);
    start_equip_id_list = ConfigManager::instance->_start_equipments;
  }
  // Emptied before anything is put on, so that EquipThing finds no old piece to displace.
  _current_equipment_list.clear();
  std::vector<std::shared_ptr<BegItem>> items;
  for (const std::string& id : start_equip_id_list) {
    if (!ItemConfig::GetData(id)) {
      Log::Warning(_player_name_id + " has nothing called \"" + id + "\" to wear");
      continue;
    }
    items.push_back(std::make_shared<BegItem>(id, this));
    items.back()->AddTag("own_supply");
    _mainBeg->AddItem(items.back());
  }
  // The place is looked up by id on each turn, because every EquipThing takes an item out of the
  // main bag and may put a displaced one back.
  for (const auto& item : items) {
    Log::Info("GGG equip thing : " + item->itemId);
    if (const auto place = _mainBeg->GetBIBItem(item->itemId)) EquipThing(place->index);
  }
  inventory.insert(inventory.end(), start_equip_id_list.begin(), start_equip_id_list.end());
}

void PlayerState::EquipThing(int indexInMainBeg) {
  if (const auto item = _mainBeg->GetItem(indexInMainBeg)) EquipThing(item);
}

// Returns false, with bag and body unchanged, when the item is no clothing or no wearable object
// can be made from it. Without `frombeg` the main bag is used; `from_beg_idx` is the place that
// displaced pieces try first.
bool PlayerState::EquipThing(const std::shared_ptr<BegItem>& bitem, std::shared_ptr<TBeg> frombeg,
                             int from_beg_idx) {
  const std::shared_ptr<BegItem> item = bitem;  // keeps the item alive after it has left its slot
  if (item->Config().ItemType != BegItemType::CLOTH_) return false;
  const Ref<PeopleEquipment> equip = MakeEquipment(item->itemId);
  if (!equip) return false;
  if (!frombeg) frombeg = _mainBeg;
  // Collected before Wear adds the new piece, which would otherwise match its own types and be
  // taken off again.
  const std::vector<Ref<PeopleEquipment>> displaced = GetEquipments(equip->_equipTypeList);
  // Leaves the bag before the old pieces return, so that a swap works even with a full bag: the
  // slot freed here can take the first displaced item.
  frombeg->RemoveItem(item);
  for (const Ref<PeopleEquipment>& old : displaced) UnEquipThing(old, frombeg, from_beg_idx);
  Wear(equip, item);
  // The first type alone decides the slot in _equipBeg, even for a piece that covers several.
  // MakeEquipment guarantees that there is a first type.
  _equipBeg->AddItem(item, PeopleEquipment::EquipTypeBegIdxMap[static_cast<size_t>(equip->_equipTypeList[0])],
                     /*canFold=*/false);
  if (IsPlayer())
    InGameManager::instance->TSuitDataManager().OnUpdatePlayerSuit(item->itemId, /*isEquip=*/true);
  return true;
}

// A result that isn't null has at least one equip type, on which EquipThing relies. An object that
// turns out not to be wearable is destroyed here, so callers have nothing to tidy up.
Ref<PeopleEquipment> PlayerState::MakeEquipment(const std::string& id) {
  const Ref<Object> object = Resources().InstanceObj(id);
  const Ref<PeopleEquipment> equip = object ? object->Get<PeopleEquipment>() : nullptr;
  if (equip && !equip->_equipTypeList.empty()) return equip;
  Log::Warning("nobody can wear \"" + id + "\"");
  Resources().DestoryInstanceObj(object);
  return nullptr;
}

// `item` is null for a temporary outfit, which has no bag item behind it. Position and scale are
// reset after the change of parent, so the piece sits exactly on the body whatever its template
// held.
void PlayerState::PutOnBody(Ref<PeopleEquipment> equip, const std::shared_ptr<BegItem>& item) {
  const Ref<Object> body = Body();
  equip->Host().SetParent(body->Child("base_sprites"), Keep::Local);
  equip->Host().SetLocalPosition({});
  equip->Host().SetLocalScale({1, 1});
  equip->OnEquip(body->Child("root"), item, /*rareEquip=*/true);
}

// Shared by EquipThing and DressFromEquipBeg. It touches neither _equipBeg nor the suit data; both
// callers report to the suit manager themselves.
void PlayerState::Wear(Ref<PeopleEquipment> equip, const std::shared_ptr<BegItem>& item) {
  _current_equipment_list.push_back(equip);
  PutOnBody(equip, item);
  if (equip->Covers(EquipType::TOU_FA)) AddHairStyleMade(item->itemId);  // the salon can make it again
  if (IsPlayer() && PlayerSightManager::instance) PlayerSightManager::instance->EquipItem(item->itemId);
}

// Does nothing for a piece that isn't worn. That matters when one piece blocks two slots:
// GetEquipments lists it twice, and the second call ends here.
void PlayerState::UnEquipThing(Ref<PeopleEquipment> equip, std::shared_ptr<TBeg> to_beg, int from_beg_idx) {
  if (!equip || !Contains(_current_equipment_list, equip)) return;
  // Item and kind are read now, because TakeOff releases the object that knows them.
  const std::shared_ptr<BegItem> item = equip->OwnerBegItem();
  const bool isBodyPart = IsBodyPart(*equip), isInBeg = _equipBeg->GetBIBItem(item) != nullptr;
  TakeOff(equip);
  // Only an item that really lay in _equipBeg may go back to a bag; otherwise taking off a piece
  // could create an item from nothing.
  if (!isInBeg) return;
  _equipBeg->RemoveItem(item);
  // Hair, heads and the clothes of anybody but the player leave _equipBeg without going to another
  // bag.
  if (!isBodyPart && IsPlayer()) GiveBack(item, to_beg ? *to_beg : *_mainBeg, from_beg_idx);
}

// Removes the object but leaves the item in _equipBeg. DressFromEquipBeg needs it so, and
// UnEquipThing removes the item itself.
void PlayerState::TakeOff(Ref<PeopleEquipment> equip) {
  const std::string id = equip->Host().TemplateId();
  std::erase(_current_equipment_list, equip);
  equip->OnUnEquip();
  Release(equip);
  if (!IsPlayer()) return;
  if (PlayerSightManager::instance) PlayerSightManager::instance->UnEquipItem(id);
  InGameManager::instance->TSuitDataManager().OnUpdatePlayerSuit(id, /*isEquip=*/false);
}

void PlayerState::GiveBack(const std::shared_ptr<BegItem>& item, TBeg& beg, int index) {
  // Tries the wanted place, then any place. A full bag skips both, and the item goes through
  // AddItemToPlayer instead.
  const bool isBack = !beg.GetIsFull() && (beg.AddItem(item, index) || beg.AddItem(item));
  if (!isBack) CommonUIUtils::AddItemToPlayer(item, /*isRightDownPop=*/true);
}

void PlayerState::UnEquipThing(const std::shared_ptr<BegItem>& begitem) {
  // Walks a copy, since UnEquipThing erases from _current_equipment_list while the loop runs.
  const std::vector<Ref<PeopleEquipment>> worn = _current_equipment_list;
  for (auto equip = worn.rbegin(); equip != worn.rend(); ++equip)
    if (*equip && (*equip)->OwnerBegItem() == begitem) UnEquipThing(*equip);
}

// Makes the body match _equipBeg: all objects go, then each item gets a new one. An item that
// can't be worn stays in the bag without an object.
void PlayerState::DressFromEquipBeg() {
  for (const Ref<PeopleEquipment>& equip : EquipmentList()) TakeOff(equip);
  for (const std::shared_ptr<BegItem>& item : _equipBeg->GetAllBegItems()) {
    const Ref<PeopleEquipment> equip = MakeEquipment(item->itemId);
    if (!equip) continue;
    Wear(equip, item);
    if (IsPlayer())
      InGameManager::instance->TSuitDataManager().OnUpdatePlayerSuit(item->itemId, /*isEquip=*/true);
  }
  UpdateBodyColors();
}

// ---- What it wears

Ref<PeopleEquipment> PlayerState::GetEquipment(EquipType type) const {
  for (const Ref<PeopleEquipment>& equip : _current_equipment_list)
    if (equip->Covers(type)) return equip;
  return nullptr;
}

// Matches part of an id, so "hat" also finds "hat_red", and an empty text finds the first piece
// worn. GetHasEquip compares the whole id.
Ref<PeopleEquipment> PlayerState::GetEquipment(std::string_view itemid) const {
  for (const Ref<PeopleEquipment>& equip : _current_equipment_list)
    if (equip->Host().TemplateId().find(itemid) != std::string::npos) return equip;
  return nullptr;
}

// Adds a piece once for each type it covers, so a piece covering two of the types appears twice.
std::vector<Ref<PeopleEquipment>> PlayerState::GetEquipments(const std::vector<EquipType>& types) const {
  std::vector<Ref<PeopleEquipment>> found;
  for (const Ref<PeopleEquipment>& equip : _current_equipment_list)
    for (const EquipType type : types)
      if (equip->Covers(type)) found.push_back(equip);
  return found;
}

bool PlayerState::GetHasEquip(std::string_view id) const {
  return std::any_of(_current_equipment_list.begin(), _current_equipment_list.end(),
                     [id](const auto& equip) { return equip->Host().TemplateId() == id; });
}

// Found by its component rather than by slot, so a tank may cover any type. With several tanks the
// first one worn counts, also for HasOxygen.
Ref<EquipOxygenTank> PlayerState::GetOxgenEquip() const {
  for (const Ref<PeopleEquipment>& equip : _current_equipment_list)
    if (const Ref<EquipOxygenTank> tank = equip->Host().Get<EquipOxygenTank>()) return tank;
  return nullptr;
}

bool PlayerState::HasOxygen() const {
  const Ref<EquipOxygenTank> tank = GetOxgenEquip();
  return tank && tank->_val_oxgen.ThisVal() > 0;
}

void PlayerState::ShowCloth(bool isShown) {
  // Hair and head are left out, so hiding the clothes doesn't make the character bald or headless.
  constexpr EquipType kClothes[] = {EquipType::MAO_ZI_, EquipType::YI_FU_, EquipType::KU_ZI_, EquipType::BEG_,
                                    EquipType::XIE_ZI_, EquipType::WA_ZI,  EquipType::OTHERS};
  for (const Ref<PeopleEquipment>& equip : _current_equipment_list) {
    const bool isClothing =
        equip->_isGear || std::ranges::any_of(kClothes, [&](EquipType type) { return equip->Covers(type); });
    if (isClothing && !equip->_isTemp) equip->Host().SetActive(isShown);
  }
}

// The piece doesn't enter _current_equipment_list, so GetEquipment and GetHasEquip go on answering
// for the hidden clothes.
void PlayerState::TempHideClothAndEquip(std::string_view equipId) {
  TempHideCloth();
  const Ref<PeopleEquipment> equip = MakeEquipment(std::string(equipId));
  if (!equip) return;
  // The only mark by which TempShowClothAndRemoveTempEquip and IsInTempEquip can find the piece
  // again.
  equip->_isTemp = true;
  PutOnBody(equip, nullptr);
}

void PlayerState::TempShowClothAndRemoveTempEquip() {
  for (const Ref<PeopleEquipment>& equip : Host().AllBelow<PeopleEquipment>(Inactive::Include)) {
    if (!equip->_isTemp) continue;
    equip->OnUnEquip();
    Release(equip);
  }
  TempShowCloth();
}

bool PlayerState::IsInTempEquip() const {
  const auto worn = Host().AllBelow<PeopleEquipment>(Inactive::Include);
  return std::ranges::any_of(worn, [](const auto& equip) { return equip->_isTemp; });
}

// ---- Colours

Color PlayerState::ThisHairColor() const {
  // A colour set directly wins over the palette index.
  if (_thisHairColor != kNoColor) return _thisHairColor;
  return FromPalette(TotalGameManager::instance->GamedataAssetConfigFile().peole_hair_col_list, _hairCol);
}

Color PlayerState::ThisSkinColor() const {
  return FromPalette(TotalGameManager::instance->GamedataAssetConfigFile().people_skin_col_list, _skinIndex);
}

void PlayerState::UpdateBodyColors() {
  const Ref<Object> body = Body();
  if (const Ref<Figure> figure = body ? body->Get<Figure>() : nullptr) {
    figure->SetColor("hair", ThisHairColor());
    figure->SetColor("skin", ThisSkinColor());
  }
  if (IsPlayer() && PlayerSightManager::instance) PlayerSightManager::instance->UpdateColors();
}

// ---- Its wardrobe

bool PlayerState::IsClothMarkedNew(std::string_view clothId) const {
  return Contains(_unreadClothIds, clothId);
}
void PlayerState::MarkClothAsNew(std::string_view clothId) {
  if (!clothId.empty() && !IsClothMarkedNew(clothId)) _unreadClothIds.emplace_back(clothId);
}
void PlayerState::MarkClothAsViewed(std::string_view clothId) { std::erase(_unreadClothIds, clothId); }
void PlayerState::RememberCloth(const BegItem& item) {
  if (item.Config().ItemType == BegItemType::CLOTH_ && !Contains(inventory, item.itemId))
    inventory.push_back(item.itemId);
}
void PlayerState::AddHairStyleMade(std::string_view hair_id) {
  if (!HasHairStyleMade(hair_id)) _had_made_hairstyle_list.emplace_back(hair_id);
}
bool PlayerState::HasHairStyleMade(std::string_view hair_id) const {
  return Contains(_had_made_hairstyle_list, hair_id);
}

}  // namespace seaside
