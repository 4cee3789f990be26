#pragma once
#include "player/tools/HandedItem.h"

namespace seaside {

// A guitar. The player can play the songs learned from sheet music.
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
