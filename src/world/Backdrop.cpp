/*
 * Shifts the layers of a backdrop against the main camera. OnLateFrame hooks Settle to that
 * camera's drawing, and each layer then moves by its share of the camera's distance from the
 * backdrop.
 */
#include "world/Backdrop.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"

namespace seaside {

REGISTER_COMPONENT(Backdrop);
REGISTER_COMPONENT(FarSight);

void Backdrop::OnWake() { _layers = Host().AllBelow<FarSight>(Inactive::Include); }

void Backdrop::OnLateFrame() {
  const Ref<Camera> camera = Camera::Main();
  if (camera == _camera) return;
  if (_camera) _camera->onDraw.RemoveAll(this);
  _camera = camera;
  if (_camera) _camera->onDraw.Add(this, [this] { Settle(); });
}

void Backdrop::OnDisable() {
  if (_camera) _camera->onDraw.RemoveAll(this);
  _camera = nullptr;
}

void Backdrop::Settle() {
  const Vec2 way = Vec2(_camera->Host().Position() - Host().Position());
  for (const Ref<FarSight>& layer : _layers) layer->UpdatePosition(way);
}

void FarSight::UpdatePosition(Vec2 cameraWay) {
  // Taken once, so each shift starts from the same spot and they don't add up.
  if (!_home) _home = Host().LocalPosition();
  Host().SetLocalPosition(*_home + Vec3(cameraWay * follows));
}

void FarSight::Describe(Fields& fields) { fields("follows", follows); }

}  // namespace seaside
