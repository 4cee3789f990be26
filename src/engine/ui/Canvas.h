#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

// The root of the interface. It gives its object's Rect the shape of the screen, with at least 1280 x 720
// canvas pixels, and places it before the interface's camera, whose view is 10 world units high.
class Canvas : public Component {
 public:
  static constexpr float kUnitsHigh = 10;
  static constexpr Vec2 kReference{1280, 720};

  // The visible canvases, from back to front.
  static std::vector<Ref<Canvas>> All();
  static Vec2 ScreenSize();

  void Fit();  // call it after the screen's size has changed

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  int _order = 0;
};

}  // namespace seaside
