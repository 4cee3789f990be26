#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// In every scene, on its first object: makes the top manager if there is none, and tells it when the scene
// begins and ends.
class TotalManagerInvoker : public Component {
 public:
  static constexpr int kOrder = -100;  // everything else in the scene finds the top manager there
  void OnStart() override;
  void OnDestroy() override;
};

}  // namespace seaside
