#pragma once
#include "world/SceneItem.h"

namespace seaside {

// An arrow that stuck where it hit.
class SII_Arrow : public SceneItem {};

}  // namespace seaside
