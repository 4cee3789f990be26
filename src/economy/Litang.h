#pragma once
#include "economy/Offers.h"
#include "economy/shops/WorkPlace.h"

namespace seaside {

class TBeg;

// The town hall: it sells land, takes back rubbish and exchanges coupons.
class Litang : public WorkPlace {
 public:
  struct RecycleItem {
    std::string itemid;
    int popularty = 0, money = 0;  // paid for a unit
    void Describe(Fields& fields);
  };

  CommonBuyItem::List _allCouponBuyItemList;  // empty until the server has answered

  std::shared_ptr<TBeg> DiqiBeg() const { return _beg_diqi; }    // deeds for sale
  std::shared_ptr<TBeg> TrashBeg() const { return _beg_trash; }  // one of each thing that it takes back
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
