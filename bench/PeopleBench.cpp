#include <chrono>

#include "Bench.h"
#include "characters/Pawn.h"
#include "characters/PawnController.h"
#include "core/InGameManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/draw/Drawable.h"

namespace seaside {
namespace {

// What forty characters on their way add to a fixed step, besides physics, when each frame has drawn them.
double StepOfForty(bool isShown) {
  Files::SetData(std::filesystem::temp_directory_path() / "seaside-bench");
  Engine::Options options;
  options.screen.headless = true;
  Engine engine(options);
  Scenes::instance().Switch("mainscene");
  while (!InGameManager::instance) engine.RunFrame(1 / 50.f);
  Templates::instance().Create("training_ground")->SetPosition(Vec2(-400, -400));
  std::vector<Ref<PawnController>> people;
  for (int i = 0; i < 40; ++i) {
    people.push_back(Templates::instance().Create("character")->Get<PawnController>());
    PawnController& pawn = *people.back();
    pawn.Host().SetPosition(Vec2(-408 + 0.1f * static_cast<float>(i), -400));
    pawn.Init();
    pawn._pawn->Init();
    pawn.SetIsShow(isShown);
  }
  for (int i = 0; i < 150; ++i) engine.RunFrame(1 / 50.f);

  constexpr int kSteps = 500;
  std::chrono::duration<double, std::milli> spent{};
  for (int i = 0; i < kSteps; ++i) {
    for (const auto& pawn : people) {
      pawn->SetTargetPos(pawn->Host().Position() + Vec3(i / 50 % 2 == 0 ? 1 : -1, 0, 0));
      for (const auto& drawn : pawn->Host().AllBelow<Drawable>()) drawn->Bounds();
    }
    const auto start = std::chrono::steady_clock::now();
    for (const auto& pawn : people) {
      pawn->OnFixedStep();
      if (pawn->_pawn->IsActive()) pawn->_pawn->OnFixedStep();
    }
    spent += std::chrono::steady_clock::now() - start;
    engine.RunFrame(1 / 50.f);
  }
  return spent.count() / kSteps;
}

const Bench shown{"people: 40 shown and walking, a fixed step", "ms", 0.15, [] { return StepOfForty(true); }};
const Bench hidden{"people: 40 hidden and walking, a fixed step", "ms", 0.03, [] { return StepOfForty(false); }};

}  // namespace
}  // namespace seaside
