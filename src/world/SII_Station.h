#pragma once
#include "world/SceneInteractItem.h"

namespace seaside {

// A bus stop.
class SII_Station : public SceneInteractItem {};

}  // namespace seaside
