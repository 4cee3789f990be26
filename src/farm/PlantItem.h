#pragma once
#include "core/GSceneBehaviour.h"

namespace seaside {

// Whatever grows.
class PlantItem : public GSceneBehaviour {
 public:
  bool _isOwningByPlayer = false;
};

}  // namespace seaside
