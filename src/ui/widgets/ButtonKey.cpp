#include "ui/widgets/ButtonKey.h"

#include "player/input/InputAxisManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(ButtonKey);

void ButtonKey::OnFrame() {
  const Ref<UIPanel> panel = UIManager::instance->PanelWithKeys();
  const Ref<GButton> button = Host().GetAbove<GButton>();
  if (panel && Host().IsBelow(panel->Host()) && button->CanBeSelected() &&
      InputAxisManager::instance->GetAxis("Interact", /*onlyOneUsed=*/true))
    button->OnSubmit();
}

}  // namespace seaside
