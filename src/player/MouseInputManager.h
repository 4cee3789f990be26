#pragma once
#include "core/Singleton.h"

namespace seaside {

// What the pointer does in the world.
class MouseInputManager : public SingletonManager<MouseInputManager> {};

}  // namespace seaside
