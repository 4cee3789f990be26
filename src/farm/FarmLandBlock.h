#pragma once
#include "core/ArchiveInterface.h"
#include "core/GSceneBehaviour.h"
#include "engine/base/Vector.h"

namespace seaside {

class SceneItem;

// Farmland: a row of cells that can be tilled.
class FarmLandBlock : public GSceneBehaviour, public ArchiveInterface {
 public:
  void Init() {}
  Vec3 GetCellPos(int) const { return Host().Position(); }
  // The nearest cell, or one close to it, that takes a seed; -1: none does.
  int GetMinDistCellIdxThatCanPlaceSeed(bool isTree, float x, float y, bool isLeft, int width) const { return -1; }
  bool OnNewLandItemPlacedFinished(Ref<SceneItem>, bool adjustsPos, bool randomScale, bool isByPlayer) { return false; }
  int GetMinDistDellIdxAndDist(Vec2, float& dist) const { return dist = 10, -1; }  // the nearest cell
  Json ArchiveSave() override { return Json::MakeObject({{"offline_uuid", OfflineUUID()}}); }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
