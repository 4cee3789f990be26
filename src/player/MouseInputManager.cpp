/*
 * Converts the pointer's place on the screen into a world position, anew at each call, so the
 * result follows the main camera.
 */
#include "player/MouseInputManager.h"

#include "engine/draw/Camera.h"
#include "engine/input/Input.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<MouseInputManager>("MouseInputManager");
}

Vec3 MouseInputManager::MouseWorldPos() const {
  return Vec3(Camera::Main()->FromScreen(Input::instance().Pointer()));
}

}  // namespace seaside
