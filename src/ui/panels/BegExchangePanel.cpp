#include "ui/panels/BegExchangePanel.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<BegExchangePanel>("BegExchangePanel");
}

}  // namespace seaside
