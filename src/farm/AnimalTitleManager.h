#pragma once
#include "core/Singleton.h"

namespace seaside {

// Names above tame animals.
class AnimalTitleManager : public SingletonManager<AnimalTitleManager> {};

}  // namespace seaside
