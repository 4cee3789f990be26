/*
 * Puts options on a row of buttons. OfferActions first wraps each callback with WhenFree and then
 * takes the same way.
 */
#include "ui/panels/hud/OptionButtons.h"

#include "core/GText.h"
#include "core/Game.h"
#include "engine/scene/Object.h"
#include "player/PlayerController.h"
#include "ui/widgets/GButton.h"

namespace seaside {

void OfferOnButtons(Object& row, const std::vector<CommonOption>& options) {
  // Buttons hidden by an earlier, shorter list must be found again. Options beyond the number of
  // buttons are not shown.
  const std::vector<Ref<GButton>> buttons = row.AllBelow<GButton>(Inactive::Include);
  for (size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->Host().SetActive(i < options.size());
    if (i >= options.size()) continue;
    buttons[i]->Host().GetBelow<GText>(Inactive::Include)->SetText(options[i].optionName);
    buttons[i]->onClick.Set(&row, options[i].optionCallback);
  }
}

void OfferActions(Object& row, std::vector<CommonOption> actions) {
  for (CommonOption& action : actions) action.optionCallback = WhenFree(std::move(action.optionCallback));
  OfferOnButtons(row, actions);
}

std::function<void()> WhenFree(std::function<void()> act) {
  return [act = std::move(act)] {
    // The lock is checked at the press, not when the option is offered.
    if (!Hero().LockPlayerInput()) act();
  };
}

}  // namespace seaside
