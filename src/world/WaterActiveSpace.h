#pragma once
#include "world/AnimalActiveSpace.h"
#include "world/WorldRect.h"

#include <vector>

namespace seaside {

// Water in which fish swim: a rectangle around the object.
class WaterActiveSpace : public AnimalActiveSpace {
 public:
  Vec2 GetRandomPosInSpace() override;
  Vec2 GetNearlyRandomPosInSpace(Vec2 start) override;  // up to 6 units away
  Vec2 GetPointInSpaceRange(Vec2 point) override;
  void Describe(Fields& fields) override;

 protected:
  WorldRect _rect;
};

// Water with any outline.
class PolygonWaterActiveSpace : public WaterActiveSpace {
 public:
  void Init() override;
  Vec2 GetRandomPosInSpace() override;
  Vec2 GetPointInSpaceRange(Vec2 point) override;
  void Describe(Fields& fields) override;

 private:
  bool IsInside(Vec2 local) const;

  std::vector<Vec2> _polygonPoints;
  WorldRect _boundingRect;
};

}  // namespace seaside
