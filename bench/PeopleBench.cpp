/*
 * Measures what people cost, in two ways. StepOfForty adds forty characters of its own and times
 * only their fixed-step calls, leaving the engine's frame out. FramesOfTown times whole engine
 * frames with the player in one street, and gives both the average and the longest. Each figure
 * calls its function anew, so the average and the longest at one speed come from separate runs.
 */
#include "Bench.h"
#include "Town.h"
#include "characters/Pawn.h"
#include "characters/PawnController.h"
#include "characters/PawnManager.h"
#include "core/time/ClockManager.h"
#include "engine/assets/Templates.h"
#include "engine/draw/Drawable.h"
#include "world/BaseSceneManager.h"

#include <algorithm>

namespace seaside {
namespace {

// What forty characters on their way add to a fixed step, besides physics, when each frame has drawn them.
double StepOfForty(bool isShown) {
  Town engine;
  Templates::instance().Create("training_ground")->SetPosition(Vec2(-400, -400));
  std::vector<Ref<PawnController>> people;
  for (int i = 0; i < 40; ++i) {
    people.push_back(Templates::instance().Create("character")->Get<PawnController>());
    PawnController& pawn = *people.back();
    // They start in a row from x = -408 to -404.1, on the training ground's own height.
    pawn.Host().SetPosition(Vec2(-408 + 0.1f * static_cast<float>(i), -400));
    pawn.Init();
    pawn._pawn->Init();
    pawn.SetIsShow(isShown);
  }
  // Three seconds for them to settle, untimed.
  for (int i = 0; i < 150; ++i) engine.RunFrame(1 / 50.f);

  constexpr int kSteps = 500;
  double spent = 0;
  for (int i = 0; i < kSteps; ++i) {
    for (const auto& pawn : people) {
      // The target stays one unit ahead and changes sides every 50 steps: right for steps 0 to 49,
      // left for 50 to 99. So they keep walking to and fro near their start.
      pawn->SetTargetPos(pawn->Host().Position() + Vec3(i / 50 % 2 == 0 ? 1 : -1, 0, 0));
      // Asked for before the clock starts, in place of the drawing between two steps.
      for (const auto& drawn : pawn->Host().AllBelow<Drawable>()) drawn->Bounds();
    }
    const double start = ProcessorTime();
    for (const auto& pawn : people) {
      pawn->OnFixedStep();
      if (pawn->_pawn->IsActive()) pawn->_pawn->OnFixedStep();
    }
    spent += ProcessorTime() - start;
    engine.RunFrame(1 / 50.f);
  }
  return spent / kSteps;
}

const Bench shown{"people: 40 shown and walking, a fixed step", "ms", 0.08, [] { return StepOfForty(true); }};
const Bench hidden{"people: 40 hidden and walking, a fixed step", "ms", 0.02,
                   [] { return StepOfForty(false); }};

// Frames of the whole town, with the player in its busiest street.
struct Frames {
  double average = 0, longest = 0;
};
Frames FramesOfTown(float timeSpeed) {
  Town engine;
  BaseSceneManager& town = *BaseSceneManager::instance;
  town.DirectSetPawnSceneAndPos(PawnManager::instance->MainController(), Vec3(162, -2.65f),
                                "scene_fengtanlu");
  // Five seconds after the move are left out, still at the speed the town began with.
  for (int i = 0; i < 300; ++i) engine.RunFrame(1 / 60.f);
  ClockManager::instance->SetTimeSpeed(timeSpeed);
  // A minute at 60 frames a second.
  constexpr int kFrames = 3600;
  Frames frames;
  for (int i = 0; i < kFrames; ++i) {
    const double start = ProcessorTime();
    engine.RunFrame(1 / 60.f);
    const double spent = ProcessorTime() - start;
    frames.average += spent / kFrames;
    frames.longest = std::max(frames.longest, spent);
  }
  return frames;
}

const Bench town{"people: a frame of the whole town", "ms", 0.25, [] { return FramesOfTown(1).average; }};
const Bench longest{"people: the longest of a minute", "ms", 3, [] { return FramesOfTown(1).longest; }};
const Bench fast{"people: a frame, ten times as fast", "ms", 1, [] { return FramesOfTown(9.9f).average; }};
const Bench fastest{"people: the longest, ten times as fast", "ms", 4,
                    [] { return FramesOfTown(9.9f).longest; }};

}  // namespace
}  // namespace seaside
