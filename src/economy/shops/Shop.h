#pragma once
#include "economy/Offers.h"
#include "economy/Seller.h"
#include "economy/shops/WorkPlace.h"

namespace seaside {

class SII_Gangqin;
class TBeg;

enum class ShopType { CONVENIENCE_STORE, FAST_FOOD_SHOP, MILK_TEA_SHOP, FRUIT_SHOP, FRESH_MARKET, OTHERS };
std::vector<const char*> NamesOf(ShopType);

// A work place with seats for customers, and with new goods each day.
class Shop : public WorkPlace, public Seller {
 public:
  const std::string& ShopId() const { return _work_place_id; }
  ShopType SType() const { return _shopType; }  // every type except OTHERS offers deliveries
  std::shared_ptr<TBeg> SupplyBeg() const { return _supplyBeg; }
  // The player buys by talking to the shop's worker.
  bool IsWorkerSaleItem() const { return _isWorkerSaleItem; }
  std::vector<Ref<SII_HoldPeople>> GetEmptySeats() const;

  void Init(Ref<BaseScene> scene) override;
  void ArchiveLoad(const Json& json) override;
  Json ArchiveSave() override;
  void OnWorkerChangeWorkState(Ref<Worker> worker) override;
  void dayUpdate() override;
  int LowestPrice(std::string_view itemId, int referencePrice) const override;

  void Describe(Fields& fields) override;

 private:
  ShopType _shopType = ShopType::OTHERS;
  std::vector<Ref<SII_HoldPeople>> _allSeats;
  std::shared_ptr<TBeg> _supplyBeg;
  bool _isWorkerSaleItem = false;
  std::vector<ItemDaySupplyCell> _allDaySupplyCellList;
};

class Resturant : public Shop {};
class Atlas : public Shop {};      // books
class Quickmart : public Shop {};  // the convenience store
class Lemit : public Shop {};      // the gym

// A row of a shop's second list of goods.
struct SaleItem {
  std::string itemId;
  float ratio = 0.8f;  // a share of the reference price
  void Describe(Fields& fields);
};

// A shop with a second bag.
class SaleShop : public Shop {
 public:
  std::shared_ptr<TBeg> SaleBeg() const { return _saleBeg; }
  void Init(Ref<BaseScene> scene) override;
  int LowestPrice(std::string_view itemId, int referencePrice) const override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  std::shared_ptr<TBeg> _saleBeg;
  std::vector<SaleItem> _setSaleItemList;
};

// The clothing shop. It has six different things for its promoters each day.
class MLRShop : public SaleShop {
 public:
  void ShowSalerBuy();
  void dayUpdate() override;
};

// The music shop.
class Qinhang : public SaleShop {
 public:
  Ref<SII_Gangqin> Piano() const { return _piano; }
  void dayUpdate() override;
  void Describe(Fields& fields) override;

 private:
  Ref<SII_Gangqin> _piano;
};

}  // namespace seaside
