#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

class PlayerState;

// Dresses the partner.
class LoverChangeClothPanel : public PhoneAppPanel {
 public:
  Ref<PlayerState> _setPlayer;
};

}  // namespace seaside
