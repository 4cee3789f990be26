#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class GButton;
class UIPanel;

// The key sign on the main button of a panel. It is seen while "Interact" would press that button.
class ButtonKey : public Component {
 public:
  // The main button of the panel, if it can be used now.
  static Ref<GButton> MainButton(const UIPanel& panel);

  void OnFrame() override;
};

}  // namespace seaside
