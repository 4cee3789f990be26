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
constexpr double kCalm = 0.5;  // seconds
}

void ButtonKey::OnEnable() { _since = Time::instance().RealNow(); }

void ButtonKey::OnFrame() {
  if (!Input::instance().IsAxisDown("Interact") || !UIManager::instance || Ui::instance().IsTyping()) return;
  // Whoever hurries through a talk and presses on buys nothing.
  if (const double now = Time::instance().RealNow(); now - _since < kCalm) return void(_since = now);
  const Ref<UIPanel> panel = UIManager::instance->PanelWithKeys();
  const Ref<GButton> main = Host().GetAbove<GButton>();
  const Ref<Object> selected = Ui::instance().Selected();
  const Ref<GButton> button = main ? main : selected ? selected->Get<GButton>() : nullptr;
  if (!panel || !Host().IsBelow(panel->Host()) || !button || !button->CanBeSelected()) return;
  InputAxisManager::instance->SpendPresses();  // else the player would react to it, too
  button->OnSubmit();
}

}  // namespace seaside
