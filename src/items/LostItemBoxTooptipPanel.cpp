/*
 * Ties the panel's type to its name and adds its text label to the described fields.
 */
#include "items/LostItemBoxTooptipPanel.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<LostItemBoxTooptipPanel>("LostItemBoxTooptipPanel");
}

void LostItemBoxTooptipPanel::Init() {}
void LostItemBoxTooptipPanel::ShowPanel() {}
void LostItemBoxTooptipPanel::UpdateWarningMessage() {}

void LostItemBoxTooptipPanel::Describe(Fields& fields) {
  // Without this call the fields that UIPanel describes would be missing.
  UIPanel::Describe(fields);
  fields("txt_desc", txt_desc);
}

}  // namespace seaside
