/*
 * Puts farm animals into a place from an item id, a bag item or a saved record, and takes them out
 * again. Each way in goes through CreateAnimalById; the item and the record then pass through
 * Restore, which loads the saved state over the fresh animal. When creation fails, the null result
 * is passed on to the caller.
 */
#include "farm/animals/BreedAnimalManager.h"

#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "items/bags/BegItem.h"
#include "world/BaseSceneManager.h"
#include "world/GroundActiveSpace.h"

namespace seaside {

namespace {

// Loads the record, but keeps the position.
Ref<BreedAnimalPawn> Restore(Ref<BreedAnimalPawn> animal, const Json& record) {
  // Accepts null, so a creation call can be passed in directly. Without a record object the fresh
  // animal stays as it is.
  if (!animal || !record.IsObject()) return animal;
  const Vec3 pos = animal->Host().Position();
  try {
    animal->ArchiveLoad(record);
  } catch (const std::exception& error) {
    Log::Warning(std::string("a saved animal can't be read: ") + error.what());
  }
  // This also runs after a failed load: the animal stays, with whatever was read before the error,
  // at the place the caller chose.
  animal->Host().SetPosition(pos);
  animal->stopMovement();
  return animal;
}

constexpr float kArmsReach = 2;  // units

}  // namespace

const char* BreedAnimalManager::Refusal(const BaseScene& scene, Vec2 pos) {
  if (!scene.IsArchive()) return "别人家里不能养动物";
  const Ref<SceneGroundActiveSpace> ground = scene.Ground();
  // The point that the ground returns for `pos` has to be less than 2 units from it: 1.5 passes,
  // exactly 2 is refused.
  const bool isReached =
      ground && ground->IsDry() && Length(ground->GetPointInSpaceRange(pos) - pos) < kArmsReach;
  return isReached ? nullptr : "动物要放在干的地面上";
}

Ref<BreedAnimalPawn> BreedAnimalManager::CreateAnimalById(std::string_view itemId, std::string_view sceneId,
                                                          Vec3 pos) {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(sceneId);
  const Ref<AnimalPawn> made = scene ? AnimalPawn::Create(itemId, scene->Host(), pos) : nullptr;
  const Ref<BreedAnimalPawn> animal = made ? made->Host().Get<BreedAnimalPawn>() : nullptr;
  if (!animal) {
    // An object was made but it isn't a farm animal, so it must not stay behind in the scene.
    if (made) made->Host().DestroyNow();
    Log::Warning("no such farm animal can be made: " + std::string(itemId));
    return nullptr;
  }
  animal->UpdateActiveSpace();
  return animal;
}

Ref<BreedAnimalPawn> BreedAnimalManager::CreateAnimalByBegItem(const std::shared_ptr<BegItem>& item,
                                                               std::string_view sceneId, Vec3 pos) {
  const Ref<BreedAnimalPawn> animal = CreateAnimalById(item->itemId, sceneId, pos);
  if (!animal) return nullptr;
  // ChooseName picks its words by sex, so the sex has to be set first.
  animal->SetIsMale(item->_isMale);
  animal->ChooseName();
  return Restore(animal, item->_jsdata_animal);
}

Ref<BreedAnimalPawn> BreedAnimalManager::CreateAnimalByJsonData(const Json& record, std::string_view sceneId,
                                                                Vec3 pos) {
  if (record.Get("is_dead", false)) return nullptr;  // it was saved between its death and its removal
  return Restore(CreateAnimalById(record.Get("relevent_item_id", ""), sceneId, pos), record);
}

bool BreedAnimalManager::RemoveAnimal(Ref<BreedAnimalPawn> animal) {
  animal->OnRemove();
  Resources().DestoryInstanceObj(animal);
  return true;
}

}  // namespace seaside
