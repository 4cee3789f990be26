#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// The key on the main button of a panel: "Interact" presses the button while the panel has the key input. On
// a panel without one, it presses what the arrow keys have selected.
class ButtonKey : public Component {
 public:
  void OnEnable() override;
  void OnFrame() override;

 private:
  double _since = 0;      // when the button appeared, or a press came too soon, in real time
  bool _hasKeys = false;  // whether the panel had the key input in the last frame
};

}  // namespace seaside
