#pragma once
#include "engine/ui/Groups.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"

namespace seaside {

// A window on a larger rectangle below it. Drags (also on its cells), the wheel and keys move the content. A
// layout on the content makes it long enough for all children. One that was hidden begins at its upper or
// left end again, where a panel's first choice is.
class ScrollView : public Mask, public PointerTarget {
 public:
  Ref<Object> Content() const { return _content; }
  void SetContent(Ref<Object> object);
  // from 0 (left or upper end) to 1
  Vec2 Share() const;
  void ScrollTo(Vec2 share);
  // Scrolls just far enough to show the object.
  void Reveal(const Object& object);

  // Makes the scroll view as high as its content, up to `mostHeight`.
  Vec2 PreferredSize() const override;

  bool TakesDrags() const override { return true; }
  void OnPointerDown(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnScroll(const PointerEvent& event) override;

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnStart() override;
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  // How far the content has been dragged beyond its end; 0 otherwise.
  Vec2 Excess() const;
  Vec2 Room() const;  // how far it can scroll
  void Move(Vec2 way);
  void ShowBar();

  Ref<Object> _content;
  Ref<Object> _bar;  // its anchors show the visible part
  bool _isHorizontal = false, _isVertical = true;
  float _mostHeight = 0;  // 0 keeps the present height
  bool _isDragged = false;
  Vec2 _speed;    // canvas pixels a second
  Vec2 _dragged;  // since the last frame
};

}  // namespace seaside
