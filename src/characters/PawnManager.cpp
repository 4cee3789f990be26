#include "characters/PawnManager.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PawnManager>("PawnManager");
}

void PawnManager::Describe(Fields& fields) { fields("_playerController", _playerController); }

}  // namespace seaside
