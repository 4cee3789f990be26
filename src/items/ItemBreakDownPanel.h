#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

// Takes things apart.
class ItemBreakDownPanel : public PhoneAppPanel {
 public:
  int _useMoney = 0;
};

}  // namespace seaside
