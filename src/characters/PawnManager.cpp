/*
 * Keeps track of the characters and vehicles below its object and carries them through the day.
 * Init lists the characters, and InitAllPawn then starts them, records where the vehicles stand
 * and hooks TickMinute and OnNewHour to the clock. OnNewHour leads to OnNewMorning, which first
 * puts stray people and vehicles back and then starts the new day for each character. Characters
 * come from the list made in Init, while vehicles are searched for below the object each time.
 * Pausing and talks keep their own lists, so that both can be undone later.
 */
#include "characters/PawnManager.h"

#include "ai/AIController.h"
#include "ai/PeopleStateGoalAgent.h"
#include "ai/schedules/ScheduleAgent.h"
#include "characters/Pawn.h"
#include "characters/PawnGenData.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "core/save/LoadEach.h"
#include "core/time/G_Time.h"
#include "dialog/ShowSystem.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "social/roles/Worker.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/Boat.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(PawnManager);

constexpr int kMorningHour = 5;

bool IsUnderWater(const Ref<BaseScene>& scene) {
  return scene && scene->SceneId().starts_with("scene_haidi");
}

}  // namespace

// A snapshot: characters created afterwards are missing from it until Init runs again, so they
// have to be generated first.
void PawnManager::Init() { _allPawns = Host().AllBelow<PlayerState>(); }

// For each character the state is initialised first, then its controller, then the controller's
// pawn. Each step has its own Guarded call.
void PawnManager::InitAllPawn() {
  for (const Ref<PlayerState>& pawn : AllPawns()) {
    // The loop doesn't skip null entries, so the path has to cope with them itself.
    const auto path = [&] { return pawn ? pawn->Path() : std::string(); };
    Guarded([&] { pawn->Init(); }, path);
    Guarded([&] { pawn->Controller()->Init(); }, path);
    Guarded([&] { pawn->Controller()->OwnerPawn()->Init(); }, path);
  }
  for (const Ref<SceneItem>& item : Host().AllBelow<SceneItem>())
    Guarded([&] { item->Init(); }, [&] { return item->Path(); });
  // These are the places to which vehicles return in the morning. A vehicle that ArchiveLoad makes
  // later has no entry here.
  _initVehiclePosDict.clear();
  for (const Ref<VehicleBase>& vehicle : Host().AllBelow<VehicleBase>())
    _initVehiclePosDict.push_back({vehicle, vehicle->Host().Position()});
  G_Time& clock = Clock();
  clock.minuteUpdate.Set(this, [this] { TickMinute(); });
  clock.hourUpdate.Set(this, [this] { OnNewHour(); });
}

void PawnManager::TickMinute() {
  for (const Ref<PlayerState>& pawn : AllPawns())
    if (pawn) Guarded([&] { pawn->Controller()->TickMinute(); }, [&] { return pawn->Path(); });
}

void PawnManager::ReInitAllPawnStateGoals() {
  for (const Ref<PlayerState>& pawn : AllPawns())
    if (const Ref<PeopleStateGoalAgent> agent = pawn ? pawn->Host().Get<PeopleStateGoalAgent>() : nullptr)
      agent->ReInitStateGoal();
  // Those at work go first: one sits down only at an open stall.
  std::vector<Ref<PlayerState>> people = AllPawns();
  // Works on a copy, so the order of _allPawns stays. Both groups keep their order: if B and D of
  // A, B, C, D are at work, the result is B, D, A, C. A character without a ScheduleAgent counts
  // as not working.
  std::ranges::stable_partition(people, [](const Ref<PlayerState>& pawn) {
    const Ref<ScheduleAgent> day = pawn ? pawn->Host().Get<ScheduleAgent>() : nullptr;
    return day && day->IsWorkingHour();
  });
  for (const Ref<PlayerState>& pawn : people)
    if (const Ref<AIController> townsperson = pawn ? pawn->Host().Get<AIController>() : nullptr)
      Guarded([&] { townsperson->GoOn(); }, [&] { return pawn->Path(); });
}

