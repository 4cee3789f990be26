/*
 * Registers the component and lists the pet's id among its described fields.
 */
#include "farm/PetPawn.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PetPawn>("PetPawn");
}

void PetPawn::Describe(Fields& fields) { fields("_petId", _petId); }

}  // namespace seaside
