#pragma once
#include "engine/base/Vector.h"

#include <string_view>

namespace seaside {

class EffectTool {
 public:
  // Lets the change of a property float up from `position`. `seconds` is ignored: the effect has its own
  // duration.
  static void CreateWordEffect(std::string_view propertyId, int change, Vec3 position, float seconds);
};

}  // namespace seaside
