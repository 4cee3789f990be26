#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// What is only for players who use the device: a text for fingers, or the picture of a key beside what the
// key does. With `_axis`, it shows the key or pad button of that axis, and hides itself where there is none.
class KeyCap : public Component {
 public:
  static bool AreShown();  // not to players who use fingers
  static void Renew();     // called each frame, for when another device is used

  void OnEnable() override;
  void Describe(Fields& fields) override;

 private:
  Input::Device _device = Input::Device::Keys;
  std::string _axis;
};

}  // namespace seaside
