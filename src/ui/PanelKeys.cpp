#include "ui/PanelKeys.h"

#include "engine/input/Input.h"
#include "engine/ui/Ui.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIPanel.h"
#include "ui/widgets/ButtonKey.h"
#include "ui/widgets/GButton.h"

#include <tuple>

namespace seaside {

namespace {

bool Undoes(const Ref<Object>& thing) {
  const Ref<GButton> button = thing->Get<GButton>();
  return button && button->Undoes();
}

}  // namespace

void PanelKeys::MoveTo(const Ref<Object>& thing) {
  _framed = thing;
  _list = thing->Parent();
  _at = Vec2(thing->Position());
  _undid = Undoes(thing);
}

void PanelKeys::Keep(const UIPanel& panel) {
  if (Input::instance().IsTyping()) return;
  Ui& ui = Ui::instance();
  const Ref<Object> selected = ui.Selected();
  if (selected && selected->IsActive() && selected->IsBelow(panel.Host())) {
    if (ui.SelectedByKeys())
      MoveTo(selected);
    else if (selected->Get<Selectable>()->CanBeSelected())
      return;  // the pointer is over it, and may only pass
  }
  Ref<Object> framed = Place(panel);
  bool goesOn = false;
  if (!framed) {
    *this = {};
    framed = Begin(panel);
    goesOn = framed && panel.IsCostly() && framed->Get<Selectable>()->IsChosen();
  }
  ui.Select(framed);
  if (goesOn) ui.Move();  // it already looked chosen, since the pointer was in use
}

// The keys stay on a place that was emptied, since the next press isn't meant for its neighbour, and on a
// button that is switched off for a while; but what costs something is then chosen anew.
Ref<Object> PanelKeys::Place(const UIPanel& panel) const {
  if (!_framed || !_framed->IsActive() || (Undoes(_framed) && !_undid)) return Next(panel);
  const Ref<GButton> button = _framed->Get<GButton>();
  return button && !button->IsUsable() && panel.IsCostly() ? nullptr : _framed;
}

// The nearest thing beside it, else the nearest of its name in another row. What lies to the right counts as
// a little nearer, as one reads.
Ref<Object> PanelKeys::Next(const UIPanel& panel) const {
  constexpr float kBack = 1.2f;
  if (!_list || !_list->Parent()->IsActive()) return nullptr;  // another page is shown
  Ref<GButton> next;
  std::tuple<bool, bool, float> least;
  for (const Ref<GButton>& button : panel.Host().AllBelow<GButton>()) {
    const Object& thing = button->Host();
    const bool isBeside = thing.Parent() == _list, isAlike = _framed && thing.Name() == _framed->Name();
    if (!button->CanBeSelected() || button->IsEmpty() || button->ComesLast() || !(isBeside || isAlike))
      continue;
    const Vec2 way = Vec2(thing.Position()) - _at;
    const std::tuple distance(button->Undoes(), !isBeside, Length(way) * (way.x < 0 ? kBack : 1));
    if (next && distance >= least) continue;
    next = button;
    least = distance;
  }
  if (next && !next->Undoes() && next->Host().Parent() == _list) return next->Host();
  Input::instance().Rest();  // a double press isn't meant for what lies elsewhere
  if (!next) return nullptr;
  if (next->Undoes()) next = ButtonKey::MainButton(panel);
  return next ? Ref<Object>(next->Host()) : panel.Host().FindBelow("btn_exit");
}

Ref<Object> PanelKeys::Begin(const UIPanel& panel) {
  const Input& input = Input::instance();
  const bool chooses = !panel.IsCostly() || Ui::instance().Direction() != Vec2();
  const bool isTaken = input.IsAxisDown("Interact") || input.IsAxisDown("Accept") || input.IsPadDown(0);
  const bool presses = isTaken && !input.IsResting();
  if (!chooses && !presses) return nullptr;
  const Ref<Object> first = panel.FirstSelected();
  if (chooses) return first;
  const bool canChoose = first && !first->Get<Selectable>()->ComesLast();
  CommonUIUtils::AddQuickMsg(canChoose ? "先用方向键选一样" : "这里没有可选的东西", 2);
  return nullptr;
}

}  // namespace seaside
