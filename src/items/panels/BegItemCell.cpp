/*
 * Draws one stack, taken from a slot of a bag or given directly. Changing the slot or the
 * selection ends in `UpdateUI`, which asks `OwnBegItem` for the stack again and switches the parts
 * of the cell on or off. The cell stores the slot and not what is in it, so a change in the bag
 * shows at the next `UpdateUI`. The frame of a chosen cell is separate and needs no update.
 */
#include "items/panels/BegItemCell.h"

#include "core/GText.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/TotalGameManager.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Rect.h"
#include "items/bags/TBeg.h"
#include "items/panels/ItemSlot.h"
#include "tables/ItemConfig.h"
#include "ui/cells/CellParts.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(BegItemCell);
REGISTER_COMPONENT(ItemSlot);

constexpr float kSelectedScale = 1.1f;
constexpr Color kWornOut{1, 0, 0, 1};

// The small text on the cell, or an empty one.
std::string TagText(const BegItem& item) {
  // The first match wins, so the order of these lines is the priority: a spoiled stack that is for
  // sale shows its price, and stars appear only if nothing else applies.
  if (item.optional_down_tag == "in_shopping_cart") return GText::GetLocalizeText("待购买");
  if (item._isInReading) return GText::GetLocalizeText("阅读中");
  if (!item.optional_down_tag.empty()) return GText::GetLocalizeText(item.optional_down_tag);
  if (item.is_in_sale) return "￥" + std::to_string(item.sale_money);
  if (item.CheckHasTag("bian_zhi")) return GText::GetLocalizeText("变质");
  if (item._animal_is_dead) return GText::GetLocalizeText("已死亡");
  std::string stars;  // stacks with unlike stars don't join
  // Level 1 shows no star, level 2 shows two, and level 5 is cut to three.
  for (int i = 0; item._starLevel > 1 && i < std::min(item._starLevel, 3); ++i) stars += "★";
  return stars;
}

}  // namespace

void BegItemCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_back, img_item, img_dont_has_item, img_lock, img_prohibit, txt_num, img_num, option_tag,
         _obj_progress, _val_progress, is_show_img_back, img_chosen, size_normal, size_hasItem);
  fields.Read("itemId", [this] { return OwnBegItem() ? OwnBegItem()->itemId : ""; });
  fields.Read("number", [this] { return OwnBegItem() ? OwnBegItem()->number : 0; });
}

void BegItemCell::SetIsSelect(bool select) {
  _isSelect = select;
  UpdateUI();
}

void BegItemCell::SetIsChosen(bool chosen) { SetShown(img_chosen, chosen); }
bool BegItemCell::IsChosen() const { return img_chosen && img_chosen->IsActive(); }

void BegItemCell::SetBIPair(std::optional<BegIndexPair> pair) {
  _begIndexPair = std::move(pair);
  UpdateUI();
}

std::shared_ptr<BegItem> BegItemCell::OwnBegItem() const {
  // The flag decides alone: with no direct stack the cell is empty, even if it also has a slot.
  if (_useDirectBegItem) return _directBegItem;
  return _begIndexPair && _begIndexPair->_beg ? _begIndexPair->_beg->GetItem(_begIndexPair->_index) : nullptr;
}

bool BegItemCell::IsEmpty() const {
  const std::shared_ptr<BegItem> item = OwnBegItem();
  // A prohibited stack counts as empty, so keys skip it where `_isUsableWhenEmpty` is false.
  return !item || item->isProhibit;
}

void BegItemCell::UpdateUI() {
  const std::shared_ptr<BegItem> item = OwnBegItem();
  if (img_item) ShowIcon(item.get());
  if (img_back) ShowBack(item != nullptr);
  SetShown(img_dont_has_item, !item);
  SetShown(img_num, item && item->number > 1);
  if (txt_num) txt_num->Host().SetActive(item && item->number > 1);
  if (item) SetText(txt_num, std::to_string(item->number));
  SetShown(img_lock, _isLock);
  SetShown(img_prohibit, item && item->isProhibit);
  SetShown(_obj_progress, item && item->_useDurability);
  // A `_lastDurability` of 30 with a `_durability` of 120 fills 0.25 of the bar. The check for
  // more than 0 prevents a division by zero; the bar then keeps its earlier fill.
  if (_val_progress && item && item->_durability > 0)
    _val_progress->SetFillAmount(Clamp01(static_cast<float>(item->_lastDurability) / item->_durability));
  if (option_tag) {
    const std::string text = item ? TagText(*item) : "";
    option_tag->SetActive(!text.empty());
    if (!text.empty()) SetText(option_tag->GetBelow<Label>(Inactive::Include), text);
  }
}

void BegItemCell::ShowIcon(const BegItem* item) {
  img_item->Host().SetActive(item != nullptr);
  if (!item) return;
  // The sprite is set only when the kind changes or the image has none, because this runs at each
  // update. The exchange comes first in the condition, so `_shownKind` is current in either case.
  if (std::exchange(_shownKind, &item->Config()) != &item->Config() || !img_item->Sprite())
    img_item->SetSprite(_shownKind->Sprite());
  // Set each time, since two stacks of one kind can differ in wear.
  img_item->SetTint(item->IsWornOut() ? kWornOut : Color());
  // A stack shown directly, without a slot, isn't enlarged when selected.
  const float scale = _isSelect && _begIndexPair ? kSelectedScale : 1;
  if (img_item->Host().LocalScale().x != scale) img_item->Host().SetLocalScale({scale, scale});
}

void BegItemCell::ShowBack(bool hasItem) {
  const bool isSelected = _isSelect && _begIndexPair;
  const bool isInUse = _begIndexPair && _begIndexPair->_beg &&
                       _begIndexPair->_beg->ThisUseItemIndex() == _begIndexPair->_index;
  // The large size needs the glow, a stack and a slot that is selected or in use. It is set before
  // the return below, so a cell without a glow still gets its normal size.
  const Vec2 size = is_show_img_back && hasItem && (isSelected || isInUse) ? size_hasItem : size_normal;
  if (Rect& rect = *Rect::Of(img_back->Host()); rect.Size() != size) rect.SetSize(size);
  if (!is_show_img_back || !TotalGameManager::instance) return;
  const GameDataAssetConfigFile& config = TotalGameManager::instance->GamedataAssetConfigFile();
  // A slot in use keeps its colour while the pointer is on it.
  img_back->SetTint(isInUse      ? config.col_begcell_use
                    : isSelected ? config.col_begcell_select_unUse
                                 : config.col_begcell_unUse);
}

}  // namespace seaside
