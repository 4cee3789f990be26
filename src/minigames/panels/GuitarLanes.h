#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

// Four lanes on which points move from the right to a line.
class GuitarLanes : public Component {
 public:
  static constexpr int kLanes = 4;

  float TravelSeconds() const { return 1 / _pointSpeed; }
  void createPoint(int lane);
  // Moves all points by one frame and removes those that reach the line, as hits or as misses. Returns
  // whether there was one.
  bool Move(bool areHits);
  // Removes the first point of the lane, as a hit, if less than this share of its way is left.
  bool Hit(int lane, float window);
  void ShowMiss(int lane) { createMusicalSymbol("MusicialSymbol_False", lane); }
  void ClearAll();

  void Describe(Fields& fields) override;

 private:
  struct PointInfo {
    Ref<Object> _pointObj;
    int _idx = 0;        // the lane
    float _process = 0;  // 1 is the line
  };

  void RemovePoint(std::vector<PointInfo>::iterator point, bool isHit);
  void createMusicalSymbol(const std::string& id, int lane);
  Ref<Object> Make(const std::string& id, float x, int lane) const;

  float _line_left_x = 0, _line_right_x = 0;
  std::vector<float> _line_y_list;
  float _pointSpeed = 1;                     // the share of the way that a point moves in a second
  std::vector<PointInfo> _allPointInfoList;  // oldest first
};

}  // namespace seaside
