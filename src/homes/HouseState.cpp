/*
 * Keeps a home's owner, content, dust, grade and energy, and saves them. InitHouse subscribes to
 * the clock; from then on a real house lists its furniture and dust anew each game minute, and
 * each house refills its energy daily. updateGrade adds up the content and makes the result the
 * upper limit of the energy, so the lists must be current before it runs. Owner changes pass
 * through updateOwnerState, which handles the outer door, the dust and the things inside. The
 * derived kinds add hatches for animals, or ownership that follows an unlock.
 */
#include "homes/HouseState.h"

#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "core/save/DataTranslateTool.h"
#include "core/time/G_Time.h"
#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "farm/PlantItem.h"
#include "farm/animals/AnimalHouseItem.h"
#include "farm/animals/BreedAnimalPawn.h"
#include "homes/Dust.h"
#include "homes/Uses.h"
#include "homes/furniture/SII_Bath.h"
#include "homes/furniture/SII_Bed.h"
#include "homes/furniture/SII_CapeVilla.h"
#include "items/bags/BegItem.h"
#include "player/placing/PlaceItemManager.h"
#include "player/placing/UsePlaceItem.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/objects/ClickableItem.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(HouseState);
REGISTER_COMPONENT(HouseState_Building);
REGISTER_COMPONENT(HouseState_AnimalHouse);
REGISTER_COMPONENT(HouseState_Chupeng);
REGISTER_COMPONENT(HouseState_Jishe);
REGISTER_COMPONENT(HouseState_CapeVilla);

constexpr const char* kPlainDust = "DustVfx";
constexpr int kMostDust = 20;

}  // namespace

std::vector<const char*> NamesOf(HouseOwnerState) { return {"NONE", "HIRED", "BUYED"}; }

// If the limits cross, the upper one wins: with a minimum of 0 and a grade of -5 as maximum, the
// result is -5. std::clamp would be undefined there. Changing a limit doesn't adjust the value, so
// callers set the value again afterwards.
void HouseProperty::SetThisVal(int value) { _thisVal = std::min(std::max(value, _minVal), _maxVal); }

Json HouseProperty::ToJson() const {
  return Json::MakeObject({{"min", _minVal}, {"max", _maxVal}, {"this_val", _thisVal}});
}

void HouseProperty::FromJson(const Json& json) {
  _minVal = json.Get("min", _minVal);
  _maxVal = json.Get("max", _maxVal);
  // Comes after the limits, because it clamps to them. Missing keys keep the present numbers.
  SetThisVal(json.Get("this_val", _thisVal));
}

void HouseState::InitHouse() {
  // A second call would subscribe to the clock again and run each update twice.
  if (std::exchange(_hasInit, true)) return;
  G_Time& time = Clock();
  if (_isRealHouse) time.minuteUpdate.Add(this, [this] { minuteUpdate(); });
  time.dayUpdate.Add(this, [this] { dayUpdate(); });
  if (!_rootScene) _rootScene = Host().Get<BaseScene>();
  if (_houseLandMarkList.empty()) _houseLandMarkList = Host().AllBelow<AILandMark>();
  if (!_bath) _bath = Host().GetBelow<SII_Bath>();
  updateOwnerState();
  // Has to precede updateGrade, which adds the furniture's grades from this list.
  updateFurnitureList();
  updateGrade();
  // A new house starts with full energy: without dust, flowers and furniture, the default own
  // grade of 60 and 10 for cleanliness give 70.
  _val_energy.SetThisVal(_val_energy.MaxVal());
}

// The root of a place is its corner, inside a wall. A landmark has room for a person.
ScenePosPair HouseState::housePos() const {
  const Object& inside =
      _houseLandMarkList.empty() || !_houseLandMarkList.front() ? Host() : _houseLandMarkList.front()->Host();
  return {_rootScene ? _rootScene->SceneId() : "", inside.Position()};
}

void HouseState::minuteUpdate() {
  updateFurnitureList();
  updateGrade();  // counts the dust of the minute before
  // Searching the scene also finds dust that didn't come through AddDust. Swept dust is still
  // there until its delayed removal, so it is filtered out by its blood.
  _allDust = Host().AllBelow<Dust>();
  std::erase_if(_allDust, [](const Ref<Dust>& dust) { return dust->Blood() <= 0; });
}

