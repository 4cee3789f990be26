#include "ui/widgets/ButtonKey.h"

#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Ui.h"
#include "player/input/InputAxisManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/GButton.h"

#include <utility>

namespace seaside {

REGISTER_COMPONENT(ButtonKey);

namespace {
constexpr double kCalm = 0.5;  // seconds
}

void ButtonKey::OnEnable() {
  _since = Time::instance().RealNow();
  _hasKeys = false;
}

void ButtonKey::OnFrame() {
  const Ref<UIPanel> panel = UIManager::instance ? UIManager::instance->PanelWithKeys() : nullptr;
  const bool hadKeys = std::exchange(_hasKeys, panel && Host().IsBelow(panel->Host()));
  if (!Input::instance().IsAxisDown("Interact") || Ui::instance().IsTyping()) return;
  // Whoever hurries through a talk and presses on buys nothing.
  if (const double now = Time::instance().RealNow(); now - _since < kCalm) return void(_since = now);
  // The press that closed a panel in front of this one has no second effect.
  if (!_hasKeys || !hadKeys) return;
  const Ref<GButton> main = Host().GetAbove<GButton>();
  if (!main && panel->Host().AllBelow<ButtonKey>().size() > 1) return;  // the panel has a main button
  const Ref<Object> selected = Ui::instance().Selected();
  const Ref<GButton> button = main ? main : selected ? selected->Get<GButton>() : nullptr;
  if (!button || !button->CanBeSelected()) return;
  InputAxisManager::instance->SpendPresses();  // else the player would react to it, too
  button->OnSubmit();
}

}  // namespace seaside
