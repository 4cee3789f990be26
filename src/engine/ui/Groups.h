#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

// Fades its object and all below it together, or the object alone, and may close them to the pointer.
class AlphaGroup : public Component {
 public:
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha) { _alpha = alpha; }
  bool FadesChildren() const { return _fadesChildren; }
  bool TakesInput() const { return _takesInput; }
  void SetTakesInput(bool takes) { _takesInput = takes; }
  void Describe(Fields& fields) override;

 private:
  float _alpha = 1;
  bool _fadesChildren = true, _takesInput = true;
};

// Children are seen, and met by the pointer, only within its object's Rect.
class Mask : public Component {
 public:
  virtual Vec2 PreferredSize() const { return {}; }  // 0 on an axis on which it asks for nothing
};

}  // namespace seaside