void HouseState::dayUpdate() {
  // Every other night, so that a house that is cleaned has its full energy on some days.
  if (Clock().Day() % 2 == 0) GatherDust();
  // The limit goes first, since SetThisVal would cut the refill to the old one.
  _val_energy.SetMaxVal(_val_grade);
  _val_energy.SetThisVal(_val_grade);
}

void HouseState::OnEnterPawn(Ref<PawnController> pawn) {
  if (!_isNpcHouse && PawnManager::instance->CheckIsPlayer(pawn)) Send(MESSAGE_TYPE::ON_PLAYER_ENTER_HOME);
}

void HouseState::OnExitPawn(Ref<PawnController> pawn) {
  if (!_isNpcHouse && PawnManager::instance->CheckIsPlayer(pawn)) Send(MESSAGE_TYPE::ON_PLAYER_EXIT_HOME);
}

// Whose it is

void HouseState::SetTHouseOwnerState(HouseOwnerState state) {
  _houseOwnerState = state;
  updateOwnerState();
}

// Makes doors, dust and things match the owner state. In a house that isn't real it does nothing,
// so the things there keep their owner unless ReInitHouseItemsOwning is called directly.
void HouseState::updateOwnerState() {
  if (!_isRealHouse) return;
  if (_entrance_in && !_entrance_out_normal)  // templates can't name an object of another place
    for (const Ref<SceneEntrance>& door : BaseSceneManager::instance->Host().AllBelow<SceneEntrance>())
      if (door->EntranceId() == _entrance_in->ToEntranceId()) _entrance_out_normal = door;
  if (_entrance_in && _entrance_out_normal) {
    _entrance_out_normal->SetCanbeUseByPlayer(_houseOwnerState != HouseOwnerState::NONE);
    _entrance_in->SetToEntranceId(_entrance_out_normal->EntranceId());
  }
  // The grade isn't computed here; ArchiveLoad does it afterwards, and otherwise the next
  // minuteUpdate.
  if (_houseOwnerState == HouseOwnerState::NONE) ClearAllDust();
  ReInitHouseItemsOwning();
}

void HouseState::ReInitHouseItemsOwning() {
  for (const Ref<SceneItem>& item : Host().AllBelow<SceneItem>())
    if (!item->CheckOwnBegItemIsNull()) item->OwnerBegItem()->SetOwningPlayer(owningPlayer);
}

// What is in it

void HouseState::updateFurnitureList() {
  // Keeps only things whose item row is used as ART_WORK_. GetBed searches this list too, so it
  // finds a bed only if it passes the filter.
  _allFurnitureList = Host().AllBelow<SceneItem>();
  std::erase_if(_allFurnitureList, [](const Ref<SceneItem>& item) {
    if (!item->HasInit() && item->Host().Get<UsePlaceItem>()) return true;  // still in the bag
    const ItemConfig* row = ItemConfig::GetData(item->_OwnBegItemId);
    return !row || PlaceItemManager::UsedAs(*row) != BegItemType::ART_WORK_;
  });
}

std::vector<Ref<SceneItem>> HouseState::GetAllFurnitureList() {
  // Things can disappear between two updates, so empty references are removed before the caller
  // gets its own copy.
  std::erase(_allFurnitureList, nullptr);
  return _allFurnitureList;
}

Ref<SII_Bed> HouseState::GetBed() const {
  for (const Ref<SceneItem>& item : _allFurnitureList)
    if (auto* bed = dynamic_cast<SII_Bed*>(item.Get())) return bed;
  return nullptr;
}

Ref<AILandMark> HouseState::RandomHouseLandMark() const {
  if (_houseLandMarkList.empty()) return nullptr;
  return _houseLandMarkList[static_cast<size_t>(Random::Int(0, static_cast<int>(_houseLandMarkList.size())))];
}

bool HouseState::CheckIsCrowed() const {
  // Counts the animals that are inside now, so with the default limit of 5 the fifth one makes the
  // house crowded.
  return std::ssize(Host().AllBelow<BreedAnimalPawn>()) >= _maxAnimalNumber;
}

