#pragma once
#include "farm/animals/BreedAnimalPawn.h"

namespace seaside {

// A farm animal that grows in size, and gives milk as a mother.
class LiveStockAnimalPawn : public BreedAnimalPawn {
 public:
  ManProperty _val_milk{0, 5, 0};

  bool CanGetMilk() const;
  void MilkByHand();                         // tells the player when there is nothing to get
  std::shared_ptr<BegItem> DirectGetMilk();  // for a machine, which has asked

  void OnNewDay() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  void updateBodyList() override;  // its size
  void OnCycleUpdate() override;
  std::vector<CommonOption> GetInteractSelections() override;
  bool IsMother() const;
  std::vector<std::shared_ptr<BegItem>> TakeMilk();  // and the bonus, if there is one

  float _scale_min = 1, _scale_max = 1.5f;
  std::string _milkId;
  int _milkHour = 4;
};

// A chick, a cock or a hen, which lays eggs as a mother.
class ChickPawn : public BreedAnimalPawn {
 public:
  const std::string& EggId() const { return _eggId; }
  std::string GetTextureItemId() const override {
    return !IsMature() ? "ji_zai" : IsMale() ? "gong_ji" : "mu_ji";
  }
  void Describe(Fields& fields) override;

 private:
  void updateBodyList() override;
  void OnCycleUpdate() override;

  float _eggHour = 8;
  std::string _eggId = "ji_dan";
};

}  // namespace seaside
