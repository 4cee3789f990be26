#pragma once
#include "core/ArchiveInterface.h"
#include "core/Singleton.h"
#include "world/BaseScene.h"

#include <string_view>
#include <vector>

namespace seaside {

// The registry of all scenes.
class BaseSceneManager : public SingletonManager<BaseSceneManager>, public ArchiveInterface {
 public:
  void Init() override;
  void StartUse() override;
  void Tick() {}

  const std::vector<Ref<BaseScene>>& AllSceneList() const { return _allSceneList; }
  Ref<BaseScene> GetPawnScene(Ref<PawnController> pawn) const;
  Ref<BaseScene> GetPointScene(Vec3 point) const;
  Ref<BaseScene> GetScene(std::string_view id) const;
  void ReInitAllScenePawns();
  void UpdateSceenShowStatus() {}

  Json ArchiveSave() override;
  void ArchiveLoad(const Json&) override {}

  void Describe(Fields& fields) override;

 private:
  template <class Test>
  Ref<BaseScene> Find(Test test) const {
    for (const Ref<BaseScene>& scene : _allSceneList)
      if (test(*scene)) return scene;
    return nullptr;
  }

  std::vector<Ref<BaseScene>> _allSceneList;
};

}  // namespace seaside
