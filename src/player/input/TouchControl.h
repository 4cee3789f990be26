#pragma once
#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

// A control on the screen that a finger can hold; several fingers can hold different controls. The mouse
// counts as a finger. The control follows its finger until the finger is lifted or the control is hidden.
class TouchControl : public Component {
 public:
  Event<> onDown, onUp;

  bool IsPressed() const { return _isPressed; }
  void Press(Vec2 at);  // in the interface's world units
  void Release();
  virtual void Follow(Vec2) {}

  void OnDisable() override { Release(); }

 private:
  bool _isPressed = false;
};

// A button. Its rim is shown while it is pressed.
class PhoneTouchBtn : public TouchControl {
 public:
  Ref<Object> _obj_rim;

  void Init();
  void Describe(Fields& fields) override;
};

// A stick that can be pushed to any side. It moves to where the finger goes down.
class PhoneJoystick : public TouchControl {
 public:
  float Horizontal() const { return _value.x; }  // from -1 to 1
  float Vertical() const { return _value.y; }

  void Init();
  void Follow(Vec2 at) override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _knob;
  float _reach = 60;  // how far the stick can be pushed, in canvas pixels
  Vec2 _value;
};

}  // namespace seaside
