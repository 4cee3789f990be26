#pragma once
#include "core/ArchiveInterface.h"
#include "core/Singleton.h"
#include "world/BaseScene.h"

#include <vector>

namespace seaside {

class PawnController;
class SceneEntrance;

// The registry of all scenes.
class BaseSceneManager : public SingletonManager<BaseSceneManager>, public ArchiveInterface {
 public:
  void Tick() {}

  const std::vector<Ref<BaseScene>>& AllSceneList() const { return _allSceneList; }
  Ref<BaseScene> GetPawnScene(Ref<PawnController>) const { return nullptr; }
  Ref<BaseScene> GetPointScene(Vec3) const { return nullptr; }
  Ref<BaseScene> GetScene(std::string_view) const { return nullptr; }
  void ReInitAllScenePawns() {}
  void UpdateSceenShowStatus() {}

  Json ArchiveSave() override {
    return Json::MakeObject({{"house_list", Json::MakeArray()},
                             {"scene_list", Json::MakeArray()},
                             {"task_sceneitem_list", Json::MakeArray()},
                             {"dynamic_uuid", 0},
                             {"all_pets", Json::MakeArray()}});
  }
  void ArchiveLoad(const Json&) override {}

 private:
  std::vector<Ref<BaseScene>> _allSceneList;
};

}  // namespace seaside
