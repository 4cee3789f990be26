/*
 * Shows a shop offer's picture and count on a button and sets up its float window.
 */
#include "tasks/panels/DivingBuyCell.h"

#include "engine/scene/Fields.h"
#include "tables/ItemConfig.h"
#include "ui/cells/CellParts.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

REGISTER_COMPONENT(DivingBuyCell);

void DivingBuyCell::Init() { FloatWindowPanel::InitDivingBuyCellOnEnterShowWindow(this); }

void DivingBuyCell::SetDivingItem(std::shared_ptr<DivingBuyItemInfo> item) {
  _divingItem = std::move(item);
  // A null offer is stored, but the picture and number stay as they were.
  if (!_divingItem) return;
  const ItemConfig* row = ItemConfig::GetData(_divingItem->itemid);
  // Without a table row the sprite is null.
  SetSprite(img_item, row ? row->Sprite() : nullptr);
  SetText(txt_number, std::to_string(_divingItem->count));
}

void DivingBuyCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(txt_number, img_item);
}

}  // namespace seaside
