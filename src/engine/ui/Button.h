#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Pointer.h"

namespace seaside {

// A widget that can be pressed. Its size and colour change a little, in real time.
class Button : public Component, public PointerTarget, public Selectable {
 public:
  static constexpr float kClickReach = 50;   // pixels between press and release that still make a click
  static constexpr float kLongPress = 0.5f;  // seconds of game time

  Event<> onClick;  // by the left button, a touch or a key
  Event<> onRightClick;
  Event<> onLongPress;  // while it is still held; if this event has a listener, it replaces the click
  Event<const PointerEvent&> onDown, onUp, onEnter, onExit;
  // With a listener here, the button gets the drags; otherwise they scroll the surrounding list.
  Event<const PointerEvent&> onBeginDrag, onDrag, onEndDrag;
  Event<> onSelect, onDeselect, onCancel;

  // An unusable button looks faded, and keys skip it. It still gets clicks, so that the game can explain the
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
  bool _isSelectable = true;  // false where the arrow keys move the player
  float _pressedSize = 0.95f;
  Ref<Object> _above, _below, _left, _right;  // the next widget for each arrow key
  bool _isOver = false, _isHeld = false, _wasLong = false;
  Look _look;  // the present change of size and colour
  Sequence _change;
};

}  // namespace seaside
