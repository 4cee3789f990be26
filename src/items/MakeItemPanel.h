#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

// Makes things from others.
class MakeItemPanel : public PhoneAppPanel {
 public:
  int _useMoney = 0;
};

}  // namespace seaside
