#pragma once
#include "core/Singleton.h"

namespace seaside {

// The buttons on the screen of a phone.
class PhoneTouchManager : public SingletonManager<PhoneTouchManager> {
 public:
  bool IsInPlaceItemMode = false;  // the player furnishes, and uses nothing
  void SetShowActionBtn(bool shows) {}
};

}  // namespace seaside
