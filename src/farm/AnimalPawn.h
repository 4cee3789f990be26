#pragma once
#include "core/ArchiveInterface.h"
#include "core/DataTranslateTool.h"
#include "engine/scene/Object.h"

namespace seaside {

// An animal. It belongs to the place that it stands in.
class AnimalPawn : public Component {
 public:
  bool OwningSceneIsShow() const { return _owningSceneIsShow; }
  void SetOwningSceneIsShow(bool isShown) { _owningSceneIsShow = isShown; }

 private:
  bool _owningSceneIsShow = false;
};

// One that the player breeds.
class BreedAnimalPawn : public AnimalPawn, public ArchiveInterface {
 public:
  Json ArchiveSave() override {
    return Json::MakeObject({{"pos", DataTranslateTool::VecToJson(Host().Position())}});
  }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
