#pragma once
#include "core/save/ArchiveInterface.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class BegItem;
class Fields;

// Something that a trader buys, and the price.
class ShopAcquireItem : public ArchiveInterface {
 public:
  bool IsTag = false;  // true: all items with `tagId`; false: the item `itemId`
  std::string itemId, tagId;
  float price_ratio = 1;  // a share of the reference price
  int set_price = -1;     // if above 0, the price of a unit

  bool Matches(const BegItem& item) const;
  int PriceOf(const BegItem& stack) const;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields);
};

// A part of a price: a number of an item. "xian_jin" is money.
class CommonBuyNeedItem : public ArchiveInterface {
 public:
  CommonBuyNeedItem() = default;
  CommonBuyNeedItem(std::string itemId, int number)
      : _need_item_id(std::move(itemId)), _item_number(number) {}

  std::string _need_item_id;
  int _item_number = 0;

  bool IsCash() const { return _need_item_id == "xian_jin"; }
  int Held() const;  // how much of it the player has
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

// If not, the player is told what is missing.
bool CanPay(const std::vector<CommonBuyNeedItem>& price);

// An item that can be bought with other items.
class CommonBuyItem : public ArchiveInterface {
 public:
  using List = std::vector<std::shared_ptr<CommonBuyItem>>;

  CommonBuyItem() = default;
  CommonBuyItem(std::string itemId, std::vector<CommonBuyNeedItem> price)
      : _buy_item_id(std::move(itemId)), _allCommonBuyNeedItemList(std::move(price)) {}
  // Reads an array of records. Broken records and unknown items are skipped with a warning.
  static List ReadAll(const Json& records);

  std::string _buy_item_id;
  std::vector<CommonBuyNeedItem> _allCommonBuyNeedItemList;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;  // adds the saved lines to the present ones
};

// The goods that a shop or machine gets each day.
struct ItemDaySupplyCell {
  std::string item_id;
  int number = 1;
  float price_ratio = 1;
  std::vector<std::string> add_tag_list;  // only for machines
  void Describe(Fields& fields);
};

}  // namespace seaside
