/*
 * Makes sure that a widget has a Rect once it wakes, and describes its tint and pointer use.
 */
#include "engine/ui/Widget.h"

#include "engine/scene/Fields.h"

namespace seaside {

Rect& Widget::GetRect() const {
  if (Rect* rect = Rect::Of(Host())) return *rect;
  return *Host().Add<Rect>();
}

void Widget::Describe(Fields& fields) {
  fields("tint", _tint);
  fields("takesPointer", _takesPointer);
}

void Widget::OnWake() { GetRect(); }

}  // namespace seaside
