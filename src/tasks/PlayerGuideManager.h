#pragma once
#include "core/ArchiveInterface.h"

namespace seaside {

// The guides that show a new player around.
class PlayerGuideManager : public ArchiveInterface {
 public:
  void Init() {}
  void OnGameStart() {}
  void OnGameEnd() {}
  Json ArchiveSave() override { return Json::MakeObject({{"invoked_guide_list", Json::MakeArray()}}); }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
