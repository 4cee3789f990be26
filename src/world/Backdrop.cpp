#include "world/Backdrop.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"

namespace seaside {

namespace {
const ComponentType backdropType = ComponentType::Of<Backdrop>("Backdrop");
const ComponentType layerType = ComponentType::Of<BackdropLayer>("BackdropLayer");
}  // namespace

void Backdrop::OnWake() {
  for (const Ref<BackdropLayer>& layer : Host().AllBelow<BackdropLayer>(Inactive::Include))
    _layers.push_back({layer->Host(), Vec2(layer->Host().LocalPosition()), layer->follows});
}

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
  for (const Layer& layer : _layers) {
    const float depth = layer.object->LocalPosition().z;
    layer.object->SetLocalPosition(Vec3(layer.home + way * layer.follows, depth));
  }
}

void BackdropLayer::Describe(Fields& fields) { fields("follows", follows); }

}  // namespace seaside
