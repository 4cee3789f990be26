#pragma once
#include "ui/UIPanel.h"

namespace seaside {

// The black screen that hides a change.
class BlackPanel : public UIPanel {
 public:
  void PlayBlack(float seconds_first, float seconds_second, float seconds_third) {}
  void PlayBlackIn(float seconds) {}
  void PlayBlackOut(float seconds) {}
};

}  // namespace seaside
