#include "ui/widgets/ButtonKey.h"

#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Ui.h"
#include "player/input/InputAxisManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(ButtonKey);

namespace {
constexpr double kCalm = 0.3;  // seconds; one press too many at the end of a talk buys nothing
}

void ButtonKey::OnEnable() { _since = Time::instance().RealNow(); }

void ButtonKey::OnFrame() {
  if (!Input::instance().IsAxisDown("Interact") || !UIManager::instance || Ui::instance().IsTyping() ||
      Time::instance().RealNow() - _since < kCalm)
    return;
  const Ref<UIPanel> panel = UIManager::instance->PanelWithKeys();
  const Ref<GButton> button = Host().GetAbove<GButton>();
  if (!panel || !Host().IsBelow(panel->Host()) || !button->CanBeSelected()) return;
  InputAxisManager::instance->SpendPresses();  // else the player would react to it, too
  button->OnSubmit();
}

}  // namespace seaside
