#pragma once
#include "social/Worker.h"

#include <string>

namespace seaside {

// The role of a bus driver.
class BusDriverWorker : public Worker {
 public:
  std::string _busId;
  bool _endStationIsLeft = true;  // where the day ends
};

}  // namespace seaside
