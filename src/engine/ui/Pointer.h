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
  Ref<Object> pressed, over;
};

// What a component on the interface may hear. "Up" and drags go to the one that took "down", wherever the
// pointer is by then; "enter" and "exit" go on meanwhile for whatever it passes over.
class PointerTarget {
 public:
  virtual ~PointerTarget() = default;
  virtual void OnPointerEnter(const PointerEvent&) {}
  virtual void OnPointerExit(const PointerEvent&) {}
  virtual void OnPointerDown(const PointerEvent&) {}
  virtual void OnPointerHeld(const PointerEvent&) {}  // each frame between the two
  virtual void OnPointerUp(const PointerEvent&) {}
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent&) {}
  virtual void OnEndDrag(const PointerEvent&) {}
  virtual void OnScroll(const PointerEvent&) {}
  // Whether it takes drags and the wheel; what it doesn't take goes to the nearest one above that does.
  virtual bool TakesDrags() const { return false; }
};

// An element that keys and pads can select.
class Selectable {
 public:
  virtual ~Selectable() = default;
  virtual void OnSelect() {}
  virtual void OnDeselect() {}
  virtual void OnSubmit() {}
  virtual void OnCancel() {}
  virtual bool CanBeSelected() const { return true; }
  // An arrow; true when it means something here, so that the selection stays.
  virtual bool OnMove(Vec2 direction) { return false; }
  // While selected, arrows, Return and the like are its own, as for someone who types.
  virtual bool KeepsKeys() const { return false; }
  // The neighbour in this direction; none lets the nearest one there be found.
  virtual Ref<Object> Neighbour(Vec2 direction) const { return nullptr; }
};

}  // namespace seaside