int HouseState::DischargeNum() const {
  return static_cast<int>(std::ranges::count_if(
      _allDust, [](const Ref<Dust>& dust) { return dynamic_cast<AnimalDischarge*>(dust.Get()) != nullptr; }));
}

// Adds at most one heap of dust, so that cleaning is no hard work.
void HouseState::GatherDust() {
  // Runs only from dayUpdate on even days. It needs a living house of the player, and enough
  // seconds since the last heap (10800, three hours, by default). The limit is tested before
  // adding: with 20 heaps one more still comes, with 21 none.
  const int now = GameSeconds();
  if (!_isLivingHouse || !Player()->GetHasHouse(this) || DustNum() > kMostDust ||
      now - _lastDustSecondStamp < dustGenDeltaSeconds)
    return;
  // The wait starts anew even if no suitable floor is found below.
  _lastDustSecondStamp = now;
  std::vector<Ref<AILandMark>> floors = _houseLandMarkList;
  std::erase_if(floors, [](const Ref<AILandMark>& place) {
    const Ref<BaseScene> scene = place ? place->Host().GetAbove<BaseScene>() : nullptr;
    return !scene || !scene->IsClose();  // a garden isn't swept
  });
  if (floors.empty()) return;
  const Ref<AILandMark> floor = Random::OneOf(floors);
  // The x is random within the landmark, but the height is the landmark's own, so that the heap
  // lies on the floor.
  AddDust(kPlainDust, {floor->Random_SPP().pos.x, floor->Host().Position().y});
  updateGrade();
}

// Creates one heap and lists it, without updating the grade; GatherDust and ArchiveLoad do that
// afterwards. The heap goes below the place at its position if that belongs to this house, else
// below the house itself.
void HouseState::AddDust(const std::string& templateId, Vec3 position) {
  ResourceManager& resources = Resources();
  // Only the light of the place to which it belongs falls on it.
  const Ref<BaseScene> place = BaseSceneManager::instance->GetPointScene(Vec2(position));
  const Ref<Object> object =
      resources.InstanceObj(templateId, place && place->Host().IsBelow(Host()) ? place->Host() : Host());
  const Ref<Dust> dust = object ? object->Get<Dust>() : nullptr;
  if (!dust) {
    Log::Warning("no dust is called " + templateId);
    // An object without a Dust component is of no use here and must not stay in the scene.
    return resources.DestoryInstanceObj(object);
  }
  object->SetPosition(position);
  dust->Init();
  _allDust.push_back(dust);
}

void HouseState::ClearAllDust() {
  // The list is emptied before the first object goes, so DustNum() is already 0 and the loop runs
  // over a separate copy. SetBlood isn't involved, so droppings give no item.
  for (const Ref<Dust>& dust : std::exchange(_allDust, {}))
    if (dust) Resources().DestoryInstanceObj(dust);
}

// Called by Dust::SetBlood when the last of it is gone. Dust that isn't in the list changes
// nothing and shows no message.
void HouseState::OnDustCleared(Ref<Dust> dust) {
  if (std::erase(_allDust, dust) == 0) return;
  const Ref<BaseScene> here = BaseSceneManager::instance->GetMainPlayerScene();
  // The message appears only if the player is in this house, either in its root place or in a
  // place below it.
  if (here && (here == _rootScene || here->Host().IsBelow(Host())))
    CommonUIUtils::AddQuickMsg("房屋的清洁度提高了");
  updateGrade();
}

// What it is worth

int HouseState::DustGrade() const {
  // No dust gives 10, 1 to 3 heaps 0, 4 to 10 heaps -10, and more -20. Droppings count as heaps
  // here, and updateGrade subtracts 5 more for each.
  return DustNum() > 10 ? -20 : DustNum() > 3 ? -10 : DustNum() > 0 ? 0 : 10;
}

