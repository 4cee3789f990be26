#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

// Four lanes on which points slide from the right toward a line.
class GuitarLanes : public Component {
 public:
  static constexpr int kLanes = 4;

  float TravelSeconds() const { return 1 / _pointSpeed; }
  void createPoint(int lane);
  // Moves all on by this frame. Those that reach the line leave, as hits or as misses; answers whether any
  // did.
  bool Move(bool areHits);
  // The oldest point of that lane that has less than this share of its way left leaves as a hit.
  bool Hit(int lane, float window);
  void ShowMiss(int lane) { createMusicalSymbol("MusicialSymbol_False", lane); }
  void ClearAll();

  void Describe(Fields& fields) override;

 private:
  struct PointInfo {
    Ref<Object> _pointObj;
    int _idx = 0;        // the lane
    float _process = 0;  // 1 at the line
  };

  void RemovePoint(std::vector<PointInfo>::iterator point, bool isHit);
  void createMusicalSymbol(const std::string& id, int lane);
  Ref<Object> Make(const std::string& id, float x, int lane) const;

  float _line_left_x = 0, _line_right_x = 0;
  std::vector<float> _line_y_list;
  float _pointSpeed = 1;                     // the share of its way that a point goes in a second
  std::vector<PointInfo> _allPointInfoList;  // the oldest first
};

}  // namespace seaside
