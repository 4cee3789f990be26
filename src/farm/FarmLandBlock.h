#pragma once
#include "core/ArchiveInterface.h"
#include "core/GSceneBehaviour.h"
#include "engine/base/Vector.h"

namespace seaside {

// Farmland: a row of cells that can be tilled.
class FarmLandBlock : public GSceneBehaviour, public ArchiveInterface {
 public:
  void Init() {}
  int GetMinDistDellIdxAndDist(Vec2, float& dist) const { return dist = 10, -1; }  // the nearest cell
  Json ArchiveSave() override { return Json::MakeObject({{"offline_uuid", OfflineUUID()}}); }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
