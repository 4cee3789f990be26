/*
 * Moves the button down from its resting position in a repeated animation while it is enabled; a
 * share of 0.5 puts it 5 below.
 */
#include "ui/widgets/BtnNextArrow.h"

#include "engine/scene/Object.h"
#include "engine/ui/Rect.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(BtnNextArrow);
constexpr float kWay = 10;  // canvas pixels
}  // namespace

void BtnNextArrow::OnEnable() {
  GButton::OnEnable();
  Rect& rect = *Rect::Of(Host());
  _rest = rect.AnchoredPosition();
  _bob = Sequence();
  _bob.Play(this, 0.8f, nullptr,
            [&rect, this](float share) {
              rect.SetAnchoredPosition(_rest - Vec2{0, kWay * share});
            })
      .Repeat();
}

void BtnNextArrow::OnDisable() {
  _bob.Kill();
  // The next OnEnable reads the position as the new rest, so without this the arrow would drift a
  // little each time.
  Rect::Of(Host())->SetAnchoredPosition(_rest);
  GButton::OnDisable();
}

}  // namespace seaside
