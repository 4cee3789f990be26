#pragma once
#include "ui/PhoneAppPanel.h"
#include "ui/panels/BegExchangePanel.h"

namespace seaside {

// Moves clothes between the bag and a wardrobe.
class WardrobePanel : public PhoneAppPanel {
 public:
  std::shared_ptr<TBeg> _setWardrobeBeg;
  BegExchangePanel::CheckItemIsProhibitFunc checkItemProhibitFunc;
};

}  // namespace seaside
