#pragma once
#include "farm/animals/BreedAnimalPawn.h"

namespace seaside {

// Creates farm animals on the ground of a place. Returns none if the place or the kind of animal doesn't
// exist.
class BreedAnimalManager {
 public:
  // Why the player can't put an animal down there: a sentence for the player, or null.
  static const char* Refusal(const BaseScene& scene, Vec2 pos);
  static Ref<BreedAnimalPawn> CreateAnimalById(std::string_view itemId, std::string_view sceneId, Vec3 pos);
  static Ref<BreedAnimalPawn> CreateAnimalByBegItem(const std::shared_ptr<BegItem>& item,
                                                    std::string_view sceneId, Vec3 pos);
  static Ref<BreedAnimalPawn> CreateAnimalByJsonData(const Json& record, std::string_view sceneId, Vec3 pos);
  static bool RemoveAnimal(Ref<BreedAnimalPawn> animal);
};

}  // namespace seaside
