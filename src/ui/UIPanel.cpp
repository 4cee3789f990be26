/*
 * Gives panels their common ways to close, to find the first selected widget and to notice
 * "Cancel". Both the keys and "Cancel" depend on UIManager's PanelWithKeys, so a panel reacts only
 * while it is the frontmost one that takes keys.
 */
#include "ui/UIPanel.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Ui.h"
#include "player/input/InputAxisManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/ButtonKey.h"
#include "ui/widgets/GButton.h"

#include <tuple>

namespace seaside {

REGISTER_COMPONENT(UIPanel);

void UIPanel::Close() { UIManager::instance->HidePanel(this); }

Ref<Object> UIPanel::FirstSelected() const {
  const Ref<GButton> main = ButtonKey::MainButton(*this);
  Ref<Object> first;
  std::tuple<bool, bool, bool, bool> least;
  for (const Ref<Selectable>& element : Host().AllBelow<Selectable>()) {
    if (!element->CanBeSelected()) continue;
    const Ref<GButton> button = dynamic_cast<GButton*>(element.Get());
    const bool pressesMain = button && button->PressedByKeys() == main && (button != main || !IsCostly());
    // Tuples compare from the left and false is less, so undoing weighs most and pressing the main
    // button least. An ordinary button (0,0,0,1) beats an empty place that presses the main button
    // (0,0,1,0). On a tie the earlier widget stays.
    const std::tuple rank(button && button->Undoes(), element->ComesLast(), button && button->IsEmpty(),
                          !pressesMain);
    if (first && rank >= least) continue;
    first = dynamic_cast<Component&>(*element).Host();
    least = rank;
  }
  return first ? Ui::ChosenBeside(*first) : nullptr;
}

// Nothing is selected before the next frame: the press that led here isn't meant for what is new.
void UIPanel::BeginKeys() {
  _keys = {};
  if (UIManager::instance->PanelWithKeys().Get() == this) Ui::instance().Select(nullptr);
}

bool UIPanel::IsCancelled() const {
  // The panel is tested first, so one further back doesn't query the axis and can't use up the
  // press.
  return UIManager::instance->PanelWithKeys().Get() == this &&
         InputAxisManager::instance->GetAxis("Cancel", /*onlyOneUsed=*/true);
}

void UIPanel::Describe(Fields& fields) {
  FIELDS(_isMainScreenPanel);
  fields.Call("Close", [this] { Close(); });
}

}  // namespace seaside
