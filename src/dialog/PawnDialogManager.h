#pragma once
#include "engine/base/Ref.h"

namespace seaside {

class PlayerState;

// Who talks with whom.
class PawnDialogManager {
 public:
  void OnGameStart() {}
  void OnMainPlayerInvokeDialog(Ref<PlayerState>) {}  // the player talks with that one
};

}  // namespace seaside
