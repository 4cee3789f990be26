#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

class BaseScene;

// The use of a place, for example as a workplace. Sits on the place's root.
class SceneBuilding : public Component, public ArchiveInterface {
 public:
  Ref<BaseScene> OwnerScene() const { return _ownerScene; }
  void SetOwnerScene(Ref<BaseScene> scene) { _ownerScene = scene; }
  std::string GetUniqueId() const { return "scene_building"; }

  virtual void Init(Ref<BaseScene> scene) { _ownerScene = scene; }
  void ArchiveLoad(const Json&) override {}
  Json ArchiveSave() override { return Json::MakeObject(); }

 private:
  Ref<BaseScene> _ownerScene;
};

}  // namespace seaside
