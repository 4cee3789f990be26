#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

// Makes things from others.
class MakeItemPanel : public PhoneAppPanel {
 public:
  bool _useMoney = false;
};

}  // namespace seaside
