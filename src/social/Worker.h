#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// What a townsperson does for a living.
class Worker : public Component {
 public:
  virtual void OnResetPos() {}  // it was put back where it starts
};

}  // namespace seaside
