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
  Vec2 GetPointInSpaceRange(Vec2 point) override;
  float GetPointRotation(Vec2 point) override { return GetRatioRotation(GetRatioByPos(point)); }

 protected:
  float _from = 0, _to = 1;  // the ratios between which animals stay

 private:
  std::vector<GroundPoint> _allGroundPointList;  // sorted by x
  std::vector<float> _edgeList;                  // the lengths of the pieces between the points
  float _totalEdgeLength = 0;
};

// The ground of the place itself, as opposed to a bed on it or the soil of a pot. Animals stay on its dry
// part.
class SceneGroundActiveSpace : public GroundActiveSpace {
 public:
  int _setOrder = 30;
  bool IsDry() const { return _from < _to; }  // false on the sea floor
  void Init() override;
  void Describe(Fields& fields) override;
};

}  // namespace seaside
