#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Object.h"

namespace seaside {

struct PointerEvent {
  Vec2 position;  // pixels from the lower left corner of the screen
  Vec2 moved;     // since the last frame
  Vec2 pressedAt;
  int button = 0;  // 0 left or touch, 1 right, 2 middle
  float wheel = 0;
  float seconds = 0;  // held so far, in scaled time
  // Another finger has become the pointer while this one rested: so it has ended without a click.
  bool isTaken = false;
  Ref<Object> pressed, over;
};

// The pointer events of a component on the interface. "Up" and drags go to the component that got "down",
// wherever the pointer is. "Enter" and "exit" go to all components that the pointer passes.
class PointerTarget {
 public:
  virtual ~PointerTarget() = default;
  virtual void OnPointerEnter(const PointerEvent&) {}
  virtual void OnPointerExit(const PointerEvent&) {}
  virtual void OnPointerDown(const PointerEvent&) {}
  virtual void OnPointerHeld(const PointerEvent&) {}  // called each frame between "down" and "up"
  virtual void OnPointerUp(const PointerEvent&) {}
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent&) {}
  virtual void OnEndDrag(const PointerEvent&) {}
  virtual void OnScroll(const PointerEvent&) {}
  // Whether it uses drags and the wheel. If not, they go to the nearest component above that does.
  virtual bool TakesDrags() const { return false; }
};

// A widget that keys and pads can select.
class Selectable {
 public:
  virtual ~Selectable() = default;
  virtual void OnSelect() {}
  virtual void OnDeselect() {}
  virtual void OnSubmit() {}
  virtual void OnCancel() {}
  virtual bool CanBeSelected() const { return true; }
  // Keys get there only if nothing else lies in that direction, as for the button that closes a window.
  virtual bool ComesLast() const { return false; }
  // It is the chosen one among its siblings, as a row of a list or a tab. Keys come in there.
  virtual bool IsChosen() const { return false; }
  // An arrow key was pressed. Returns true if the widget uses it, so that the selection doesn't move.
  virtual bool OnMove(Vec2 direction) { return false; }
  // While it is selected, keys such as arrows and Return belong to this widget alone, as during typing.
  virtual bool KeepsKeys() const { return false; }
  // The next widget in this direction. None selects the nearest one.
  virtual Ref<Object> Neighbour(Vec2 direction) const { return nullptr; }
};

}  // namespace seaside
