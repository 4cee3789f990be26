#pragma once
#include "farm/animals/AnimalFeeder.h"

namespace seaside {

class LiveStockAnimalPawn;

// A milking machine. Mothers with milk come to it one after another, until it is full.
class AutoGetMilkMachine : public FarmContainer {
 public:
  static constexpr float kMilkingSeconds = 4;

  AutoGetMilkMachine() : FarmContainer("auto_get_milk_beg", "milk_beg") {}

  const std::shared_ptr<TBeg>& MilkBeg() const { return _beg; }
  bool IsInWork() const { return _isInWork; }
  bool CanGetMilk() const;
  void OnGetMilk(LiveStockAnimalPawn& animal);

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  void SetIsInWork(bool works);
  void UpdateLightStatus();

  Ref<Object> _light_red, _light_green, _light_yellow, _milk_obj;
  Vec2 _size_min, _size_max{1, 1};
  bool _isInWork = false;
};

}  // namespace seaside
