#pragma once
#include "engine/base/Vector.h"

#include <string>

namespace seaside {

class Fields;

// A point in a place: the place's id and the world position.
struct ScenePosPair {
  ScenePosPair() = default;
  ScenePosPair(std::string scene_id, Vec3 pos) : scene_id(std::move(scene_id)), pos(pos) {}

  std::string scene_id;
  Vec3 pos;

  bool operator==(const ScenePosPair&) const = default;
  void Describe(Fields& fields);
};

struct SceneRangePair {
  std::string _sceneRangePairId;
  ScenePosPair _scenePosPair;
  float _range = 0;
};

}  // namespace seaside
