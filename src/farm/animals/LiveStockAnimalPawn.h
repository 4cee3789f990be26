#pragma once
#include "farm/animals/BreedAnimalPawn.h"

namespace seaside {

// A farm animal that grows in size. Mothers give milk.
class LiveStockAnimalPawn : public BreedAnimalPawn {
 public:
  ManProperty _val_milk{0, 5, 0};

  bool CanGetMilk() const;
  void MilkByHand();                         // tells the player if there is no milk
  std::shared_ptr<BegItem> DirectGetMilk();  // for a machine, after it has checked that there is milk

  void OnNewDay() override;
  void DescribeSave(SaveFields fields) override;
  void Describe(Fields& fields) override;

 private:
  void updateBodyList() override;  // sets the size
  void OnCycleUpdate() override;
  std::vector<CommonOption> GetInteractSelections() override;
  bool IsMother() const;
  std::vector<std::shared_ptr<BegItem>> TakeMilk();  // includes the bonus, if there is one

  float _scale_min = 1, _scale_max = 1.5f;
  std::string _milkId;
  int _milkHour = 4;
};

// A chick, a cock or a hen. Hens lay eggs when they are mothers.
class ChickPawn : public BreedAnimalPawn {
 public:
  const std::string& EggId() const { return _eggId; }
  std::string GetTextureItemId() const override {
    return !IsMature() ? "ji_zai" : IsMale() ? "gong_ji" : "mu_ji";  // sic
  }
  void Describe(Fields& fields) override;

 private:
  void updateBodyList() override;
  void OnCycleUpdate() override;

  float _eggHour = 8;
  std::string _eggId = "ji_dan";
};

}  // namespace seaside
