#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <memory>

namespace seaside {

class BegItem;
class FishTankPlaceableItem;
class SII_FishTank;

// Moves a stone or an ornament through a tank with the pointer, until the button is released.
class AquariumPlacementManager : public SingletonManager<AquariumPlacementManager> {
 public:
  bool IsPlacing() const { return _thisPlaceBegItem != nullptr; }
  void StartPlacing(std::shared_ptr<BegItem> item, Ref<SII_FishTank> tank);
  void CancelPlacing();

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  bool CanLieHere() const;
  void Finish();
  void Tint(Color color) const;

  std::shared_ptr<BegItem> _thisPlaceBegItem;
  Ref<FishTankPlaceableItem> CurrentItem;
  Ref<SII_FishTank> CurrentFishTank;
  float maxDistanceToBottom = 0.5f;
};

}  // namespace seaside
