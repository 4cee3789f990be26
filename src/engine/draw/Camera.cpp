/*
 * Turns the world into pixels of the screen or of a target and passes the visible part to
 * Drawable::DrawAll. One matrix, made by ToPixels from the host's place and the size of the
 * picture, serves for drawing, for the visible box and for converting points in both directions,
 * so these agree. Enabled cameras stand in a shared list that is put in order when it is asked
 * for. To prepare pictures, the drawables' own code runs with a painter that requests them at
 * their future scale instead of drawing.
 */
#include "engine/draw/Camera.h"

#include "engine/base/Log.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

REGISTER_COMPONENT(Camera);

std::vector<Camera*> activeCameras;  // by depth, then by age

// Draws nothing: the pictures will be there when they are drawn.
class Preparer : public Painter {
 public:
  void SetView(const Affine& view) override { _view = view; }
  // What is still transparent fades in. There is time to make it sharper then, and memory for it until then.
  void Draw(const Picture& picture, const Affine& place, Color tint, Blend) override {
    // The determinant is the factor for areas, so its root is the one for lengths; mirrored things
    // need the absolute value. At 72 pixels a unit, a place scaled by 2 gives 144, or 72 if the
    // tint is fully transparent.
    const float share = tint.a > 0 ? 1 : 0.5f;
    Pictures::instance().Prepare(picture, share * std::sqrt(std::abs((_view * place).Determinant())));
  }
  void Fill(const Picture& picture, const Box&, const Affine& place, Color tint) override {
    Draw(picture, place, tint, Blend::Normal);
  }
  void Triangles(const Picture& picture, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                 Blend) override {
    if (indices.size() >= 3)
      Pictures::instance().Prepare(picture, ScaleOf(picture, vertices, indices, _view));
  }
  void PageTriangles(int, std::span<const Vertex>, std::span<const uint16_t>, Blend) override {}
  void PushClip(const Box&) override {}
  void PopClip() override {}

 private:
  Affine _view;
};

}  // namespace

void Camera::Describe(Fields& fields) {
  fields("size", _size);
  fields("width", _width);
  fields("depth", _depth);
  fields("background", _background);
  fields("clears", _clears);
  std::vector<std::string> layers;
  for (int layer = 0; layer < Layers::kMost; ++layer)
    if (_seen >> layer & 1 && !Layers::Name(layer).empty()) layers.push_back(Layers::Name(layer));
  // An unchanged list leaves _seen alone and so keeps the bits of layers without a name, which a
  // list of names can't express.
  const std::vector<std::string> before = layers;
  FIELDS(layers);
  if (layers == before) return;
  _seen = 0;
  for (const std::string& layer : layers) _seen |= Layers::Mask({layer});
}

void Camera::OnEnable() { activeCameras.push_back(this); }
void Camera::OnDisable() { std::erase(activeCameras, this); }

const std::vector<Camera*>& Camera::Sorted() {
  const auto depth = [](const Camera* camera) { return camera->_depth; };
  // Depths can change while a camera is enabled, so the order is checked at each call. The stable
  // sort leaves cameras of equal depth in their present order.
  if (!std::ranges::is_sorted(activeCameras, {}, depth)) std::ranges::stable_sort(activeCameras, {}, depth);
  return activeCameras;
}

// Returns a copy, so a caller may enable or disable cameras while going through it.
std::vector<Ref<Camera>> Camera::Active() { return {Sorted().begin(), Sorted().end()}; }

Ref<Camera> Camera::Main() {
  const auto main = std::ranges::find_if(Sorted(), [](const Camera* camera) { return !camera->_target; });
  return main == activeCameras.end() ? nullptr : *main;
}

Vec2 Camera::Pixels() const {
  if (_target) return {static_cast<float>(_target->Width()), static_cast<float>(_target->Height())};
  if (!Screen::IsRunning()) return {1280, 720};
  return {static_cast<float>(Screen::instance().Width()), static_cast<float>(Screen::instance().Height())};
}

