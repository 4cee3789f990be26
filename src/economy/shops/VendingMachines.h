#pragma once
#include "economy/Offers.h"
#include "economy/Seller.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class TBeg;

// A machine, shelf or counter that sells without a shopkeeper. Its goods never run out.
class SII_VendingMachine : public SceneInteractItem, public Seller {
 public:
  // What the person at the counter buys.
  std::vector<std::shared_ptr<ShopAcquireItem>> _allAcquireItemList;

  std::shared_ptr<TBeg> SupplyBeg() const { return _supplyBeg; }
  virtual void RegenerateSupplyItems();
  int LowestPrice(std::string_view itemId, int referencePrice) const override;
  std::string GetTxtName() override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  void OpenPanel();

  std::string _stallName;
  std::vector<ItemDaySupplyCell> _allItemDaySupplyList;
  std::shared_ptr<TBeg> _supplyBeg;
};

// A machine that greets its customers.
class SII_ZovizVendingMachine : public SII_VendingMachine {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// After a promoter has used it once, it sells goods for promotion, a little cheaper.
class SII_MLRVendingMachine : public SII_VendingMachine {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// Sells this week's garments.
class SII_MLRMonthVendingMachine : public SII_VendingMachine {
 public:
  void RegenerateSupplyItems() override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;

 protected:
  void InitFunc() override;
};

}  // namespace seaside
