#include "world/sky/Backdrop.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"
#include "world/BaseScene.h"

namespace seaside {

REGISTER_COMPONENT(Backdrop);
REGISTER_COMPONENT(FarSight);

void Backdrop::OnWake() { _layers = Host().AllBelow<FarSight>(Inactive::Include); }

// Windows of other places can show this one, through a camera of its own.
void Backdrop::OnStart() {
  if (const Ref<BaseScene> place = Host().GetAbove<BaseScene>()) SettleFor(place->WindowCam());
}

void Backdrop::OnLateFrame() {
  const Ref<Camera> camera = Camera::Main();
  if (camera == _camera) return;
  if (_camera) _camera->onDraw.RemoveAll(this);
  _camera = camera;
  SettleFor(camera);
}

void Backdrop::OnDisable() {
  if (_camera) _camera->onDraw.RemoveAll(this);
  _camera = nullptr;
}

// The main camera may be in another place, whose windows show this one.
void Backdrop::SettleFor(const Ref<Camera>& camera) {
  if (!camera) return;
  const Ref<BaseScene> place = Host().GetAbove<BaseScene>();
  camera->onDraw.Add(this, [this, place, &eye = camera->Host()] {
    if (!place || place->CheckPointIsInScene(eye.Position())) Settle(eye.Position());
  });
}

void Backdrop::Settle(Vec2 eye) {
  const Vec2 way = eye - Vec2(Host().Position());
  for (const Ref<FarSight>& layer : _layers) layer->UpdatePosition(way);
}

void FarSight::UpdatePosition(Vec2 cameraWay) {
  if (!_home) _home = Host().LocalPosition();
  Host().SetLocalPosition(*_home + Vec3(cameraWay * follows));
}

void FarSight::Describe(Fields& fields) { FIELDS(follows); }

}  // namespace seaside
