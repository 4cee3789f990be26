/*
 * Sets up the panel's component type and describes its text and card cells after the fields of
 * PhoneAppPanel.
 */
#include "minigames/CardComprehendPanel.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "minigames/CardCell.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<CardComprehendPanel>("CardComprehendPanel");
}

void CardComprehendPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  fields("txt_desc", txt_desc);
  fields("_cardCellList", _cardCellList);
}

}  // namespace seaside
