#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class GButton;
class UIPanel;

// The key sign on the main button of a panel. "Interact" presses that button until the player moves the
// frame, and what is framed from then on; the sign is seen as long as the key is for the button.
class ButtonKey : public Component {
 public:
  // The main button of the panel, if it can be used now.
  static Ref<GButton> MainButton(const UIPanel& panel);
  // What "Interact" presses on the panel.
  static Ref<GButton> Pressed(const UIPanel& panel);

  void OnFrame() override;
};

}  // namespace seaside
