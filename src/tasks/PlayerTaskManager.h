#pragma once
#include "core/ArchiveInterface.h"
#include "engine/scene/Component.h"

namespace seaside {

class PawnController;

// The tasks of a character.
class PlayerTaskManager : public Component, public ArchiveInterface {
 public:
  void StartUse(Ref<PawnController>) {}

  Json ArchiveSave() override { return Json::MakeObject(); }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
