/*
 * Draws one cell of a bag from the stack that `OwnBegItem` returns and from the cell's own flags.
 * `UpdateUI` redraws the whole cell; `SetIsSelect` stores its flag and calls it, while whoever
 * changes the stack or `_isLock` directly must call it afterwards. Each part of the picture is
 * tested before use, so a cell may lack some of them.
 */
#include "items/BegItemCell.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/BegItem.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace {

const ComponentType type = ComponentType::Of<BegItemCell>("BegItemCell");

void SetShown(const Ref<Object>& part, bool isShown) {
  if (part) part->SetActive(isShown);
}

// Empty when there is nothing to say.
std::string TagText(const BegItem& item) {
  // A tag outranks the price: a stack that has one shows it even while on sale. With neither, the
  // text is empty and `UpdateUI` hides the tag.
  if (item.optional_down_tag == "in_shopping_cart") return GText::GetLocalizeText("待购买");
  if (!item.optional_down_tag.empty()) return GText::GetLocalizeText(item.optional_down_tag);
  return item.is_in_sale ? "￥" + std::to_string(item.sale_money) : "";
}

}  // namespace

void BegItemCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  fields("img_back", img_back);
  fields("img_item", img_item);
  fields("img_dont_has_item", img_dont_has_item);
  fields("img_lock", img_lock);
  fields("img_prohibit", img_prohibit);
  fields("txt_num", txt_num);
  fields("img_num", img_num);
  fields("option_tag", option_tag);
  fields("_obj_progress", _obj_progress);
  fields("_val_progress", _val_progress);
  fields("is_show_img_back", is_show_img_back);
  fields("_col_normal", _col_normal);
  fields("_col_select", _col_select);
}

void BegItemCell::SetIsSelect(bool select) {
  _isSelect = select;
  UpdateUI();
}

void BegItemCell::UpdateUI() {
  const std::shared_ptr<BegItem> item = OwnBegItem();
  // Only a stack that uses durability can be worn out; below 1 its picture is tinted red.
  const bool isWornOut = item && item->_useDurability && item->_lastDurability < 1;
  if (img_item) {
    img_item->Host().SetActive(item != nullptr);
    const ItemConfig* row = item ? ItemConfig::GetData(item->itemId) : nullptr;
    img_item->SetSprite(row ? row->Sprite() : nullptr);
    img_item->SetTint(isWornOut ? Color{1, 0, 0, 1} : Color());
    const float size = _isSelect ? 1.1f : 1;
    img_item->Host().SetLocalScale({size, size});
  }
  SetShown(img_dont_has_item, !item);
  SetShown(img_num, item && item->number > 1);
  if (txt_num) {
    txt_num->Host().SetActive(item && item->number > 1);
    if (item) txt_num->SetText(std::to_string(item->number));
  }
  SetShown(img_lock, _isLock);
  SetShown(img_prohibit, item && item->isProhibit);
  SetShown(_obj_progress, item && item->_useDurability);
  // 30 left of 40 fills the bar to 0.75. The test keeps a `_durability` of 0 out of the division.
  if (_val_progress && item && item->_durability > 0)
    _val_progress->SetFillAmount(static_cast<float>(item->_lastDurability) / item->_durability);
  if (option_tag) {
    const std::string text = item ? TagText(*item) : "";
    option_tag->SetActive(!text.empty());
    // Inactive objects are searched too, as the line above may just have hidden the tag.
    if (const Ref<Label> label = option_tag->GetBelow<Label>(Inactive::Include)) label->SetText(text);
  }
  if (img_back && is_show_img_back) img_back->SetTint(_isSelect ? _col_select : _col_normal);
}

}  // namespace seaside
