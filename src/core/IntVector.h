/*
 * Whole-number vectors that start at zero and are equal when all parts are.
 */
#pragma once

namespace seaside {

struct Vec2Int {
  int x = 0, y = 0;
  bool operator==(const Vec2Int&) const = default;
};

struct Vec3Int {
  int x = 0, y = 0, z = 0;
  bool operator==(const Vec3Int&) const = default;
};

}  // namespace seaside
