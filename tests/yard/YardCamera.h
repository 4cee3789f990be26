#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

// Follows the person between two edges, and lets the backdrop fall behind by how far away it is.
class YardCamera : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  struct Layer {
    Ref<Object> object;
    float x, follows;
  };

  Ref<Object> _target, _backdrop;
  float _left = -10, _right = 10, _height = 2.4f;
  std::vector<Layer> _layers;
};

// How much of the camera's way a part of the backdrop goes along: 0 stands still, 1 is as far as the sky.
class YardDepth : public Component {
 public:
  float Follows() const { return _follows; }
  void Describe(Fields& fields) override;

 private:
  float _follows = 0;
};

}  // namespace seaside
