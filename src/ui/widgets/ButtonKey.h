#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// The key on the main button of a panel: "Interact" presses the button while the panel has the key input.
class ButtonKey : public Component {
 public:
  void OnFrame() override;
};

}  // namespace seaside
