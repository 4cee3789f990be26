#pragma once
#include "player/SceneDector.h"

namespace seaside {

// The area that the player can see. Only inside it do townspeople have a body, windows show the place behind
// them, and leaves fall.
class LeafDector : public SceneDector {
 public:
  void OnEnterObj(Ref<Object> obj) override;
  void OnExitObj(Ref<Object> obj) override;
};

}  // namespace seaside
