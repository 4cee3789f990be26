/*
 * Tints a toggle's body and slides it 30 along x when it is selected, and back to zero when it
 * isn't.
 */
#include "ui/notices/GuideChoiceCell.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(GuideChoiceCell);
constexpr Vec2 kSelected{30, 0};
}  // namespace

void GuideChoiceCell::Describe(Fields& fields) {
  GToggle::Describe(fields);
  FIELDS(_guideId, _body, col_unselect, col_select);
}

void GuideChoiceCell::beSelect(bool select) {
  GToggle::beSelect(select);
  if (!_body) return;
  _body->SetTint(select ? col_select : col_unselect);
  Rect& rect = _body->GetRect();
  // Stops a slide still under way, or two tweens would pull the body to different places.
  _tween.Kill();
  _tween = Sequence();
  _tween.Tween(
      _body, select ? kSelected : Vec2(), 0.2f, [&rect] { return rect.AnchoredPosition(); },
      [&rect](Vec2 position) { rect.SetAnchoredPosition(position); });
}

}  // namespace seaside