float Camera::Scale(Vec2 pixels) const {
  // With 720 pixels of height and a size of 5, a unit has 360 / 5 = 72 pixels. If _width is 10 and
  // the picture is 1280 wide, 640 / 10 = 64 is smaller and wins. The lower limit prevents a
  // division by zero.
  const float scale = pixels.y / 2 / std::max(_size, 0.001f);
  return _width > 0 ? std::min(scale, pixels.x / 2 / _width) : scale;
}

Affine Camera::ToPixels(Vec2 pixels) const {
  const float scale = Scale(pixels);
  // The host's own scale is left out, so scaling it doesn't zoom. The inverse moves the camera to
  // the origin; then its position lands in the middle of the picture, with y still pointing up.
  const Affine eye = Affine::Place(Host().Position(), Host().Rotation(), {1, 1});
  return Affine{scale, 0, 0, scale, pixels.x / 2, pixels.y / 2} * eye.Inverse();
}

float Camera::Aspect() const {
  const Vec2 pixels = Pixels();
  return pixels.x / pixels.y;
}

// For a rotated camera this is the upright box around the tilted view, so it is larger than what
// is seen.
Box Camera::View() const { return BoundsOf(ToPixels(Pixels()).Inverse(), {{}, Pixels()}); }
Vec2 Camera::ToScreen(Vec2 world) const { return ToPixels(Pixels()).Apply(world); }
Vec2 Camera::FromScreen(Vec2 pixel) const { return ToPixels(Pixels()).Inverse().Apply(pixel); }

Vec2 Camera::ToViewport(Vec2 world) const {
  const Vec2 pixel = ToScreen(world), size = Pixels();
  return {pixel.x / size.x, pixel.y / size.y};
}

void Camera::Draw(Painter& painter, Vec2 pixels) const {
  const Affine view = ToPixels(pixels);
  painter.SetView(view);
  constexpr float kFar = 1e9f;
  const Box drawn = _culls ? BoundsOf(view.Inverse(), {{}, pixels}) : Box{{-kFar, -kFar}, {kFar, kFar}};
  Drawable::DrawAll(painter, drawn, _seen & ~Layers::Mask({"UI"}), _bloom);
}

Box Camera::Around(Vec2 point, float size) const {
  // With a size of 5 and an aspect of 1.6, this reaches 16 units to each side and 10 up and down.
  const Vec2 reach = Vec2{size * Aspect(), size} * 2;  // half a view more on each side
  return {point - reach, point + reach};
}

void Camera::Prepare() const {
  Preparer preparer;
  preparer.SetView(ToPixels(Pixels()));
  Drawable::DrawAll(preparer, Around(Host().Position(), _size), _seen & ~Layers::Mask({"UI"}), {},
                    /*transparentToo=*/true);
}

void Camera::Prepare(const Object& place, Vec2 point, float size) const {
  if (!Screen::IsRunning() || !Screen::instance().HasWindow()) return;
  const float scale = Pixels().y / 2 / std::max(size, 0.001f);
  const Box around = Around(point, size);
  Preparer preparer;
  // Only the scale matters for choosing a resolution, so the position is left out here; `around`
  // does the selection.
  preparer.SetView({scale, 0, 0, scale, 0, 0});
  const auto below = [&](auto& self, const Object& object) -> void {
    if (const Ref<SpriteRenderer> sprite = object.Get<SpriteRenderer>();
        sprite && sprite->IsEnabled() && sprite->Bounds().Overlaps(around))
      sprite->Draw(preparer, {});
    // Direct children of `place` are visited even if they are switched off themselves. Further
    // down, a child that is switched off is skipped with everything below it.
    for (const Object* child : object.Children())
      if (child->IsActiveSelf() || &object == &place) self(self, *child);
  };
  Guarded([&] { below(below, place); }, [&] { return place.Path(); });
}

}  // namespace seaside
