#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

// Bends the line beside it into a smooth curve, from the first of its points to the last.
class MRope : public Component {
 public:
  std::vector<Ref<Object>> _point_objs;

  void drawBezierCurve();

  void OnStart() override { drawBezierCurve(); }
  void OnLateFrame() override;
  void Describe(Fields& fields) override;

 private:
  bool _updateCurve = false;  // its points move
  float _smoothness = 3;      // points of the line for each of its own
  float _set_width = 0;       // 0 leaves the line's
};

}  // namespace seaside
