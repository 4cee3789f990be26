#pragma once
#include "farm/animals/BreedAnimalPawn.h"

namespace seaside {

// Brings farm animals into a place, onto its ground. None when there is no such place or animal.
class BreedAnimalManager {
 public:
  static Ref<BreedAnimalPawn> CreateAnimalById(std::string_view itemId, std::string_view sceneId, Vec3 pos);
  static Ref<BreedAnimalPawn> CreateAnimalByBegItem(const std::shared_ptr<BegItem>& item,
                                                    std::string_view sceneId, Vec3 pos);
  static Ref<BreedAnimalPawn> CreateAnimalByJsonData(const Json& record, std::string_view sceneId, Vec3 pos);
  static bool RemoveAnimal(Ref<BreedAnimalPawn> animal);
};

}  // namespace seaside
