/*
 * Keeps track of the houses and vehicles a character owns and works out where home is. _allHouse
 * is a filtered copy of the scene manager's list, rebuilt by ReGetHouse, and _firstLivingHouseIdx
 * points into it, so the two must change together. FirstLivingHouse checks that choice whenever it
 * is asked and replaces one that no longer fits.
 */
#include "characters/PawnController.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Lists.h"
#include "homes/HouseState.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItem.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

namespace {

// Nobody lives on the island, though houses may stand there.
constexpr const char* kIsland = "small_bird_scene";

// A house counts as on the island by its own scene id or, for a building, by the scene in which
// its building item stands now.
bool IsOnIsland(const HouseState& house) {
  if (house.housePos().scene_id == kIsland) return true;
  const auto* building = dynamic_cast<const HouseState_Building*>(&house);
  if (!building || !building->_buildingItem) return false;
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetSceneItemScene(building->_buildingItem);
  return scene && scene->SceneId() == kIsland;
}

int IndexOf(const std::vector<Ref<HouseState>>& houses, Ref<HouseState> house) {
  const auto found = house ? std::find(houses.begin(), houses.end(), house) : houses.end();
  return found == houses.end() ? -1 : static_cast<int>(found - houses.begin());
}

}  // namespace

// ---- Houses

void PlayerState::ReGetHouse() {
  const bool hasChosen = _firstLivingHouseIdx >= 0 && _firstLivingHouseIdx < GetHouseNum();
  // The choice is kept as a house while the list is rebuilt, since its index may shift: if an
  // earlier house is gone, index 2 becomes 1. If the chosen house itself is gone, IndexOf gives
  // -1.
  const Ref<HouseState> chosen = hasChosen ? GetHouse(_firstLivingHouseIdx) : nullptr;
  _allHouse.clear();
  for (const Ref<HouseState>& house : BaseSceneManager::instance->AllHouseList())
    if (house && house->owningPlayer == this) _allHouse.push_back(house);
  if (hasChosen) _firstLivingHouseIdx = IndexOf(_allHouse, chosen);
}

bool PlayerState::GetHasHouse(Ref<HouseState> house) const { return IndexOf(_allHouse, house) >= 0; }

// Stricter than GetHasHouse: being listed isn't enough, the house must also be in the state BUYED.
bool PlayerState::HasOwnHouse(std::string_view house_id) const {
  return std::any_of(_allHouse.begin(), _allHouse.end(), [house_id](const Ref<HouseState>& house) {
    return house && house->_house_id == house_id && house->THouseOwnerState() == HouseOwnerState::BUYED;
  });
}

ScenePosPair PlayerState::FirstHousePos() const {
  if (!_allHouse.empty() && _allHouse.front()) return _allHouse.front()->housePos();
  return {"scene_main", {6.12f, -2.677f, 0}};
}

// Returns the chosen house while it is fit to live in and off the island. Otherwise it picks the
// best grade and stores that as the new choice, or returns null and leaves -1.
Ref<HouseState> PlayerState::FirstLivingHouse() {
  const bool hasChosen = _firstLivingHouseIdx >= 0 && _firstLivingHouseIdx < GetHouseNum();
  const Ref<HouseState> chosen = hasChosen ? GetHouse(_firstLivingHouseIdx) : nullptr;
  if (chosen && chosen->_isLivingHouse && !IsOnIsland(*chosen)) return chosen;
  _firstLivingHouseIdx = -1;
  int grade = -1;
  for (int i = 0; i < GetHouseNum(); ++i) {
    const Ref<HouseState> house = GetHouse(i);
    // An equal grade doesn't replace an earlier house: grades 1, 3, 3 give index 1. Starting from
    // -1 lets a house of grade 0 win too.
    if (!house || !house->_isLivingHouse || house->_val_grade <= grade || IsOnIsland(*house)) continue;
    grade = house->_val_grade;
    _firstLivingHouseIdx = i;
  }
  return _firstLivingHouseIdx < 0 ? nullptr : GetHouse(_firstLivingHouseIdx);
}

// A house that isn't owned, or null, clears the choice, and the next FirstLivingHouse picks by
// grade.
void PlayerState::SetFirstLivingHouse(Ref<HouseState> house) {
  _firstLivingHouseIdx = IndexOf(_allHouse, house);
}

ScenePosPair PlayerState::ThisHomePos() {
  const Ref<PlayerState> player = Player();
  // The lover shares the player's home; everybody else, and a player without a living house, falls
  // through to FirstHousePos.
  if (player == this || IsLover())
    if (const Ref<HouseState> house = player->FirstLivingHouse()) return house->housePos();
  return FirstHousePos();
}

void PlayerState::onChangeScene(const AH_Message& message) {
  if (message.Param<Ref<PawnController>>(0) != _controller) return;
  const Ref<BaseScene> scene = message.Param<Ref<BaseScene>>(2);
  const Ref<HouseState> house = scene ? scene->ReleventHouseState() : nullptr;
  // Entering a scene without a house clears _thisHouse, and an owned house sets it. Somebody
  // else's house leaves the old value.
  if (!house || GetHasHouse(house)) _thisHouse = house;
}

// ---- Vehicles

void PlayerState::AddVehilce(Ref<VehicleBase> vehicle) {
  _allVehicles.push_back(vehicle);
  Send(MESSAGE_TYPE::PLAYER_VEHICLE_CHANGED);
}

// `index` must be valid, as erase doesn't check it. The riders get out before the vehicle under
// them is destroyed.
void PlayerState::RemoveVehilce(int index) {
  const Ref<VehicleBase> vehicle = GetVehicle(index);
  if (vehicle)
    for (const Ref<PawnController>& rider : vehicle->AllPawns()) vehicle->PawnDownCar(rider);
  _allVehicles.erase(_allVehicles.begin() + index);
  Resources().DestoryInstanceObj(vehicle);
}

bool PlayerState::HasVehicle(Ref<VehicleBase> vehicle) const {
  return vehicle && Contains(_allVehicles, vehicle);
}

// ---- Lands

bool PlayerState::CheckHasLand(std::string_view id) const { return Contains(_hasLandIdList, id); }

}  // namespace seaside
