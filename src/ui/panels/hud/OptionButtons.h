#pragma once
#include "core/CommonOption.h"

#include <vector>

namespace seaside {

// Lets the GButtons below `row` offer these options, in their order, and hides those that are left over.
void OfferOnButtons(Object& row, const std::vector<CommonOption>& options);

}  // namespace seaside
