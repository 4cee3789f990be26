/*
 * Draws a pane with the picture that a second camera renders into a texture. Enabling just sets a
 * flag; the next late frame creates or borrows the camera, and from then on its pose follows the
 * main camera. Draw maps the pane's corners to places in that picture, and disabling gives up both
 * camera and texture. PreCamera is separate: it changes a light's tint around the drawing of one
 * camera.
 */
#include "world/effects/Mirror2DController.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"

namespace seaside {

REGISTER_COMPONENT(Mirror2DController);
REGISTER_COMPONENT(PreCamera);

Vec2 Mirror2DController::TextureSize(Vec2 screen, int downscale) {
  const auto side = [downscale](float pixels) {
    // With a downscale of 2, 1080 pixels become 540, while 20 become 16, the smallest side. A
    // downscale of 0 or less counts as 1.
    return static_cast<float>(std::max(Truncate(pixels) / std::max(downscale, 1), 16));
  };
  return {side(screen.x), side(screen.y)};
}

void Mirror2DController::OnEnable() {
  Drawable::OnEnable();
  _needsSetup = true;
}

void Mirror2DController::EnsureSetup() {
  _mirrorCam =
      useExternalCamera ? externalCamera : World::instance().Create("Mirror2D_Camera", Host())->Add<Camera>();
  if (!_mirrorCam) return Log::Error("Mirror2D: No reflection camera available.");
  LayerMask seen = 0;
  for (const std::string& layer : reflectionLayer) seen |= Layers::Mask({layer});
  // Without this the pane would appear in its own picture.
  _mirrorCam->SetSeen(seen & ~(LayerMask{1} << Host().Layer()));  // never itself
  _mirrorCam->SetBackground({0, 0, 0, 0});
  const Screen& screen = Screen::instance();
  const Vec2 size =
      TextureSize({static_cast<float>(screen.Width()), static_cast<float>(screen.Height())}, downscale);
  _rt = std::make_shared<Target>(Truncate(size.x), Truncate(size.y));
  _mirrorCam->SetTarget(_rt);
}

void Mirror2DController::OnDisable() {
  Drawable::OnDisable();
  _rt = nullptr;
  // The field is emptied first, so nothing here keeps a camera after the mirror is off. A borrowed
  // camera stays enabled and loses the target, while an own one is destroyed with its object.
  const Ref<Camera> camera = std::exchange(_mirrorCam, nullptr);
  if (!camera) return;
  camera->SetEnabled(useExternalCamera);
  if (useExternalCamera)
    camera->SetTarget(nullptr);
  else
    camera->Host().Destroy();
}

void Mirror2DController::SyncCameraPose() {
  // The flag is cleared before the setup runs, so a missing camera is logged once per enabling and
  // not in every frame.
  if (std::exchange(_needsSetup, false)) EnsureSetup();
  const Ref<Camera> main = Camera::Main();
  if (!_mirrorCam || !main) return;
  _mirrorCam->SetSize(main->Size());
  _mirrorCam->Host().SetPosition(main->Host().Position() + Vec3(worldOffset));
  _mirrorCam->Host().SetRotation(main->Host().Rotation());
}

Box Mirror2DController::Bounds() const { return BoundsOf(Host().ToWorld(), {_size * -0.5f, _size * 0.5f}); }

void Mirror2DController::Draw(Painter& painter, Color) {
  if (!_rt || !_mirrorCam) return;
  const Color tint = reflectionTint * Color{1, 1, 1, Clamp01(reflectionOpacity)};
  const auto corner = [&](float x, float y) {
    // The same offset that moved the camera is added to the corner, so both cancel out and the
    // pane shows what lies at the offset from itself.
    const Vec2 share = _mirrorCam->ToViewport(Vec2{x, y} + worldOffset) * screenUVScale + screenUVOffset;
    // The vertical share is flipped: 0.25 in the viewport becomes 0.75 in the texture.
    return Vertex{{x, y}, {share.x, 1 - share.y}, tint};
  };
  const Box pane = Bounds();
  const Vertex corners[] = {corner(pane.min.x, pane.min.y), corner(pane.max.x, pane.min.y),
                            corner(pane.max.x, pane.max.y), corner(pane.min.x, pane.max.y)};
  static constexpr uint16_t kQuad[] = {0, 1, 2, 0, 2, 3};
  painter.PageTriangles(_rt->Page(), corners, kQuad);
}

void Mirror2DController::Describe(Fields& fields) {
  Drawable::Describe(fields);
  fields("size", _size);
  FIELDS(reflectionLayer, worldOffset, reflectionOpacity, reflectionTint, screenUVScale, screenUVOffset,
         useExternalCamera, externalCamera, downscale);
}

void PreCamera::OnWake() {
  Camera& camera = *Host().Get<Camera>();
  // The tint is changed just before this camera draws and put back right after, so that cameras
  // drawn later see the light's usual colour.
  camera.onDraw.Add(this, [this] { _spriteMat->SetTint({}); });
  camera.onDrawn.Add(this, [this] { _spriteMat->SetTint(_lightcol); });
}

void PreCamera::Describe(Fields& fields) { FIELDS(_spriteMat, _lightcol); }

}  // namespace seaside
