#pragma once
#include "engine/base/Json.h"
#include "engine/base/Vector.h"

namespace seaside {

class Object;

// A rectangle, given by its lower left corner and its size. The right and top edges lie outside, so that
// neighbouring places share no point. In content files: [x, y, width, height].
struct WorldRect {
  float x = 0, y = 0, width = 0, height = 0;

  float xMax() const { return x + width; }
  float yMax() const { return y + height; }
  Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vec2 point) const {
    return x <= point.x && point.x < xMax() && y <= point.y && point.y < yMax();
  }
  bool Overlaps(const WorldRect& other) const {
    return x < other.xMax() && other.x < xMax() && y < other.yMax() && other.y < yMax();
  }
  WorldRect MovedBy(Vec2 way) const { return {x + way.x, y + way.y, width, height}; }
  bool operator==(const WorldRect&) const = default;
};
Json Write(const WorldRect& value);
void Read(WorldRect& to, const Json& from, Object*);

}  // namespace seaside
