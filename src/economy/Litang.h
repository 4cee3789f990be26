#pragma once
#include "economy/Offers.h"
#include "economy/shops/WorkPlace.h"

namespace seaside {

class TBeg;

// The town hall. It sells land, buys rubbish and exchanges coupons.
class Litang : public WorkPlace {
 public:
  struct RecycleItem {
    std::string itemid;
    int popularty = 0, money = 0;  // paid for each unit
    void Describe(Fields& fields);
  };

  CommonBuyItem::List _allCouponBuyItemList;  // empty until the server has answered

  std::shared_ptr<TBeg> DiqiBeg() const { return _beg_diqi; }  // the land deeds for sale
  // A sample of each thing that the town hall buys.
  std::shared_ptr<TBeg> TrashBeg() const { return _beg_trash; }
  const RecycleItem* GetRecyleItem(std::string_view itemId) const;

  void Init(Ref<BaseScene> scene) override;
  void ArchiveLoad(const Json& json) override;
  Json ArchiveSave() override;
  void Describe(Fields& fields) override;

 private:
  void GetCouponBuyList();

  std::shared_ptr<TBeg> _beg_diqi, _beg_trash;
  std::vector<RecycleItem> _recycleItemList;
};

}  // namespace seaside
