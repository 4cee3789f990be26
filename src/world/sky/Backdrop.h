#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <optional>
#include <vector>

namespace seaside {

class Camera;
class FarSight;

// The layers behind (or in front of) a place. Each follows the camera by a share that depends on its
// distance. When the camera is at the backdrop's object, all layers are where the content file puts them.
class Backdrop : public Component {
 public:
  void OnWake() override;
  void OnStart() override;
  void OnLateFrame() override;
  void OnDisable() override;

  void Settle(Vec2 eye);  // moves the layers to where a camera at `eye` sees them

 private:
  void SettleFor(const Ref<Camera>& camera);  // each time, just before the camera draws

  std::vector<Ref<FarSight>> _layers;
  Ref<Camera> _camera;  // the main camera
};

// A layer of a Backdrop, with everything below its object.
class FarSight : public Component {
 public:
  // The share of the camera's movement, in x and y: 0 stands still, 1 is as far away as the sky.
  Vec2 follows;

  void UpdatePosition(Vec2 cameraWay);  // `cameraWay`: the camera's position relative to the backdrop
  void Describe(Fields& fields) override;

 private:
  std::optional<Vec3> _home;  // its position in the content file
};

}  // namespace seaside
