/*
 * Shows the icon of a stack with two independent marks, one for stacks that can't be chosen and
 * one for the selection. Each setter updates just its own part.
 */
#include "ui/cells/SimpleBegItemCell.h"

#include "engine/scene/Fields.h"
#include "items/bags/BegItem.h"
#include "tables/ItemConfig.h"
#include "ui/cells/CellParts.h"

namespace seaside {

REGISTER_COMPONENT(SimpleBegItemCell);

void SimpleBegItemCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_sprite, _tag_cant, _tag_select);
}

void SimpleBegItemCell::SetTBegItem(std::shared_ptr<BegItem> item) {
  _begItem = std::move(item);
  // A missing stack and an unknown item id both end in a null sprite.
  const ItemConfig* row = _begItem ? ItemConfig::GetData(_begItem->itemId) : nullptr;
  SetSprite(img_sprite, row ? row->Sprite() : nullptr);
}

void SimpleBegItemCell::SetIsCant(bool cant) {
  _isCant = cant;
  SetShown(_tag_cant, cant);
}

void SimpleBegItemCell::SetIsSelected(bool selected) {
  _isSelected = selected;
  SetShown(_tag_select, selected);
}

}  // namespace seaside
