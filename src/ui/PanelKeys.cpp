#include "ui/PanelKeys.h"

#include "engine/input/Input.h"
#include "engine/ui/Ui.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIPanel.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

// What lies to the right counts as a little nearer, as one reads.
Ref<Object> NearestThing(const Object& list, Vec2 place) {
  constexpr float kBack = 1.2f;
  Ref<Object> nearest;
  float least = 0;
  for (Object* thing : list.Children()) {
    const Ref<GButton> button = thing->IsActive() ? thing->Get<GButton>() : nullptr;
    if (!button || !button->CanBeSelected() || button->IsEmpty() || button->ComesLast()) continue;
    const Vec2 way = Vec2(thing->Position()) - place;
    const float distance = Length(way) * (way.x < 0 ? kBack : 1);
    if (nearest && distance >= least) continue;
    nearest = thing;
    least = distance;
  }
  return nearest;
}

}  // namespace

void PanelKeys::MoveTo(const Ref<Object>& thing) {
  _framed = thing;
  _list = thing->Parent();
  _at = Vec2(thing->Position());
}

void PanelKeys::Keep(const UIPanel& panel) {
  Ui& ui = Ui::instance();
  if (ui.IsTyping()) return;
  const Ref<Object> selected = ui.Selected();
  if (selected && selected->IsActive() && selected->IsBelow(panel.Host())) {
    if (ui.SelectedByKeys())
      MoveTo(selected);
    else if (selected->Get<Selectable>()->CanBeSelected())
      return;  // the pointer is over it, and may only pass
  }
  Ref<Object> framed = Place(panel);
  if (!framed) {
    *this = {};
    framed = Begin(panel);
  }
  ui.Select(framed);
}

// The keys stay on a place that was emptied, since the next press isn't meant for its neighbour, and on a
// button that is switched off for a while; but what costs something is then chosen anew.
Ref<Object> PanelKeys::Place(const UIPanel& panel) const {
  if (_framed && _framed->IsActive()) {
    const Ref<GButton> button = _framed->Get<GButton>();
    return button && !button->IsUsable() && panel.IsCostly() ? nullptr : _framed;
  }
  return _list && _list->IsActive() ? NearestThing(*_list, _at) : nullptr;
}

Ref<Object> PanelKeys::Begin(const UIPanel& panel) {
  const Input& input = Input::instance();
  const bool chooses = !panel.IsCostly() || input.IsAxisDown("Horizontal") || input.IsAxisDown("Vertical");
  const bool presses = (input.IsAxisDown("Interact") || input.IsAxisDown("Accept")) && !input.IsResting();
  if (!chooses && !presses) return nullptr;
  const Ref<Object> first = panel.FirstSelected();
  if (chooses) return first;
  const bool canChoose = first && !first->Get<Selectable>()->ComesLast();
  CommonUIUtils::AddQuickMsg(canChoose ? "先用方向键选一样" : "这里没有可选的东西", 2);
  return nullptr;
}

}  // namespace seaside
