#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

// Bends the line on the same object into a smooth curve through the given points.
class MRope : public Component {
 public:
  std::vector<Ref<Object>> _point_objs;

  void drawBezierCurve();

  void OnStart() override { drawBezierCurve(); }
  void OnLateFrame() override;
  void Describe(Fields& fields) override;

 private:
  bool _updateCurve = false;  // set if the points move
  float _smoothness = 3;      // how many points the curve gets for each given point
  float _set_width = 0;       // 0 keeps the line's own width
};

}  // namespace seaside
