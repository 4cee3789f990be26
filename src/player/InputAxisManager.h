#pragma once
#include "core/Singleton.h"

namespace seaside {

// The virtual axes that play reads.
class InputAxisManager : public SingletonManager<InputAxisManager> {};

}  // namespace seaside
