#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Widget.h"

namespace seaside {

class Label;

// Makes a button switch between on and off. Below a ToggleGroup, only one toggle can be on.
class Toggle : public Component {
 public:
  Event<bool> onChange;

  bool IsOn() const { return _isOn; }
  void SetOn(bool on);         // raises an event if the state changes
  void SetOnQuietly(bool on);  // raises no event; for showing the game's present state

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnEnable() override;

 private:
  void Show(float share);

  bool _isOn = false;
  Ref<Object> _mark;  // shown while on
  Ref<Object> _knob;  // slides from the left end of its parent to the right
  Ref<Label> _label;
  Color _offColor = kInk, _onColor = kInk;  // of the label
  float _share = 0;                         // 0 looks off, 1 on
  Sequence _change;
};

// The tabs of a panel, the answers of a question.
class ToggleGroup : public Component {
 public:
  void Describe(Fields& fields) override;
  bool AllowsNone() const { return _allowsNone; }

 private:
  bool _allowsNone = false;
};

}  // namespace seaside
