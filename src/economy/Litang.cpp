/*
 * Sets up a shop with two bags, one for its goods and one showing what it recycles, and a list of
 * items sold for coupons. The recycling table comes from the described fields and must be filled
 * before Init, which builds the second bag from it and then asks the cloud for the coupon list.
 */
#include "economy/Litang.h"

#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "platform/Platform.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(Litang);
constexpr int kBoxSlots = 10;
}  // namespace

void Litang::Init(Ref<BaseScene> scene) {
  WorkPlace::Init(scene);
  _beg_diqi = std::make_shared<TBeg>(nullptr, "litang_diqi_beg", kBoxSlots);
  _beg_diqi->AddItem(std::make_shared<BegItem>("dq_xiao_yan_dao_nan"));
  _beg_trash = std::make_shared<TBeg>(nullptr, "litang_trash_beg", kBoxSlots);
  // Rows whose item isn't in the item table are skipped.
  for (const RecycleItem& row : _recycleItemList)
    if (ItemConfig::GetData(row.itemid)) _beg_trash->AddItem(std::make_shared<BegItem>(row.itemid));
  GetCouponBuyList();
}

// The pointer leads into _recycleItemList, so don't keep it across changes to the list; null means
// the item isn't listed.
const Litang::RecycleItem* Litang::GetRecyleItem(std::string_view itemId) const {
  const auto row = std::ranges::find(_recycleItemList, itemId, &RecycleItem::itemid);
  return row == _recycleItemList.end() ? nullptr : &*row;
}

// The list is emptied first and filled from the answer, so it stays empty if the query fails. A
// bad record is logged and skipped while the others are still added.
void Litang::GetCouponBuyList() {
  _allCouponBuyItemList.clear();
  const auto fail = [] { Log::Warning("Litang Get Coupon Buy List ERROR"); };
  Platform::instance().cloudObjects->Query(
      "coupon_item_list", this, [this, fail](const Answer<std::vector<CloudObject>>& answer) {
        if (!answer.Succeeded()) return fail();
        for (const CloudObject& record : answer.value) {
          if (!record.fields.Get("is_use", false)) continue;
          const std::string id = record.fields.Get("item_id", "");
          // The default of -1 makes a record without a number invalid, while a price of 0 is
          // accepted.
          const int coupons = record.fields.Get("need_number", -1);
          if (!ItemConfig::GetData(id) || coupons < 0)
            fail();
          else
            _allCouponBuyItemList.push_back(
                std::make_shared<CommonBuyItem>(CommonBuyItem(id, {{"houhai_coupon", coupons}})));
        }
      });
}

// The recycling bag isn't saved, since Init builds it from the table.
Json Litang::ArchiveSave() {
  Json json = WorkPlace::ArchiveSave();
  json["diqi_beg"] = _beg_diqi->ToJson();
  return json;
}

void Litang::ArchiveLoad(const Json& json) {
  WorkPlace::ArchiveLoad(json);
  // A save without this entry leaves the bag as Init filled it.
  if (json.Has("diqi_beg")) _beg_diqi->FromJsonData(json["diqi_beg"]);
}

void Litang::RecycleItem::Describe(Fields& fields) { FIELDS(itemid, popularty, money); }

void Litang::Describe(Fields& fields) {
  WorkPlace::Describe(fields);
  FIELDS(_recycleItemList);
}

}  // namespace seaside
