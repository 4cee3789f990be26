#pragma once
#include "economy/Offers.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class TBeg;

// A machine, shelf or counter that sells without a shopkeeper. It never runs out.
class SII_VendingMachine : public SceneInteractItem {
 public:
  std::vector<std::shared_ptr<ShopAcquireItem>>
      _allAcquireItemList;  // what is bought by whoever stands there

  std::shared_ptr<TBeg> SupplyBeg() const { return _supplyBeg; }
  virtual void RegenerateSupplyItems();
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

// It greets its customer first.
class SII_ZovizVendingMachine : public SII_VendingMachine {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// Once a promoter has used it, it sells goods for promotion, a little cheaper.
class SII_MLRVendingMachine : public SII_VendingMachine {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// The garments of the week.
class SII_MLRMonthVendingMachine : public SII_VendingMachine {
 public:
  void RegenerateSupplyItems() override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;

 protected:
  void InitFunc() override;
};

}  // namespace seaside
