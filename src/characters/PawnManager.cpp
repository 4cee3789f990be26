#include "characters/PawnManager.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PawnManager>("PawnManager");
}

void PawnManager::Init() { _allPawns = Host().AllBelow<PlayerState>(); }

void PawnManager::Describe(Fields& fields) {
  fields("_allPawns", _allPawns);
  fields("_playerController", _playerController);
}

Ref<PlayerState> PawnManager::GetPlayerByPeopleNameId(std::string_view id) const {
  for (const Ref<PlayerState>& pawn : _allPawns)
    if (pawn && pawn->PlayerNameId() == id) return pawn;
  return nullptr;
}

}  // namespace seaside
