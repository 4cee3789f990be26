#pragma once
#include "core/save/ArchiveInterface.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class BegItem;
class Fields;

// Something that a trader buys, and what it pays for it.
class ShopAcquireItem : public ArchiveInterface {
 public:
  bool IsTag = false;  // all that carries `tagId`, else the item `itemId`
  std::string itemId, tagId;
  float price_ratio = 1;  // of the reference price
  int set_price = -1;     // from 1 on, this for a unit instead

  bool Matches(const BegItem& item) const;
  int PriceOf(const BegItem& stack) const;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields);
};

// One line of a price: so many of an item. "xian_jin" is cash.
class CommonBuyNeedItem : public ArchiveInterface {
 public:
  CommonBuyNeedItem() = default;
  CommonBuyNeedItem(std::string itemId, int number)
      : _need_item_id(std::move(itemId)), _item_number(number) {}

  std::string _need_item_id;
  int _item_number = 0;

  bool IsCash() const { return _need_item_id == "xian_jin"; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

// An item that is to be had in exchange for others.
class CommonBuyItem : public ArchiveInterface {
 public:
  using List = std::vector<std::shared_ptr<CommonBuyItem>>;

  CommonBuyItem() = default;
  CommonBuyItem(std::string itemId, std::vector<CommonBuyNeedItem> price)
      : _buy_item_id(std::move(itemId)), _allCommonBuyNeedItemList(std::move(price)) {}
  // From an array of records. One that is broken, or names an unknown item, is left out with a warning.
  static List ReadAll(const Json& records);

  std::string _buy_item_id;
  std::vector<CommonBuyNeedItem> _allCommonBuyNeedItemList;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;  // the lines come behind those that it has
};

// What a shop or machine is stocked with each day.
struct ItemDaySupplyCell {
  std::string item_id;
  int number = 1;
  float price_ratio = 1;
  std::vector<std::string> add_tag_list;  // machines only
  void Describe(Fields& fields);
};

}  // namespace seaside
