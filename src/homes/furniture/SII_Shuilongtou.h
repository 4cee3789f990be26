#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

// A tap. The player can fill a glass with water.
class SII_Shuilongtou : public SceneInteractItem {
 public:
  const char* MoveRefusal(Ref<PawnController> pawn) override {
    return _builtInFixture ? kBelongsHere : SceneInteractItem::MoveRefusal(pawn);
  }
  bool CanBeRemovingByItem(const std::shared_ptr<BegItem>& licence) override {
    return !_builtInFixture && SceneInteractItem::CanBeRemovingByItem(licence);
  }
  void Describe(Fields& fields) override;

 private:
  void InitFunc() override;
  void Fill();

  Ref<Object> _water_flow;
  float _set_get_time = 2;       // in real seconds
  bool _builtInFixture = false;  // it is a part of the room
};

}  // namespace seaside
