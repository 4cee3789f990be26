#pragma once
#include <vector>

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

class Camera;

// What lies behind (or in front of) a place, in layers that go along with the camera by how far away they are. Its
// object stands where the camera is when everything is seen as it was laid out.
class Backdrop : public Component {
 public:
  void OnWake() override;
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  struct Layer {
    Ref<Object> object;
    Vec2 home;
    Vec2 follows;
  };
  void Settle();

  std::vector<Layer> _layers;
  Ref<Camera> _camera;  // just before it draws, they take their places
};

// A layer of a Backdrop with everything below it.
class BackdropLayer : public Component {
 public:
  Vec2 follows;  // the share of the camera's way, across and up: 0 stands still, 1 is as far as the sky
  void Describe(Fields& fields) override;
};

}  // namespace seaside
