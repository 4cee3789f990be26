#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

// The top of the interface: gives its object's Rect the shape of the screen, at least 1280 x 720 canvas
// pixels, and a place in front of the interface's camera, which sees 10 world units from bottom to top.
class Canvas : public Component {
 public:
  static constexpr float kUnitsHigh = 10;
  static constexpr Vec2 kReference{1280, 720};

  // Those that are shown, from back to front.
  static std::vector<Ref<Canvas>> All();
  static Vec2 ScreenSize();

  void Fit();  // after the screen changed its size

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  int _order = 0;
};

}  // namespace seaside
