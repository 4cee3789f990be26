#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// In every scene: makes the top manager if there is none, and tells it about the scene.
class TotalManagerInvoker : public Component {
 public:
  void OnStart() override;
};

}  // namespace seaside