// Who there is

Ref<PlayerState> PawnManager::GetPlayerByUUID(int uuid) const {
  for (const Ref<PlayerState>& pawn : _allPawns)
    if (pawn && pawn->UUID() == uuid) return pawn;
  return nullptr;
}
Ref<PlayerState> PawnManager::GetPlayerByPeopleNameId(std::string_view id) const {
  for (const Ref<PlayerState>& pawn : _allPawns)
    if (pawn && pawn->PlayerNameId() == id) return pawn;
  return nullptr;
}

// Vehicles

Ref<VehicleBase> PawnManager::GetVehilce(std::string_view uuid) const {
  for (const Ref<VehicleBase>& vehicle : Host().AllBelow<VehicleBase>())
    if (vehicle->_vehilce_uuid == uuid) return vehicle;
  return nullptr;
}

void PawnManager::OnVehicleChangeStall(Ref<VehicleBase> vehicle) {
  // Erasing first keeps the vehicle from being listed twice. One that is still a stall moves to
  // the end.
  std::erase(_stalledVehicleList, vehicle);
  if (vehicle && vehicle->IsInStall()) _stalledVehicleList.push_back(vehicle);
}

const PawnManager::InitPos* PawnManager::FindInitPos(const Ref<VehicleBase>& vehicle) const {
  // The test for null keeps a null argument from matching an entry whose vehicle is gone. The
  // returned pointer holds only until InitAllPawn rebuilds the list.
  for (const InitPos& start : _initVehiclePosDict)
    if (vehicle && start.vehicle == vehicle) return &start;
  return nullptr;
}
bool PawnManager::HasVehcileInitPos(Ref<VehicleBase> vehicle) const { return FindInitPos(vehicle); }
Vec3 PawnManager::GetVehicleInitPos(Ref<VehicleBase> vehicle) const {
  const InitPos* start = FindInitPos(vehicle);
  // Callers should ask HasVehcileInitPos first if the vehicle may have come from a save.
  if (!start) throw std::runtime_error("this vehicle was not there when the game began");
  return start->pos;
}

// Mornings

void PawnManager::OnNewHour() {
  // While the player sleeps nothing happens here, so waking up has to call OnNewMorning instead.
  if (Clock().Hour() != kMorningHour || _playerController->_isInSleep) return;
  if (!ShowSystem::instance->IsInShow()) CommonUIUtils::PlayBlack(0.3f, 1.5f, 0.3f);
  OnNewMorning();
}

void PawnManager::OnNewMorning() {
  // People are put back before their goals are renewed, so the new goals start from the corrected
  // positions.
  ReverseAllAIPawnAndVehcilePos();
  for (const Ref<PlayerState>& pawn : AllPawns()) {
    if (!pawn) continue;
    const auto begin = [&] {
      if (const Ref<Worker> worker = pawn->Host().Get<Worker>()) {
        worker->OnNewDay();
        worker->updateDialog();
        if (const Ref<AIController> townsperson = pawn->Host().Get<AIController>())
          townsperson->SetIsInFlowing(false);
      }
      if (const Ref<PeopleStateGoalAgent> agent = pawn->Host().Get<PeopleStateGoalAgent>())
        agent->ReInitStateGoal();
    };
    Guarded(begin, [&] { return pawn->Path(); });
  }
  _playerController->Player()->day_receive_lishi_count = 0;
}

void PawnManager::ReverseAllAIPawnAndVehcilePos() {
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  for (const Ref<PlayerState>& pawn : AllPawns()) {
    if (!pawn || !pawn->Host().Get<AIController>()) continue;
    const Ref<BaseScene> scene = scenes.GetPointScene(pawn->Host().Position());
    // The player's lover may be wherever the player has built a home, but not under water.
    if (IsUnderWater(scene) || (!scene && !pawn->IsLover()))
      Guarded([&] { SendHome(*pawn); }, [&] { return pawn->Path(); });
  }
  for (const InitPos& start : _initVehiclePosDict) {
    if (!start.vehicle) continue;
    Object& vehicle = start.vehicle->Host();
    const bool isOnStreet = scenes.IsMainStreetScene(start.vehicle->GetScenePosPair().scene_id);
    // A car on the main street stays where it is, but one left in a side scene goes back to its
    // start. A boat may stay in either, and goes back only from outside all scenes.
    if (!scenes.GetPointScene(vehicle.Position()) || (!isOnStreet && !vehicle.Get<Boat>()))
      vehicle.SetPosition(start.pos);
  }
}

