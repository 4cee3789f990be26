#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <optional>
#include <vector>

namespace seaside {

class Camera;
class FarSight;

// What lies behind (or in front of) a place, in layers that go along with the camera by how far away they
// are. Its object stands where the camera is when everything is seen as it was laid out.
class Backdrop : public Component {
 public:
  void OnWake() override;
  void OnStart() override;
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  void SettleFor(const Ref<Camera>& camera);  // just before it draws, the layers take their places

  std::vector<Ref<FarSight>> _layers;
  Ref<Camera> _camera;  // the main one
};

// A layer of a Backdrop with everything below it.
class FarSight : public Component {
 public:
  Vec2 follows;  // the share of the camera's way, across and up: 0 stands still, 1 is as far as the sky

  void UpdatePosition(Vec2 cameraWay);  // from where its backdrop stands
  void Describe(Fields& fields) override;

 private:
  std::optional<Vec3> _home;  // where it was laid out
};

}  // namespace seaside
