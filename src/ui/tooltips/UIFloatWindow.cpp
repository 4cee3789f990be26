/*
 * Places a window and tells which edges of a safe area it has passed, so that a caller can choose
 * another position.
 */
#include "ui/tooltips/UIFloatWindow.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Rect.h"

namespace seaside {

REGISTER_COMPONENT(UIFloatWindow);

void UIFloatWindow::updatePos(Vec2 anchorPos) { Rect::Of(Host())->SetAnchoredPosition(anchorPos); }

bool UIFloatWindow::CheckItemInSafeArea(Ref<Rect> windowitem, bool& exceedRight, bool& exceedLeft,
                                        bool& exceedUp, bool& exceedDown) const {
  // Only the anchored position counts, not the window's size. In an area 400 wide, an offset of
  // 210 exceeds the right edge, while exactly 200 is still inside.
  const Vec2 away = windowitem->AnchoredPosition() - _safe_rect->AnchoredPosition();
  const Vec2 half = _safe_rect->Size() * 0.5f;
  exceedRight = away.x > half.x;
  exceedLeft = away.x < -half.x;
  exceedUp = away.y > half.y;
  exceedDown = away.y < -half.y;
  return !exceedRight && !exceedLeft && !exceedUp && !exceedDown;
}

void UIFloatWindow::Describe(Fields& fields) { FIELDS(_safe_rect); }

}  // namespace seaside
