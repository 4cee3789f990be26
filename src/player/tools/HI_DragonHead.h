#pragma once
#include "player/tools/HI_LionHead.h"

namespace seaside {

// The head of the dragon in the dragon dance.
class HI_DragonHead : public HI_DanceHead {
 public:
  void OnBeginAttack();  // plays the roar
};

}  // namespace seaside