void PawnManager::SendHome(PlayerState& pawn) {
  const Ref<AIController> townsperson = pawn.Host().Get<AIController>();
  // The person leaves the vehicle and lets go of the item before being moved. This happens even if
  // no home is found below.
  townsperson->CheckAndDownVehicle();
  townsperson->CheckAndUnHoldItem();
  const Ref<Worker> worker = pawn.Host().Get<Worker>();
  if (worker) worker->SetRunning(false);
  if (pawn.GetHouseNum() == 0 && !townsperson->_pawnGenData) return;
  // A house of their own comes before the place where they were created.
  const ScenePosPair home =
      pawn.GetHouseNum() > 0 ? pawn.FirstHousePos() : townsperson->_pawnGenData->_pawnInitPos;
  BaseSceneManager::instance->DirectSetPawnSceneAndPos(townsperson, home.pos, home.scene_id);
  // Without this they would walk back to the target they had before.
  townsperson->SetTargetPos(home.pos);
  if (worker) worker->OnResetPos();
}

// Standing still

void PawnManager::SetIsPauseAllPawns(bool isPaused) {
  // A repeated pause would otherwise clear the saved targets, and nobody could walk on afterwards.
  if (isPaused == _isPauseAllPawns) return;
  _isPauseAllPawns = isPaused;
  // Drops a change that is still waiting. If a pause is lifted before its wait ends, no target was
  // replaced yet, the saved list is empty and people just walk on.
  if (seq_behaviour) seq_behaviour->Kill();
  if (isPaused) _savePawnTargetPos.clear();
  seq_behaviour = Sequence().Wait(0.2f).Call(this, [this, isPaused] {
    if (isPaused) {
      for (const Ref<PlayerState>& pawn : _allPawns) {
        if (!pawn || IsPlayer(pawn)) continue;
        const Ref<PawnController> controller = pawn->Controller();
        // The target has to be saved before the next line replaces it with the spot where the
        // person stands.
        _savePawnTargetPos.emplace_back(controller, controller->TargetPos());
        controller->SetTargetPos(pawn->Host().Position());
      }
    } else {
      for (const auto& [controller, target] : std::exchange(_savePawnTargetPos, {}))
        if (controller) controller->SetTargetPos(target);
    }
  });
}

// Talks among townspeople

void PawnManager::AddAIPlayerInDialogPair(const std::string& nameId0, const std::string& nameId1) {
  const Ref<PlayerState> pawns[] = {GetPlayerByPeopleNameId(nameId0), GetPlayerByPeopleNameId(nameId1)};
  for (const Ref<PlayerState>& pawn : pawns)
    if (!pawn || !pawn->Host().Get<AIController>()) return;
  // Ends earlier talks first, so that a name is in one pair at most. If A talks with B and B now
  // joins C, A is set free. The flag is set afterwards, because ending a talk clears it.
  CheckAndRemoveAIPlayerInDialogPair(nameId0);
  CheckAndRemoveAIPlayerInDialogPair(nameId1);
  _allAIPlayerInDialogPairList.push_back({nameId0, nameId1});
  for (const Ref<PlayerState>& pawn : pawns) pawn->Host().Get<AIController>()->SetIsInDialogWithOtherAI(true);
}

