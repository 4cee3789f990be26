#pragma once
#include "core/ArchiveInterface.h"

namespace seaside {

// The town's festivals and seasons.
class IngameTownActivityManager : public ArchiveInterface {
 public:
  void OnGameStart() {}
  void OnGameEnd() {}
  void OnMainPlayerChangeScene() {}
  Json ArchiveSave() override { return Json::MakeObject(); }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
