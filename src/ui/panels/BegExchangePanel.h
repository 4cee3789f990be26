#pragma once
#include "ui/PhoneAppPanel.h"

#include <functional>
#include <memory>
#include <string>

namespace seaside {

class BegItem;
class TBeg;

// Moves things between the bag and a box.
class BegExchangePanel : public PhoneAppPanel {
 public:
  // Whether an item may not be moved or chosen.
  using CheckItemIsProhibitFunc = std::function<bool(const std::shared_ptr<BegItem>&)>;

  std::shared_ptr<TBeg> _setStoreBeg;
  std::string _fromBegName;
  CheckItemIsProhibitFunc checkItemProhibitFunc;
  bool _canPushToBeg = true;
};

}  // namespace seaside
