/*
 * Holds the steps that sellers share: check the player's money, take it, make priced goods and
 * write a seller's bag to JSON. Paying and checking are separate, so a caller has to ask CanAfford
 * before Pay.
 */
#include "economy/Counter.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace counter {

bool CanAfford(int price) { return Player()->_val_money.ThisValInt() >= price; }
// Doesn't look at the balance itself. The price is given as a positive number and negated here.
void Pay(int price) { Player()->ChangeMoney(-static_cast<float>(price), /*has_tax=*/true); }

std::shared_ptr<BegItem> Goods(const std::string& itemId, float priceRatio, int number) {
  const ItemConfig* row = ItemConfig::GetData(itemId);
  if (!row) {
    Log::Warning("there is no item \"" + itemId + "\" to sell");
    return nullptr;
  }
  const auto goods = std::make_shared<BegItem>(itemId);
  goods->number = number;
  goods->is_in_sale = true;
  // The fraction is dropped: a ratio of 0.75 and a reference price of 30 give 22.5, so the item
  // costs 22.
  goods->sale_money = Truncate(priceRatio * static_cast<float>(row->Reference_Price));
  return goods;
}

Json SaveGoods(const TBeg& bag) {
  Json items = Json::MakeArray();
  for (const TBeg::Place& place : bag.GetAllBIBItems()) {
    const BegItem& item = *place->item;
    // Places keep their own index in the save, so skipping an item here doesn't move the ones
    // after it.
    if (!item._isArchive) continue;
    items.Push(Json::MakeObject({{"index", place->index},
                                 {"item", Json::MakeObject({{"item_id", item.itemId},
                                                            {"is_in_sale", item.is_in_sale},
                                                            {"sale_money", item.sale_money},
                                                            {"is_male", item._isMale},
                                                            {"number", item.number}})}}));
  }
  return Json::MakeObject(
      {{"capacity", bag.Capacity()}, {"lock_number", bag.LockNumber()}, {"all_items", std::move(items)}});
}

}  // namespace counter

}  // namespace seaside
