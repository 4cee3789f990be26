#pragma once
#include "player/tools/HI_Tool.h"

namespace seaside {

// A bow. It shoots toward the pointer if that was moved after the last step, else ahead: then the keys aim.
// A longer draw gives a stronger shot.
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
  Vec2 Aim(Vec2 from);

  bool _isInRunning = false;
  std::string _arrow_item_id;
  float _minArrowForce = 5, _maxArrowForce = 10;
  float _addValSpeed = 0.1f;  // the share of a full draw that is added in a second
  Vec2 _pointer;              // where it was in the last frame, in pixels
  bool _isPointerAiming = false;
  float _rise = 0;  // how far the keys have raised the aim, in degrees
};

}  // namespace seaside
