/*
 * Shows an item's description with one button for each option. The item and the options must be
 * set before ShowPanel, which passes the item on and names the buttons. A click closes the panel
 * and then runs the chosen option.
 */
#include "ui/tooltips/ItemFloatWindowWithButtonPanel.h"

#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "ui/tooltips/ItemFloatWindow.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(ItemFloatWindowWithButtonPanel);

void ItemFloatWindowWithButtonPanel::Init() {
  UIPanel::Init();
  for (size_t i = 0; i < _btn_list.size(); ++i)
    _btn_list[i]->onClick.Add(this, [this, i] {
      // The option is looked up at the click, so listeners added once in Init serve later lists
      // too. The copy keeps the call valid if closing changes the list.
      const CommonVoidCallBack call = _setCommonVoidCallbackList.at(i).optionCallback;
      PlaySound("click");
      Close();  // first, so that the keys go to what the call opens
      if (call) call();
    });
  btn_back->onClick.Add(this, [this] { Close(); });
}

void ItemFloatWindowWithButtonPanel::ShowPanel() {
  UIPanel::ShowPanel();
  _itemFloatWindow->SetBItem(_setBegItem);
  // With two options and four buttons, the last two buttons are hidden. Options beyond the number
  // of buttons aren't shown.
  for (size_t i = 0; i < _btn_list.size(); ++i) {
    const bool hasOption = i < _setCommonVoidCallbackList.size();
    _btn_list[i]->Host().SetActive(hasOption);
    if (hasOption) _btn_list[i]->SetTxt(_setCommonVoidCallbackList[i].optionName);
  }
}

void ItemFloatWindowWithButtonPanel::OnFrame() {
  if (IsCancelled()) Close();
}

void ItemFloatWindowWithButtonPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(btn_back, _itemFloatWindow, _btn_list);
}

}  // namespace seaside
