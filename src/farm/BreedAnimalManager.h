#pragma once
#include "engine/base/Json.h"
#include "engine/base/Vector.h"
#include "farm/AnimalPawn.h"

#include <string_view>

namespace seaside {

// The registry of the player's animals.
class BreedAnimalManager {
 public:
  static Ref<BreedAnimalPawn> CreateAnimalByJsonData(const Json&, std::string_view, Vec3) { return nullptr; }
};

}  // namespace seaside
