#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

// Takes things apart.
class ItemBreakDownPanel : public PhoneAppPanel {
 public:
  bool _useMoney = false;
};

}  // namespace seaside
