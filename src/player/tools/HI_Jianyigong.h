#pragma once
#include "player/tools/HI_Tool.h"

namespace seaside {

// A bow. It shoots toward the pointer. A longer draw gives a stronger shot.
class HI_Jianyigong : public HI_Tool {
 public:
  virtual bool CheckAndUseArrow();  // takes an arrow from the bag into the other hand
  virtual void OnBeginUse();
  virtual void OnEndUse();  // shoots the arrow

  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  void OnShot();

  bool _isInRunning = false;
  std::string _arrow_item_id;
  float _minArrowForce = 5, _maxArrowForce = 10;
  float _addValSpeed = 0.1f;  // the share of a full draw that is added in a second
};

}  // namespace seaside
