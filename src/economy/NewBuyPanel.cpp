/*
 * Makes the panel known under the name "NewBuyPanel" and adds its store name label to
 * PhoneAppPanel's fields.
 */
#include "economy/NewBuyPanel.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<NewBuyPanel>("NewBuyPanel");
}

void NewBuyPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  fields("txt_storeName", txt_storeName);
}

}  // namespace seaside
