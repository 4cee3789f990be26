#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

// Fades its object, with or without everything below it, and can block the pointer there.
class AlphaGroup : public Component {
 public:
  static Ref<AlphaGroup> Of(Object& object);  // adds one if there is none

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

// Shows its children, and passes them the pointer, only inside its object's Rect.
class Mask : public Component {
 public:
  virtual Vec2 PreferredSize() const { return {}; }  // 0 on an axis on which it asks for nothing
};

}  // namespace seaside
