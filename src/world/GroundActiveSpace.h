#pragma once
#include "world/AnimalActiveSpace.h"

#include <vector>

namespace seaside {

// The walkable ground of a place: the line of the EdgeCollider on the same object, from left to right. A
// ratio names a point by its share of the line's length, from 0 to 1.
class GroundActiveSpace : public AnimalActiveSpace {
 public:
  struct GroundPoint {
    Vec2 localPos;  // relative to the object
    float ratio = 0;
    Vec2 WorldPos(Vec2 rootPos) const { return rootPos + localPos; }
  };

  void Init() override { RegenerateGroundPointList(); }
  void RegenerateGroundPointList();
  float TotalEdgeLength() const { return _totalEdgeLength; }

  float GetRatioByPos(Vec2 point) const;  // uses only x
  Vec2 GetPosByRatio(float ratio) const;
  float GetRatioRotation(float ratio) const;

  Vec2 GetRandomPosInSpace() override;
  Vec2 GetNearlyRandomPosInSpace(Vec2 start) override;  // 3 to 5 units away
  Vec2 GetPointInSpaceRange(Vec2 point) override { return GetPosByRatio(GetRatioByPos(point)); }
  float GetPointRotation(Vec2 point) override { return GetRatioRotation(GetRatioByPos(point)); }

 private:
  std::vector<GroundPoint> _allGroundPointList;  // sorted by x
  std::vector<float> _edgeList;                  // the lengths of the pieces between the points
  float _totalEdgeLength = 0;
};

// The ground of the place itself, as opposed to that of a thing in it.
class SceneGroundActiveSpace : public GroundActiveSpace {
 public:
  int _setOrder = 30;
  void Describe(Fields& fields) override;
};

}  // namespace seaside
