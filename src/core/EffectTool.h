#pragma once
#include "engine/base/Vector.h"

#include <string_view>

namespace seaside {

class EffectTool {
 public:
  // A change of a property floats up from a character. The effect knows itself how long it takes.
  static void CreateWordEffect(std::string_view propertyId, int change, Vec3 position, float seconds);
};

}  // namespace seaside