int HouseState::FlowerGrade() const {
  float sum = 0;
  for (const Ref<PlantItem>& plant : Host().AllBelow<PlantItem>()) {
    const std::shared_ptr<BegItem> item = plant->OwnerBegItem();
    const float* grade = item ? item->_add_property.Find("add_house_grade") : nullptr;
    // A plant counts from half ripeness, in proportion to it: a grade of 4 gives 0 at 0.4, 2 at
    // 0.5 and 4 at 1. The fractions are cut only from the sum, so 1.5 + 1.5 makes 3.
    if (grade && plant->Ripe() >= 0.5f) sum += *grade * plant->Ripe();
  }
  return Truncate(sum);
}

void HouseState::updateGrade() {
  // Example: own grade 60, 5 heaps of which 1 is a dropping, flowers 2 and furniture 30 give 60 -
  // 10 + 2 - 5 + 30 = 77. The sum has 64 bits, so adding many things can't overflow before Wrap32.
  int64_t grade = int64_t{_ownGrade} + DustGrade() + FlowerGrade() + kDischargeGrade * DischargeNum();
  for (const Ref<SceneItem>& item : _allFurnitureList)
    if (item) grade += item->GetHouseAddGrade();
  _val_grade = Wrap32(grade);
  _val_energy.SetMaxVal(_val_grade);
  // Looks idle, but cuts the energy to the new limit. If a first heap lowers the grade from 70 to
  // 60, an energy of 70 becomes 60; sweeping raises the limit to 70 again, while the energy stays
  // at 60 until dayUpdate.
  _val_energy.SetThisVal(_val_energy.ThisVal());
}

bool HouseState::SpendEnergy(int amount) {
  // The whole rest may be spent: 10 of 10 succeeds and leaves 0.
  if (_val_energy.ThisVal() < amount) return false;
  _val_energy.SetThisVal(_val_energy.ThisVal() - amount);
  return true;
}

float HouseState::MonthElectricFee() const {
  float sum = 0;
  for (const auto& [itemId, fee] : _electricFeeDict) sum += fee;
  return sum;
}

// Saving

std::string HouseState::GetUniqueId() const {
  // Houses that aren't real, or have no root place, share one id.
  return _isRealHouse && _rootScene ? "house_" + _rootScene->SceneId() : "empty_house";
}

Json HouseState::ArchiveSave() {
  Json record = Json::MakeObject();
  if (owningPlayer) record["owning_player_uuid"] = owningPlayer->UUID();
  record["house_owner_state"] = static_cast<int>(_houseOwnerState);
  if (_isRealHouse) {
    Json& dusts = record["all_dusts"] = Json::MakeArray();
    // Searches the scene because _allDust can be up to a minute old. Only position and template
    // are written, so half-swept dust comes back with its template's blood.
    for (const Ref<Dust>& dust : Host().AllBelow<Dust>())
      if (dust->Blood() > 0)
        dusts.Push(Json::MakeObject(
            {{"pos", DataTranslateTool::VecToJson(dust->Host().Position())}, {"id", dust->ResId()}}));
  }
  record["val_grade"] = _val_grade;
  record["val_energy"] = _val_energy.ToJson();
  record["electric_dict"] = DataTranslateTool::StrFloatDictToJson(_electricFeeDict);
  return record;
}

// The order matters: dust, owner and state are restored first, then what is derived from them, and
// the saved grade and energy replace the computed ones at the end.
void HouseState::ArchiveLoad(const Json& json) {
  if (_isRealHouse) {
    _allDust.clear();
    for (const Json& dust : json["all_dusts"].Items())
      if (dust.Has("pos")) AddDust(dust.Get("id", kPlainDust), DataTranslateTool::JsonToVec(dust["pos"]));
  }
  if (json.Has("owning_player_uuid"))
    owningPlayer = PawnManager::instance->GetPlayerByUUID(json.Get("owning_player_uuid", 0));
  if (json.Has("electric_dict")) DataTranslateTool::JsonToStrFloat(_electricFeeDict, json["electric_dict"]);
  _house_uuid = json.Get("acc_uuid", _house_uuid);  // sic
  // Numbers outside the enum are forced into it, so -1 becomes NONE and 7 becomes BUYED.
  _houseOwnerState = static_cast<HouseOwnerState>(std::clamp(json.Get("house_owner_state", 0), 0, 2));
  // Needed for houses that aren't real, where updateOwnerState returns before it gets to the
  // things.
  ReInitHouseItemsOwning();
  // Also removes the dust loaded above if the house has no owner state.
  updateOwnerState();
  updateFurnitureList();
  updateGrade();
  // Loaded last, because updateGrade doesn't count the furniture yet, which is loaded after its house.
  if (!json.Has("val_grade")) return;
  // Holds until the next updateGrade, which a real house runs each game minute.
  _val_grade = json.Get("val_grade", _val_grade);
  _val_energy.FromJson(json["val_energy"]);
}

