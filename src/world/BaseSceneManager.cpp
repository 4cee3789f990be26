#include "world/BaseSceneManager.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<BaseSceneManager>("BaseSceneManager");
}

void BaseSceneManager::Init() { _allSceneList = Host().AllBelow<BaseScene>(Inactive::Include); }

void BaseSceneManager::StartUse() {
  SingletonManager::StartUse();
  ReInitAllScenePawns();
}

Ref<BaseScene> BaseSceneManager::GetPawnScene(Ref<PawnController> pawn) const {
  return Find([&](const BaseScene& scene) { return scene.HasPawn(pawn); });
}

Ref<BaseScene> BaseSceneManager::GetPointScene(Vec3 point) const {
  return Find([&](const BaseScene& scene) { return scene.CheckPointIsInScene(point); });
}

Ref<BaseScene> BaseSceneManager::GetScene(std::string_view id) const {
  return Find([&](const BaseScene& scene) { return scene.SceneId() == id; });
}

void BaseSceneManager::ReInitAllScenePawns() {
  for (const Ref<BaseScene>& scene : _allSceneList) scene->ReInitGetPawnsInScene();
}

Json BaseSceneManager::ArchiveSave() {
  return Json::MakeObject({{"house_list", Json::MakeArray()},
                           {"scene_list", Json::MakeArray()},
                           {"task_sceneitem_list", Json::MakeArray()},
                           {"dynamic_uuid", 0},
                           {"all_pets", Json::MakeArray()}});
}

void BaseSceneManager::Describe(Fields& fields) { fields("_allSceneList", _allSceneList); }

}  // namespace seaside