void PawnManager::CheckAndRemoveAIPlayerInDialogPair(std::string_view nameId) {
  auto& pairs = _allAIPlayerInDialogPairList;
  const auto found = std::find_if(pairs.rbegin(), pairs.rend(), [nameId](const AIPlayerInDialogPair& pair) {
    return pair._playerNameId_0 == nameId || pair._playerNameId_1 == nameId;
  });
  if (found == pairs.rend()) return;
  // Copied because the erase destroys the original.
  const AIPlayerInDialogPair pair = *found;
  // The base of a reverse iterator lies one past its element, so the iterator is advanced first:
  // for index 2, found.base() is index 3 and this gives index 2.
  pairs.erase(std::next(found).base());
  const Ref<PlayerState> first = GetPlayerByPeopleNameId(pair._playerNameId_0),
                         second = GetPlayerByPeopleNameId(pair._playerNameId_1);
  const auto leave = [](const Ref<PlayerState>& pawn, const Ref<PlayerState>& other) {
    const Ref<AIController> townsperson = pawn ? pawn->Host().Get<AIController>() : nullptr;
    if (!townsperson) return;
    townsperson->SetIsInDialogWithOtherAI(false);
    // Turns the two towards each other. With the first at x 3 and the second at x 5, the first
    // gets false and the second true.
    if (other) townsperson->SetIsLeft(other->Host().Position().x < pawn->Host().Position().x);
  };
  leave(first, second);
  leave(second, first);
}

// Saving

Json PawnManager::ArchiveSave() {
  Json players = Json::MakeArray(), vehicles = Json::MakeArray();
  for (const Ref<PlayerState>& pawn : _allPawns) {
    if (!pawn) continue;
    Json entry = pawn->ArchiveSave();
    entry["uuid"] = pawn->UUID();
    players.Push(std::move(entry));
  }
  for (const Ref<VehicleBase>& vehicle : Host().AllBelow<VehicleBase>()) {
    Json entry = vehicle->ArchiveSave();
    entry["vehicle_id"] = vehicle->_vehilce_uuid;
    vehicles.Push(std::move(entry));
  }
  return Json::MakeObject({{"player_list", std::move(players)}, {"vehicle_list", std::move(vehicles)}});
}

void PawnManager::ArchiveLoad(const Json& json) {
  const Json &players = json["player_list"], &vehicles = json["vehicle_list"];
  // People own vehicles, and vehicles know who rides them: all must be there before any of them reads.
  LoadEach(vehicles, "a vehicle of the save can't be read", [this](const Json& entry) {
    const std::string& uuid = entry.At("vehicle_id").AsText();
    // Only vehicles that don't exist yet are made. Their saved state follows in the last pass.
    if (!GetVehilce(uuid)) MakeVehicle(uuid, entry);
  });
  LoadEach(players, "a character of the save can't be read", [this](const Json& entry) {
    // Characters are not created from the save; an entry with an unknown number is skipped.
    if (const Ref<PlayerState> pawn = GetPlayerByUUID(entry.At("uuid").AsInt())) pawn->ArchiveLoad(entry);
  });
  LoadEach(vehicles, "a vehicle of the save can't be read", [this](const Json& entry) {
    if (const Ref<VehicleBase> vehicle = GetVehilce(entry.At("vehicle_id").AsText()))
      vehicle->ArchiveLoad(entry);
  });
}

void PawnManager::MakeVehicle(const std::string& uuid, const Json& saved) {
  ResourceManager& resources = Resources();
  const std::string& id = saved.At("res_id").AsText();
  const Ref<Object> object = resources.InstanceObj(id, Host().Child("vehicles"));
  const Ref<VehicleBase> vehicle = object ? object->Get<VehicleBase>() : nullptr;
  // The object is removed again before the throw, so that no useless one stays among the vehicles.
  if (!vehicle) {
    resources.DestoryInstanceObj(object);
    throw std::runtime_error("\"" + id + "\" is no vehicle");
  }
  // The last pass of ArchiveLoad finds the new vehicle by this id.
  vehicle->_vehilce_uuid = uuid;
  vehicle->Init();
}

void PawnManager::Describe(Fields& fields) { FIELDS(_allPawns, _playerController); }

}  // namespace seaside
