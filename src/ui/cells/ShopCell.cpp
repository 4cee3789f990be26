/*
 * Draws shop offers from three sources through one base. Each derived setter keeps its source,
 * looks up the item's row and hands it to Show with a price from the item table, the stack or the
 * merchant's data. Selection is separate state that changes the frame and the alpha but not the
 * offer.
 */
#include "ui/cells/ShopCell.h"

#include "core/GText.h"
#include "economy/stalls/TravelSalerItemData.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "items/bags/BegItem.h"
#include "tables/ItemConfig.h"
#include "ui/cells/CellParts.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(MLRChoiceBuyCell);
REGISTER_COMPONENT(NewBuyCell);
REGISTER_COMPONENT(TravelSalerCell);
constexpr float kUnselectedAlpha = 0.5f;
}  // namespace

void ShopCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(txt_name, txt_coin, img_item, _obj_beselect);
  fields.Read("IsSelected", [this] { return _isSelected; });
}

void ShopCell::SetIsSelected(bool selected) {
  _isSelected = selected;
  SetShown(_obj_beselect, selected);
  if (const Ref<AlphaGroup> group = Host().Get<AlphaGroup>())
    group->SetAlpha(selected ? 1 : kUnselectedAlpha);
}

void ShopCell::Show(const ItemConfig* item, int price) {
  // Without a row the name is emptied and the sprite is null, but the price is still written.
  SetText(txt_name, item ? GText::GetLocalizeText(item->textName) : "");
  SetSprite(img_item, item ? item->Sprite() : nullptr);
  SetText(txt_coin, std::to_string(price));
}

void MLRChoiceBuyCell::SetItemID(std::string id) {
  _setItemID = std::move(id);
  // An unknown id is stored, yet the cell goes on showing the former offer.
  if (const ItemConfig* row = ItemConfig::GetData(_setItemID)) Show(row, row->Reference_Price);
}

void NewBuyCell::SetBegItem(std::shared_ptr<BegItem> item) {
  _begItem = std::move(item);
  // Here an unknown item still reaches Show and appears as a bare price.
  if (_begItem) Show(ItemConfig::GetData(_begItem->itemId), _begItem->sale_money);
}

void TravelSalerCell::SetTravelSaleData(std::shared_ptr<TravelSalerItemData> data) {
  _itemData = std::move(data);
  if (_itemData) Show(ItemConfig::GetData(_itemData->_itemId), _itemData->_needCoin);
}

}  // namespace seaside
