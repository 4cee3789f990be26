#pragma once
#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

// Something on the screen that fingers hold, each its own; the mouse counts as one. It stays with its finger
// wherever that goes, until it is lifted or the control is hidden.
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

// A button, with a rim that shows while it is pressed.
class PhoneTouchBtn : public TouchControl {
 public:
  Ref<Object> _obj_rim, _key;  // the key that does the same

  void Init();
  void Describe(Fields& fields) override;
};

// A stick that one pushes to a side. It comes to where the finger goes down.
class PhoneJoystick : public TouchControl {
 public:
  float Horizontal() const { return _value.x; }  // -1 to 1
  float Vertical() const { return _value.y; }

  void Init();
  void Follow(Vec2 at) override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _knob;
  float _reach = 60;  // canvas pixels to the edge
  Vec2 _value;
};

}  // namespace seaside
