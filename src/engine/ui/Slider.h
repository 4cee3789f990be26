#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

#include <string>

namespace seaside {

class Label;

// A value that the player sets by dragging, or with the left and right keys.
class Slider : public Component, public PointerTarget, public Selectable {
 public:
  Event<float> onChange;

  float Value() const { return _value; }
  void SetValue(float value);  // limited to the range; raises an event if the value changes
  void SetValueQuietly(float value);

  bool TakesDrags() const override { return true; }
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  bool OnMove(Vec2 direction) override;

  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  void Follow(const PointerEvent& event);
  void Show();

  float _min = 0, _max = 1, _value = 0;
  float _step = 0;    // 0: any value
  Ref<Object> _fill;  // reaches from the left end to the knob
  Ref<Object> _knob;
  Ref<Label> _label;  // shows the value
  std::string _format = "{0}";
};

}  // namespace seaside
