/*
 * Finds the main button of a panel by the key sign placed on it, and shows the sign only while a
 * key press would reach that button. GButton::PressedByKeys calls MainButton as well, so the sign
 * and the press agree.
 */
#include "ui/widgets/ButtonKey.h"

#include "engine/ui/Groups.h"
#include "engine/ui/Ui.h"
#include "ui/UIPanel.h"
#include "ui/widgets/GButton.h"
#include "ui/widgets/KeyCap.h"

namespace seaside {

REGISTER_COMPONENT(ButtonKey);

// The first sign whose button can be selected wins; the result is null if there is none.
Ref<GButton> ButtonKey::MainButton(const UIPanel& panel) {
  for (const Ref<ButtonKey>& key : panel.Host().AllBelow<ButtonKey>())
    if (const Ref<GButton> button = key->Host().GetAbove<GButton>(); button && button->CanBeSelected())
      return button;
  return nullptr;
}

void ButtonKey::OnFrame() {
  const Ref<Object> framed = Ui::instance().Selected();
  const Ref<GButton> button = framed && framed->IsActive() ? framed->Get<GButton>() : nullptr;
  const bool isShown = KeyCap::AreShown() && button && button->PressedByKeys() == Host().GetAbove<GButton>();
  Host().Get<AlphaGroup>()->SetAlpha(isShown ? 1 : 0);
}

}  // namespace seaside
