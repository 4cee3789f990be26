#include "ui/UIPanel.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Pointer.h"
#include "player/input/InputAxisManager.h"
#include "ui/UIManager.h"

namespace seaside {

REGISTER_COMPONENT(UIPanel);

void UIPanel::Close() { UIManager::instance->HidePanel(this); }

Ref<Object> UIPanel::FirstSelected() const {
  for (const Ref<Selectable>& element : Host().AllBelow<Selectable>())
    if (element->CanBeSelected()) return dynamic_cast<Component&>(*element).Host();
  return nullptr;
}

bool UIPanel::IsCancelled() const {
  return UIManager::instance->PanelWithKeys().Get() == this &&
         InputAxisManager::instance->GetAxis("Cancel", /*onlyOneUsed=*/true);
}

void UIPanel::Describe(Fields& fields) {
  fields("_isMainScreenPanel", _isMainScreenPanel);
  fields.Call("Close", [this] { Close(); });
}

}  // namespace seaside
