#pragma once
#include "ui/CommonInteractUIPanel.h"

#include <functional>
#include <string>

namespace seaside {

// Asks for a price.
class PriceSetPanel : public CommonInteractUIPanel {
 public:
  std::string set_txt;
  std::function<void(int)> onFinishSetPrice;
  int normal_price = 0;
};

}  // namespace seaside
