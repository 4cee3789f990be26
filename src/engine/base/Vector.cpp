/*
 * Builds, chains and inverts plane transformations. The columns (a, b) and (c, d) are the images
 * of the two unit vectors, and (e, f) is the image of the origin.
 */
#include "engine/base/Vector.h"

#include <numbers>

namespace seaside {

// Scales first, then turns, then moves: with 90 degrees and scale (2, 1), the direction (1, 0)
// becomes (0, 2).
Affine Affine::Place(Vec2 position, float degrees, Vec2 scale) {
  float sine = 0, cosine = 1;
  if (degrees != 0) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    sine = std::sin(angle);
    cosine = std::cos(angle);
  }
  return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
}

// The result applies `inner` first. Its columns are directions, which the offset must not move.
Affine Affine::operator*(const Affine& inner) const {
  const Vec2 x = ApplyDirection({inner.a, inner.b});
  const Vec2 y = ApplyDirection({inner.c, inner.d});
  const Vec2 origin = Apply({inner.e, inner.f});
  return {x.x, x.y, y.x, y.y, origin.x, origin.y};
}

Affine Affine::Inverse() const {
  const float determinant = Determinant();
  if (determinant == 0) return {0, 0, 0, 0, 0, 0};
  const float k = 1 / determinant;
  const Affine turn{d * k, -b * k, -c * k, a * k, 0, 0};
  // The inverse has to undo the offset before it turns back, so its own offset is the turned (-e,
  // -f).
  const Vec2 origin = turn.ApplyDirection({-e, -f});
  return {turn.a, turn.b, turn.c, turn.d, origin.x, origin.y};
}

}  // namespace seaside
