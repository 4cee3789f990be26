/*
 * Stocks shops and answers what they sell and for how much. Init creates the bags and then calls
 * dayUpdate, which empties and refills them from the configured rows; loading an archive
 * afterwards replaces that stock with the saved one. SaleShop adds a second bag, which MLRShop
 * fills with a random choice and Qinhang with its whole list.
 */
#include "economy/shops/Shop.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "economy/Counter.h"
#include "economy/shops/ShopManager.h"
#include "economy/stalls/StallItem.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/TBeg.h"
#include "social/roles/Worker.h"
#include "tables/ItemConfig.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(Shop);
REGISTER_COMPONENT(Resturant);
REGISTER_COMPONENT(Atlas);
REGISTER_COMPONENT(Quickmart);
REGISTER_COMPONENT(Lemit);
REGISTER_COMPONENT(MLRShop);
REGISTER_COMPONENT(Qinhang);
constexpr int kSupplySlots = 100, kSaleSlots = 40, kPromotedGoods = 6;

}  // namespace

std::vector<const char*> NamesOf(ShopType) {
  return {"CONVENIENCE_STORE", "FAST_FOOD_SHOP", "MILK_TEA_SHOP", "FRUIT_SHOP", "FRESH_MARKET", "OTHERS"};
}

void Shop::Init(Ref<BaseScene> scene) {
  WorkPlace::Init(scene);
  for (const Ref<StallItem>& stall : Host().AllBelow<StallItem>()) stall->Init();
  SetIsOpen(false);
  // The bag has to exist before dayUpdate, which empties it straight away.
  _supplyBeg = std::make_shared<TBeg>(nullptr, _work_place_id + "_supplyBeg", kSupplySlots);
  dayUpdate();
}

void Shop::dayUpdate() {
  _supplyBeg->RemoveAllItems();
  for (const ItemDaySupplyCell& row : _allDaySupplyCellList) {
    const auto goods = counter::Goods(row.item_id, row.price_ratio);
    if (!goods) continue;
    // The number is limited to one full stack: a row of 30 with a FoldNum of 20 supplies 20.
    goods->number = std::min(row.number, goods->Config().FoldNum);
    _supplyBeg->AddItem(goods);
  }
}

std::vector<Ref<SII_HoldPeople>> Shop::GetEmptySeats() const {
  // Works on a copy, so the shop's own list keeps its occupied seats. Missing seats are dropped
  // too, and callers needn't test for null.
  std::vector<Ref<SII_HoldPeople>> seats = _allSeats;
  std::erase_if(seats, [](const Ref<SII_HoldPeople>& seat) { return !seat || seat->HoldPawn(); });
  return seats;
}

int Shop::LowestPrice(std::string_view itemId, int referencePrice) const {
  return LowestIn(_allDaySupplyCellList, itemId, referencePrice);
}

void Shop::OnWorkerChangeWorkState(Ref<Worker> worker) {
  WorkPlace::OnWorkerChangeWorkState(worker);
  // Other workers may start or stop without changing the state of the shop.
  if (worker && worker == MainWorker())
    ShopManager::instance->OnShopChangeRunningState(this, worker->Running());
}

Json Shop::ArchiveSave() {
  Json json = WorkPlace::ArchiveSave();
  json["supply_beg"] = counter::SaveGoods(*_supplyBeg);
  return json;
}

void Shop::ArchiveLoad(const Json& json) {
  WorkPlace::ArchiveLoad(json);
  // An archive without this entry leaves the stock that Init has put in.
  if (json.Has("supply_beg")) _supplyBeg->FromJsonData(json["supply_beg"]);
}

void Shop::Describe(Fields& fields) {
  WorkPlace::Describe(fields);
  FIELDS(_shopType, _allSeats, _isWorkerSaleItem, _allDaySupplyCellList);
}

// Shops with a second bag

void SaleItem::Describe(Fields& fields) { FIELDS(itemId, ratio); }

void SaleShop::Init(Ref<BaseScene> scene) {
  // Must come before Shop::Init, because that ends with dayUpdate, and the shops with a second bag
  // fill it there.
  _saleBeg = std::make_shared<TBeg>(nullptr, "mlr_sale_beg", kSaleSlots);
  Shop::Init(scene);
}

int SaleShop::LowestPrice(std::string_view itemId, int referencePrice) const {
  int lowest = Shop::LowestPrice(itemId, referencePrice);
  // Each matching row can lower the result. Fractions are cut off: a ratio of 0.5 and a reference
  // price of 101 give 50.
  for (const SaleItem& row : _setSaleItemList)
    if (row.itemId == itemId)
      lowest = std::min(lowest, Truncate(row.ratio * static_cast<float>(referencePrice)));
  return lowest;
}

Json SaleShop::ArchiveSave() {
  Json json = Shop::ArchiveSave();
  json["goods"] = _saleBeg->ToJson();
  return json;
}

void SaleShop::ArchiveLoad(const Json& json) {
  Shop::ArchiveLoad(json);
  _saleBeg->FromJsonData(json["goods"]);
}

void SaleShop::Describe(Fields& fields) {
  Shop::Describe(fields);
  FIELDS(_setSaleItemList);
}

void MLRShop::dayUpdate() {
  Shop::dayUpdate();
  _saleBeg->RemoveAllItems();
  // Chosen rows are erased from this copy, so no row is drawn twice in a day and the configured
  // list stays whole. With fewer than six rows the loop ends early, and a row that yields no goods
  // still uses up its turn.
  std::vector<SaleItem> rows = _setSaleItemList;
  for (int i = 0; i < kPromotedGoods && !rows.empty(); ++i) {
    const auto row = rows.begin() + Random::Int(0, static_cast<int>(rows.size()));
    // The ratio varies by up to five percent each day: 0.8 ends between 0.76 and 0.84.
    if (const auto goods = counter::Goods(row->itemId, row->ratio * Random::Real(0.95f, 1.05f))) {
      goods->AddTag("mlr_promotion");
      _saleBeg->AddItem(goods);
    }
    rows.erase(row);
  }
}

void MLRShop::ShowSalerBuy() {
  // The goods are marked just before the panel opens, and only for a player who has the task.
  if (Player()->Host().Get<PlayerTaskManager>()->GetTaskByID("mlr_promotion"))
    for (const TBeg::Item& goods : _saleBeg->GetAllBegItems()) goods->is_in_sale = true;
  CommonUIUtils::ShowNewCommonBuyPanel(_saleBeg, "M.L.R销售货仓");
}

// Unlike MLRShop, this offers the list without a draw and at its exact ratios.
void Qinhang::dayUpdate() {
  Shop::dayUpdate();
  _saleBeg->RemoveAllItems();
  for (const SaleItem& row : _setSaleItemList) _saleBeg->AddItem(counter::Goods(row.itemId, row.ratio));
}

void Qinhang::Describe(Fields& fields) {
  SaleShop::Describe(fields);
  FIELDS(_piano);
}

}  // namespace seaside
