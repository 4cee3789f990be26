#pragma once
#include "ui/UIPanel.h"

namespace seaside {

class HouseState;

// Tells of the home, or the land, that the player is on.
class HouseStatusPanel : public UIPanel {
 public:
  Ref<HouseState> THouseState() const { return _houseState; }
  void SetTHouseState(Ref<HouseState> house) { _houseState = house; }

 private:
  Ref<HouseState> _houseState;
};

}  // namespace seaside
