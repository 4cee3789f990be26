#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Picture.h"

#include <vector>

namespace seaside {

// Draws a line through some points: a fishing line, a rope, a track.
class LineRenderer : public Drawable {
 public:
  const std::vector<Vec2>& Points() const { return _points; }
  void SetPoints(std::vector<Vec2> points) { _points = std::move(points); }
  void SetWidth(float start, float end) { _startWidth = start, _endWidth = end; }
  void SetColors(Color start, Color end) { _startColor = start, _endColor = end; }

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;

 private:
  std::vector<Vec2> _points;
  bool _isInWorld = false;  // the points don't move with the object
  float _startWidth = 0.05f, _endWidth = 0.05f;
  Color _startColor, _endColor;
  const Picture* _picture = nullptr;  // stretched along the whole line; null for a plain colour
  bool _isUnlit = false;
};

}  // namespace seaside
