/*
 * Registers the panel's type and ties its widgets to named fields.
 */
#include "economy/CommonItemBuyPanel.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "ui/GButton.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<CommonItemBuyPanel>("CommonItemBuyPanel");
}

void CommonItemBuyPanel::Describe(Fields& fields) {
  // The base class describes its own fields first; without this call they would be missing here.
  PhoneAppPanel::Describe(fields);
  fields("txt_storeName", txt_storeName);
  fields("_btn_getmore", _btn_getmore);
  fields("_txt_getmore", _txt_getmore);
}

}  // namespace seaside
