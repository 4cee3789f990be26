#pragma once
#include "player/tools/HandedItem.h"

namespace seaside {

// A guitar. The player plays on it what it has learned from a score.
class HI_Guitar : public HandedItem {
 public:
  void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  std::vector<CommonOption> GetHandItemOptions() override;
  void StopPlaying();

 private:
  void Hush();
};

}  // namespace seaside
