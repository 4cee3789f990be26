#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

class SII_FishTank;

// Puts plants and stones into a tank.
class FishPlacePanel : public PhoneAppPanel {
 public:
  Ref<SII_FishTank> _fishTank;
};

}  // namespace seaside
