#include "characters/PawnManager.h"

#include "characters/Pawn.h"
#include "engine/scene/Fields.h"
#include "world/VehicleBase.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PawnManager>("PawnManager");
}

void PawnManager::Init() { _allPawns = Host().AllBelow<PlayerState>(); }

void PawnManager::InitAllPawn() {
  for (const Ref<PlayerState>& pawn : _allPawns) {
    pawn->Init();
    pawn->Controller()->Init();
    pawn->Controller()->OwnerPawn()->Init();
  }
}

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
Ref<VehicleBase> PawnManager::GetVehilce(std::string_view uuid) const {
  for (const Ref<VehicleBase>& vehicle : Host().AllBelow<VehicleBase>(Inactive::Include))
    if (vehicle->_vehilce_uuid == uuid) return vehicle;
  return nullptr;
}

void PawnManager::Describe(Fields& fields) {
  fields("_allPawns", _allPawns);
  fields("_playerController", _playerController);
}

}  // namespace seaside
