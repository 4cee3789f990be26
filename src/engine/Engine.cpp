#include "engine/Engine.h"

#include "engine/assets/Scenes.h"
#include "engine/assets/Templates.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Sound.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Picture.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "engine/time/Sequence.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"
#include "engine/ui/Ui.h"

#include <chrono>
#include <thread>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace seaside {

namespace {
bool isQuitting = false;
}

struct Engine::Services {
  explicit Services(const Options& options) : screen(options.screen), audio(options.screen.headless) {
    screen.drawAbove = [this](Painter& painter) { ui.Draw(painter); };
  }
  ~Services() {
    world.reset();  // first, because its components use the other services when they end
    tasks.reset();  // next, because its workers use them, too
  }

  std::unique_ptr<Tasks> tasks = std::make_unique<Tasks>();
  Time time;
  Input input;
  Screen screen;
  Pictures pictures;
  Sounds sounds;
  Audio audio;
  Physics physics;
  Ui ui;
  Templates templates;
  Scenes scenes;
  std::unique_ptr<World> world = std::make_unique<World>();
};

Engine::Engine(const Options& options) {
  isQuitting = false;
#ifdef __GLIBC__
  // Keeps freed work buffers for the next use, and lets threads share them.
  mallopt(M_MMAP_THRESHOLD, 512 << 10);
  mallopt(M_TRIM_THRESHOLD, 4 << 20);
  mallopt(M_ARENA_MAX, 2);
#endif
  if (options.seed) Random::Seed(*options.seed);
  Layers::Load();
  _services = std::make_unique<Services>(options);
}

Engine::~Engine() { Sequence::KillAll(); }

void Engine::Quit() { isQuitting = true; }

bool Engine::RunFrame(float seconds) {
  Services& s = *_services;
  const Ref<Object> scene = s.world->ActiveScene();
  const int steps = s.time.BeginFrame(seconds);
  if (!s.screen.PollEvents()) isQuitting = true;
  for (int i = 0; i < steps; ++i) {
    s.time.BeginStep();
    s.world->RunFixedStep();
    s.physics.RunStep();
    s.input.EndStep();
    s.time.EndStep();
  }
  s.ui.RunFrame();
  s.world->RunFrame();
  s.world->RunLateFrame();
  Sequence::RunAll();
  s.scenes.RunFrame();
  s.tasks->Deliver();
  s.audio.RunFrame();
  if (scene == s.world->ActiveScene()) s.screen.RunFrame();  // a new scene has yet to start
  s.ui.Prepare();
  s.tasks->RunEndOfFrame();
  s.world->EndFrame();
  s.input.EndFrame();
  Log::Flush();
  return !isQuitting;
}

void Engine::Run(const std::function<bool()>& before, float seconds) {
  if (seconds > 0) {
    while (before() && RunFrame(seconds)) {
    }
    return;
  }
  using Clock = std::chrono::steady_clock;
  constexpr auto kFrame =
      std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(1.0 / 60));
  Clock::time_point last = Clock::now() - kFrame, next = last;
  bool wasAway = false;
  while (before()) {
    next = std::max(next + kFrame, Clock::now() - kFrame);  // after a late frame, the next ones don't hurry
    std::this_thread::sleep_until(next);
    // The game stands still while the player is elsewhere. A window that is only covered goes on drawing.
    const bool isAway = _services->screen.IsInBackground() || _services->screen.IsHidden();
    if (isAway != std::exchange(wasAway, isAway)) _services->audio.SetPaused(isAway);
    if (_services->screen.IsHidden()) isQuitting |= !_services->screen.WaitUntilShown();
    const Clock::time_point now = Clock::now();
    if (!RunFrame(isAway ? 0 : std::chrono::duration<float>(now - last).count())) break;
    last = now;
  }
}

}  // namespace seaside
