#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

// The character sheet with its tabs.
class MainPropertyPanel : public PhoneAppPanel {
 public:
  int outSetPanelIndex = 0;  // the tab that it opens with
};

}  // namespace seaside
