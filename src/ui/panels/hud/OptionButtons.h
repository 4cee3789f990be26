#pragma once
#include "core/CommonOption.h"

#include <functional>
#include <vector>

namespace seaside {

// Assigns the options, in their order, to the GButtons below `row`, and hides the buttons that are left over.
void OfferOnButtons(Object& row, const std::vector<CommonOption>& options);
// The same for what the player's character can do.
void OfferActions(Object& row, std::vector<CommonOption> actions);
// For buttons of the display, which stay in view while the player's input is locked: then nothing happens.
std::function<void()> WhenFree(std::function<void()> act);

}  // namespace seaside
