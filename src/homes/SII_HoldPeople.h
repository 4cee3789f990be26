#pragma once
#include "world/SceneInteractItem.h"

namespace seaside {

// A seat, bed, bath or ride: it holds whoever uses it in a pose.
class SII_HoldPeople : public SceneInteractItem {
 public:
  bool IsSeat() const { return _isSeat; }
  virtual void ToHoldPawn(Ref<PawnController>) {}  // takes it, if nobody else is there
  virtual void UnHoldPawn(Ref<PawnController>) {}  // lets it go
  void Describe(Fields& fields) override;

 private:
  bool _isSeat = false;
};

}  // namespace seaside
