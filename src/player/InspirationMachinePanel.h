/*
 * Holds three numbers that start at 0 and a callback that is empty until somebody sets it.
 */
#pragma once
#include "ui/PhoneAppPanel.h"

#include <functional>

namespace seaside {

// Rolls for ideas.
class InspirationMachinePanel : public PhoneAppPanel {
 public:
  int _maxInspirationCount = 0, _needInspirationCount = 0, _scene = 0;
  std::function<void(int, int)> _onFinishedRollFunc;
};

}  // namespace seaside
