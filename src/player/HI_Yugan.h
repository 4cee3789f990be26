#pragma once
#include "player/HI_Tool.h"

namespace seaside {

// A fishing rod.
class HI_Yugan : public HI_Tool {
 public:
  enum FishingStatus { READY, TRANSFER, PUT };  // the line waits, runs out, comes in

  FishingStatus TFishingStatus() const { return _fishingStatus; }
  void InvokeFish() {}  // casts it

 private:
  FishingStatus _fishingStatus = READY;
};

}  // namespace seaside
