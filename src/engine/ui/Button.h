#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Pointer.h"

namespace seaside {

// Something to press. It answers hands with a gentle change of size and colour, in real time.
class Button : public Component, public PointerTarget, public Selectable {
 public:
  static constexpr float kClickReach = 50;   // pixels between press and release that still make a click
  static constexpr float kLongPress = 0.5f;  // seconds of game time

  Event<> onClick;  // left button or touch, or accepted by keys
  Event<> onRightClick;
  Event<> onLongPress;  // while still held; heard by anyone, it takes the place of the click
  Event<const PointerEvent&> onDown, onUp, onEnter, onExit;
  // With a listener here drags are the button's own; without, they move the list around it.
  Event<const PointerEvent&> onBeginDrag, onDrag, onEndDrag;
  Event<> onSelect, onDeselect, onCancel;

  // Otherwise it looks faded and keys pass over it; clicks still arrive, so that they can be answered with a
  // reason.
  bool IsUsable() const { return _isUsable; }
  void SetUsable(bool usable);

  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerHeld(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override { onBeginDrag(event); }
  void OnDrag(const PointerEvent& event) override { onDrag(event); }
  void OnEndDrag(const PointerEvent& event) override { onEndDrag(event); }
  bool TakesDrags() const override { return !onBeginDrag.IsEmpty() || !onDrag.IsEmpty(); }
  void OnSelect() override { onSelect(); }
  void OnDeselect() override { onDeselect(); }
  void OnSubmit() override { onClick(); }
  void OnCancel() override { onCancel(); }
  bool CanBeSelected() const override { return _isUsable && _isSelectable; }
  Ref<Object> Neighbour(Vec2 direction) const override;

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnDisable() override;

 private:
  struct Look {
    float size = 1, shade = 1;
  };
  void Show();
  void SetLook(Look look);

  bool _isUsable = true;
  bool _isSelectable = true;  // not wanted where the arrows move the player
  float _pressedSize = 0.95f;
  Ref<Object> _above, _below, _left, _right;  // neighbours for keys
  bool _isOver = false, _isHeld = false, _wasLong = false;
  Look _look;  // as shown now, on top of whatever size and colour the object has
  Sequence _change;
};

}  // namespace seaside
