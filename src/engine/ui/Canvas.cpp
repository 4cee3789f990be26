/*
 * Fits the interface to the screen and keeps the enabled canvases sorted by their order, from back
 * to front.
 */
#include "engine/ui/Canvas.h"

#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Rect.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(Canvas);
std::vector<Ref<Canvas>> shown;
}  // namespace

std::vector<Ref<Canvas>> Canvas::All() { return shown; }

Vec2 Canvas::ScreenSize() {
  if (!Screen::IsRunning()) return kReference;
  const Screen& screen = Screen::instance();
  // At least 1, because Fit divides by the height and by a scale made from both sides.
  return {static_cast<float>(std::max(screen.Width(), 1)), static_cast<float>(std::max(screen.Height(), 1))};
}

void Canvas::Fit() {
  const Vec2 screen = ScreenSize();
  // The tighter axis decides: 2560 x 1080 gives min(2, 1.5) = 1.5, a Rect of about 1707 x 720, and
  // a height of 10 world units.
  const float scale = std::min(screen.x / kReference.x, screen.y / kReference.y);
  Rect* rect = Rect::Of(Host());
  if (!rect) rect = Host().Add<Rect>().Get();
  rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  rect->SetSize(screen * (1 / scale));
  const float unit = kUnitsHigh * scale / screen.y;
  Host().SetLocalScale({unit, unit});
}

void Canvas::Describe(Fields& fields) { fields("order", _order); }

void Canvas::OnWake() { Fit(); }

void Canvas::OnEnable() {
  // Equal orders stay in the order of enabling.
  const auto after = std::find_if(shown.begin(), shown.end(), [this](const Ref<Canvas>& other) {
    return other && other->_order > _order;
  });
  shown.insert(after, this);
}

void Canvas::OnDisable() {
  std::erase_if(shown, [this](const Ref<Canvas>& other) { return !other || other.Get() == this; });
}

}  // namespace seaside
