/*
 * Gathers the selectable buttons when the panel opens, gives them a shared cancel action and
 * settles which is selected first. Cancel reaches the panel in two ways: through the selected
 * button's `onCancel`, or through OnFrame.
 */
#include "ui/CommonInteractUIPanel.h"

#include "core/CommonOption.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "player/input/InputAxisManager.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(CommonInteractUIPanel);

void CommonInteractUIPanel::ShowPanel() {
  UIPanel::ShowPanel();
  ReInitButtonsAndSetSelectGroup();
}

void CommonInteractUIPanel::ReInitButtonsAndSetSelectGroup() {
  if (_needGetBtns) {
    _allBtns = Host().AllBelow<GButton>();
    std::erase_if(_allBtns, [](const Ref<GButton>& button) { return !button->CanBeSelected(); });
  }
  // A first button that is already set stays, even if the list was gathered anew.
  if (!_setFirstBtn && !_allBtns.empty()) _setFirstBtn = _allBtns.front();
  // A button with its own `onCancel` keeps it, and those prepared at an earlier opening aren't
  // given a second one.
  for (const Ref<GButton>& button : _allBtns)
    if (!button->onCancel)
      button->onCancel = [this] {
        InputAxisManager::instance->GetAxis("Cancel",
                                            // Marks the press as used, so that nothing below reacts to it.
                                            /*onlyOneUsed=*/true);
        Close();
      };
  if (_useAudio) PlaySound("app_open");
}

void CommonInteractUIPanel::HidePanel() {
  UIPanel::HidePanel();
  if (_useAudio) PlaySound("app_close");
}

// For when none of its buttons is selected. Those have `onCancel`.
void CommonInteractUIPanel::OnFrame() {
  if (IsCancelled()) Close();
}

Ref<Object> CommonInteractUIPanel::FirstSelected() const {
  // If the first button is missing or inactive, the base class chooses.
  return _setFirstBtn && _setFirstBtn->IsActive() ? Ref<Object>(_setFirstBtn->Host())
                                                  : UIPanel::FirstSelected();
}

void CommonInteractUIPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_setFirstBtn, _useAudio, _needGetBtns);
}

}  // namespace seaside
