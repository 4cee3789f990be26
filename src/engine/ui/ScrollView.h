#pragma once
#include "engine/ui/Groups.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"

namespace seaside {

// A window on a larger rectangle below it, moved by drags (those begun on its cells too), the wheel and keys.
// A layout on the content makes it as long as its children need, so that every list can be read to its end.
class ScrollView : public Mask, public PointerTarget {
 public:
  Ref<Object> Content() const { return _content; }
  void SetContent(Ref<Object> object);
  // 0 is the left or upper end, 1 the other.
  Vec2 Share() const;
  void ScrollTo(Vec2 share);
  // Moves as little as it takes to bring the object into sight.
  void Reveal(const Object& object);

  // Asks the layout it lies in for as much as its content needs, up to `mostHeight`.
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
  // How far the content hangs over beyond where it belongs; 0 when all is well.
  Vec2 Excess() const;
  Vec2 Room() const;  // how far it can be scrolled at all
  void Move(Vec2 way);
  void ShowBar();

  Ref<Object> _content;
  Ref<Object> _bar;  // its anchors show which part is seen
  bool _isHorizontal = false, _isVertical = true;
  float _mostHeight = 0;  // 0: it keeps the size it has
  bool _isDragged = false;
  Vec2 _speed;    // canvas pixels a second
  Vec2 _dragged;  // since the last frame
};

}  // namespace seaside
