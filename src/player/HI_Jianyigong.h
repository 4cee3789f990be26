#pragma once
#include "player/HI_Tool.h"

namespace seaside {

// A bow.
class HI_Jianyigong : public HI_Tool {
 public:
  virtual bool CheckAndUseArrow() { return false; }  // takes one from the bag into the other hand
  virtual void OnBeginUse() {}
  virtual void OnEndUse() {}  // shoots
};

}  // namespace seaside