void HouseState::Describe(Fields& fields) {
  FIELDS(_house_id, _houseName, _housePlaceStr, _houseHirePrice, _houseTotalPrice, _isRealHouse,
         _isLivingHouse, _isNpcHouse, _houseOwnerState, _ownGrade, _maxAnimalNumber, _rootScene, _entrance_in,
         _entrance_out_normal, _houseLandMarkList, _bath, dustGenDeltaSeconds);
  fields.Read("GradeVal", [this] { return _val_grade; });
  fields.Read("Energy", [this] { return _val_energy.ThisVal(); });
  fields.Read("DustNum", [this] { return DustNum(); });
  fields.Read("MonthElectricFee", [this] { return MonthElectricFee(); });
  // The owner is set before the state, because the state change hands the things inside to
  // owningPlayer.
  fields.Call("GiveToPlayer", [this] {
    owningPlayer = &*Player();
    SetTHouseOwnerState(HouseOwnerState::BUYED);
    owningPlayer->ReGetHouse();
  });
}

// The kinds

void HouseState_Building::Describe(Fields& fields) {
  HouseState::Describe(fields);
  FIELDS(_main_entrance);
}

// The flag changes first, since the overrides of DoorOpenUpdated read it through DoorIsOpen().
void HouseState_AnimalHouse::SetDoorIsOpen(bool isOpen) {
  _doorIsOpen = isOpen;
  DoorOpenUpdated();
}

void HouseState_AnimalHouse::InitHouse() {
  HouseState_Building::InitHouse();
  // Brings the visible hatch in line with the flag, which may have been set before.
  DoorOpenUpdated();
  if (!_trigger_door) return;
  _trigger_door->clickableItemFunc = [house = Ref(this)] {
    house->SetDoorIsOpen(!house->_doorIsOpen);
    // The house outside gets the same state, so that both hatches agree. If _buildingItem is empty
    // or of another kind, only the inside changes.
    if (auto* outside = dynamic_cast<AnimalHouseItem*>(house->_buildingItem.Get()))
      outside->SetDoorIsOpen(house->_doorIsOpen);
  };
}

void HouseState_AnimalHouse::Describe(Fields& fields) {
  HouseState_Building::Describe(fields);
  FIELDS(_doorIsOpen, _trigger_door);
}

void HouseState_Chupeng::DoorOpenUpdated() {
  if (_animator) _animator->SetTrigger(DoorIsOpen() ? "IsDoorOpen" : "IsDoorClosed");
}

void HouseState_Chupeng::Describe(Fields& fields) {
  HouseState_AnimalHouse::Describe(fields);
  FIELDS(_animator);
}

void HouseState_Jishe::DoorOpenUpdated() {
  // The two pictures get opposite values, so one call can't show both.
  SetShown(_obj_door_front, !DoorIsOpen());
  SetShown(_obj_door_reverse, DoorIsOpen());
}

void HouseState_Jishe::Describe(Fields& fields) {
  HouseState_AnimalHouse::Describe(fields);
  FIELDS(_obj_door_front, _obj_door_reverse);
}

// The base has to prepare doors and lists first, because RefreshOwnership works on them through
// SetTHouseOwnerState.
void HouseState_CapeVilla::InitHouse() {
  HouseState::InitHouse();
  RefreshOwnership();
}

void HouseState_CapeVilla::RefreshOwnership() {
  // While the villa is locked, owner and state stay as they are. After the unlock a call makes it
  // the player's, whatever the state was before.
  if (!SII_CapeVilla::IsUnlocked()) return;
  owningPlayer = &*Player();
  SetTHouseOwnerState(HouseOwnerState::BUYED);
  owningPlayer->ReGetHouse();
}

}  // namespace seaside
