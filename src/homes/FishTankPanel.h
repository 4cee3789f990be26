#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

class SII_FishTank;

// Moves fish between the bag and a tank.
class FishTankPanel : public PhoneAppPanel {
 public:
  Ref<SII_FishTank> _fishTank;
};

}  // namespace seaside
