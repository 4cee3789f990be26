/*
 * Works out which goods a trader takes and for how much, checks whether the player can pay a price
 * made up of several items, and reads and writes such offers. A stack is tested with Matches
 * first, since PriceOf values whatever it is given without testing again. CanPay only compares a
 * price with the player's money and main bag and takes nothing, so the payment itself is up to the
 * caller.
 */
#include "economy/Offers.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/save/LoadEach.h"
#include "engine/base/Numbers.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

bool ShopAcquireItem::Matches(const BegItem& item) const {
  if (item._releventDeleveryOrder) return false;  // a customer waits for it
  return IsTag ? item.CheckHasTag(tagId) : item.itemId == itemId;
}

// A set price of 1 or more wins over the ratio. The fraction is cut only after the multiplication
// by the number: 3 units at ratio 0.5 and reference price 5 give 7.5, so 7, and not three times 2.
int ShopAcquireItem::PriceOf(const BegItem& stack) const {
  const float unit = set_price >= 1 ? static_cast<float>(set_price)
                                    : price_ratio * static_cast<float>(stack.GetReferencePrice());
  return Truncate(unit * static_cast<float>(stack.number));
}

Json ShopAcquireItem::ArchiveSave() { return ToJson(*this); }

// A key that the record lacks leaves the member as it was.
void ShopAcquireItem::ArchiveLoad(const Json& json) {
  IsTag = json.Get("is_tag", IsTag);
  itemId = json.Get("item_id", itemId.c_str());
  tagId = json.Get("tag_id", tagId.c_str());
  price_ratio = json.Get("price_ratio", price_ratio);
  set_price = json.Get("set_price", set_price);
}

void ShopAcquireItem::Describe(Fields& fields) {
  fields("is_tag", IsTag);
  fields("item_id", itemId);
  fields("tag_id", tagId);
  FIELDS(price_ratio, set_price);
}

int CommonBuyNeedItem::Held() const {
  return IsCash() ? Player()->_val_money.ThisValInt() : MainBag()->GetItemNumber(_need_item_id);
}

bool CanPay(const std::vector<CommonBuyNeedItem>& price) {
  OrderedMap<std::string, int64_t> needed;  // an item can have several lines
  for (const CommonBuyNeedItem& line : price) needed[line._need_item_id] += line._item_number;
  for (const CommonBuyNeedItem& line : price) {
    // Compares with the sum for the item and not with the single line: two lines of 3 and 4 units
    // need 7, though 4 held would satisfy each line alone. The first shortage is told and ends the
    // check.
    const int64_t missing = needed[line._need_item_id] - line.Held();
    if (missing <= 0) continue;
    if (line.IsCash()) return CommonUIUtils::Refuse("现金不足");
    return CommonUIUtils::Refuse(
        GText::GFormat("所需物品不足：还差{0} x{1}", {ItemName(line._need_item_id), missing}));
  }
  return true;
}

Json CommonBuyNeedItem::ArchiveSave() {
  return Json::MakeObject({{"item_id", _need_item_id}, {"item_number", _item_number}});
}

void CommonBuyNeedItem::ArchiveLoad(const Json& json) {
  _need_item_id = json.At("item_id").AsText();
  _item_number = json.At("item_number").AsInt();
}

CommonBuyItem::List CommonBuyItem::ReadAll(const Json& records) {
  const auto expectItem = [](const std::string& id) {
    if (!ItemConfig::GetData(id)) throw std::runtime_error("there is no item \"" + id + "\"");
  };
  List offers;
  LoadEach(records, "an offer is left out", [&](const Json& record) {
    // A new offer for each record, because ArchiveLoad appends its lines to those already there.
    const auto offer = std::make_shared<CommonBuyItem>();
    offer->ArchiveLoad(record);
    expectItem(offer->_buy_item_id);
    for (const CommonBuyNeedItem& line : offer->_allCommonBuyNeedItemList) expectItem(line._need_item_id);
    // Comes last, so that a record which throws on the way adds nothing to the list.
    offers.push_back(offer);
  });
  return offers;
}

Json CommonBuyItem::ArchiveSave() {
  Json lines = Json::MakeArray();
  for (CommonBuyNeedItem& line : _allCommonBuyNeedItemList) lines.Push(line.ArchiveSave());
  return Json::MakeObject({{"item_id", _buy_item_id}, {"need_item_list", std::move(lines)}});
}

void CommonBuyItem::ArchiveLoad(const Json& json) {
  _buy_item_id = json.At("item_id").AsText();
  for (const Json& line : json["need_item_list"].Items())
    _allCommonBuyNeedItemList.emplace_back().ArchiveLoad(line);
}

void ItemDaySupplyCell::Describe(Fields& fields) { FIELDS(item_id, number, price_ratio, add_tag_list); }

}  // namespace seaside
