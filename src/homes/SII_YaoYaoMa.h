#pragma once
#include "homes/SII_HoldPeople.h"

namespace seaside {

// A rocking horse, or whatever else one rides on the spot.
class SII_YaoYaoMa : public SII_HoldPeople {};

}  // namespace seaside
