/*
 * Fills one line with an item's picture, name and count, such as "x3" for 3.
 */
#include "ui/notices/ItemPopCell.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tables/ItemConfig.h"

namespace seaside {

REGISTER_COMPONENT(ItemPopCell);

void ItemPopCell::SetPopInfo(std::shared_ptr<ItemPopInfo> info) {
  _popInfo = std::move(info);
  // Null drops the info but leaves the old picture and texts.
  if (!_popInfo) return;
  // The id must be in the table; ItemPopPanel checks that first.
  const ItemConfig& item = *ItemConfig::GetData(_popInfo->itemId);
  img_item->SetSprite(item.Sprite());
  txt_name->SetText(item.textName);
  txt_number->SetText(Format("x{0}", {_popInfo->number}));
}

void ItemPopCell::Describe(Fields& fields) { FIELDS(img_item, txt_name, txt_number); }

}  // namespace seaside
