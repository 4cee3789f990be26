#include "Bench.h"
#include "Town.h"
#include "characters/PawnManager.h"
#include "engine/input/Input.h"
#include "player/NCamera.h"
#include "player/SceneDector.h"
#include "player/input/MouseInputManager.h"
#include "player/input/PhoneTouchManager.h"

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
  double spent = 0;
  for (int i = 0; i < kFrames; ++i) {
    engine.RunFrame(1 / 50.f);
    const double start = ProcessorTime();
    NCamera::instance->OnFixedStep();
    NCamera::instance->OnLateFrame();
    MouseInputManager::instance->OnFrame();
    PhoneTouchManager::instance->OnFrame();
    player->MainDector()->GetSceneInteractItems();
    player->OnFrame();
    spent += ProcessorTime() - start;
  }
  return spent / kFrames;
}

const Bench frame{"controls: camera, pointer and what is near, a frame", "ms", 0.03, Frame};

}  // namespace
}  // namespace seaside
