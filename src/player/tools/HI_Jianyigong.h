#pragma once
#include "player/tools/HI_Tool.h"

namespace seaside {

// A bow. It shoots toward the pointer, the harder the longer it was drawn.
class HI_Jianyigong : public HI_Tool {
 public:
  virtual bool CheckAndUseArrow();  // takes one from the bag into the other hand
  virtual void OnBeginUse();
  virtual void OnEndUse();  // shoots

  void OnUnHanded(Ref<Object> root, Ref<PawnController> ownerPawn) override;
  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  void OnShot();

  bool _isInRunning = false;
  std::string _arrow_item_id;
  float _minArrowForce = 5, _maxArrowForce = 10;
  float _addValSpeed = 0.1f;  // of a full draw, a second
};

}  // namespace seaside
