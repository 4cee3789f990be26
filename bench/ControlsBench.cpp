#include "Bench.h"
#include "Town.h"
#include "characters/PawnManager.h"
#include "engine/input/Input.h"
#include "player/NCamera.h"
#include "player/SceneDector.h"
#include "player/input/MouseInputManager.h"
#include "player/input/PhoneTouchManager.h"

#include <chrono>

namespace seaside {
namespace {

// What a frame spends on the camera, the pointer, the buttons and what is near, while the player walks down
// the street with a finger on the town.
double Frame() {
  Town engine;
  const Ref<PlayerController> player = PawnManager::instance->MainController();
  Input::instance().HoldAxis("Horizontal", 1);
  Input::instance().Feed({.kind = InputEvent::Kind::PointerDown, .position = {640, 300}});
  constexpr int kFrames = 500;
  std::chrono::duration<double, std::milli> spent{};
  for (int i = 0; i < kFrames; ++i) {
    engine.RunFrame(1 / 50.f);
    const auto start = std::chrono::steady_clock::now();
    NCamera::instance->OnFixedStep();
    NCamera::instance->OnLateFrame();
    MouseInputManager::instance->OnFrame();
    PhoneTouchManager::instance->OnFrame();
    player->MainDector()->GetSceneInteractItems();
    player->OnFrame();
    spent += std::chrono::steady_clock::now() - start;
  }
  return spent.count() / kFrames;
}

const Bench frame{"controls: camera, pointer and what is near, a frame", "ms", 0.1, Frame};

}  // namespace
}  // namespace seaside
