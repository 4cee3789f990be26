#pragma once
#include "ui/GButton.h"

#include <memory>
#include <string>

namespace seaside {

struct DivingItem {
  std::string itemid;
};

// An offer of the diving shop.
class DivingBuyCell : public GButton {
 public:
  std::shared_ptr<DivingItem> divingItem;
};

}  // namespace seaside
