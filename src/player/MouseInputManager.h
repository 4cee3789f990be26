#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

namespace seaside {

class GSceneButton;

// What the pointer does in the world.
class MouseInputManager : public SingletonManager<MouseInputManager> {
 public:
  float _lockInvokeClickTime = -1;  // seconds; clicks on the world count again below 0

  Vec3 MouseWorldPos() const;

  Ref<GSceneButton> ThisSceneButton() const { return _thisSceneButton; }  // under the pointer
  void SetThisSceneButton(Ref<GSceneButton> button) { _thisSceneButton = button; }

 private:
  Ref<GSceneButton> _thisSceneButton;
};

}  // namespace seaside
