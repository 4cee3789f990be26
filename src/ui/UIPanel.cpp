#include "ui/UIPanel.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Pointer.h"
#include "player/input/InputAxisManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/GButton.h"

#include <utility>

namespace seaside {

REGISTER_COMPONENT(UIPanel);

void UIPanel::Close() { UIManager::instance->HidePanel(this); }

Ref<Object> UIPanel::FirstSelected() const {
  Ref<Object> first;
  std::pair<bool, bool> least;
  for (const Ref<Selectable>& element : Host().AllBelow<Selectable>()) {
    if (!element->CanBeSelected()) continue;
    const auto* button = dynamic_cast<const GButton*>(element.Get());
    const std::pair rank(element->ComesLast(), button && button->IsEmpty());
    if (first && rank >= least) continue;
    first = dynamic_cast<Component&>(*element).Host();
    least = rank;
  }
  return first;
}

bool UIPanel::IsCancelled() const {
  return UIManager::instance->PanelWithKeys().Get() == this &&
         InputAxisManager::instance->GetAxis("Cancel", /*onlyOneUsed=*/true);
}

void UIPanel::Describe(Fields& fields) {
  FIELDS(_isMainScreenPanel);
  fields.Call("Close", [this] { Close(); });
}

}  // namespace seaside
