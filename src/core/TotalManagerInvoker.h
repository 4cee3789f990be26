#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Sits on the first object of every scene. It creates the TotalGameManager if there is none, and calls it
// when the scene begins and ends.
class TotalManagerInvoker : public Component {
 public:
  // Before everything else in the scene, so that all can use TotalGameManager.
  static constexpr int kOrder = -100;
  void OnStart() override;
  void OnDestroy() override;
};

}  // namespace seaside
