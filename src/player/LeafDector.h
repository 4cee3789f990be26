#pragma once
#include "player/SceneDector.h"

namespace seaside {

// What the player can see. Townspeople have a body only in here, windows show what is behind them, and leaves
// fall.
class LeafDector : public SceneDector {
 public:
  void OnEnterObj(Ref<Object> obj) override;
  void OnExitObj(Ref<Object> obj) override;
};

}  // namespace seaside
