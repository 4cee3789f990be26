#pragma once
#include "engine/base/Json.h"
#include "engine/base/Vector.h"
#include "farm/AnimalPawn.h"

#include <memory>
#include <string_view>

namespace seaside {

class BegItem;

// The registry of the player's animals.
class BreedAnimalManager {
 public:
  // None when there is no room for it.
  static Ref<BreedAnimalPawn> CreateAnimalByBegItem(const std::shared_ptr<BegItem>&, std::string_view, Vec3) {
    return nullptr;
  }
  static Ref<BreedAnimalPawn> CreateAnimalByJsonData(const Json&, std::string_view, Vec3) { return nullptr; }
};

}  // namespace seaside
