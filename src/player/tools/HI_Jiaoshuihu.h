#pragma once
#include "player/tools/HI_Tool.h"

namespace seaside {

// A watering can.
class HI_Jiaoshuihu : public HI_Tool {
 public:
  Ref<Object> _vfx_water;  // shown while it pours

  void OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void Describe(Fields& fields) override;

 protected:
  void OnMiss() override {}  // pours over everything
};

}  // namespace seaside
