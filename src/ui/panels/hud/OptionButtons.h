#pragma once
#include "core/CommonOption.h"

#include <vector>

namespace seaside {

// Assigns the options, in their order, to the GButtons below `row`, and hides the buttons that are left over.
void OfferOnButtons(Object& row, const std::vector<CommonOption>& options);
// The same for what the player's character can do. Nothing happens while the player's input is locked.
void OfferActions(Object& row, std::vector<CommonOption> actions);

}  // namespace seaside
