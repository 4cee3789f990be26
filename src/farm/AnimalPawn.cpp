/*
 * Creates the static component types of both animal classes, each under its class name.
 */
#include "farm/AnimalPawn.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<AnimalPawn>("AnimalPawn"),
                               ComponentType::Of<BreedAnimalPawn>("BreedAnimalPawn")};
}

}  // namespace seaside
