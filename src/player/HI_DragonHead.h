#pragma once
#include "player/HI_LionHead.h"

namespace seaside {

// The head of the dragon in the dragon dance.
class HI_DragonHead : public HI_DanceHead {
 public:
  void OnBeginAttack();  // it roars
};

}  // namespace seaside
