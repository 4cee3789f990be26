/*
 * Runs coroutines across frames. Start() runs a routine at once up to its first pause, and
 * RunAll() resumes those whose pause is over, counting each call as a frame. Pauses until the end
 * of the frame go through Tasks instead. Ended routines are only marked, and RunAll() erases them
 * after its loop.
 */
#include "engine/time/Routine.h"

#include "engine/base/Log.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"

#include <vector>

namespace seaside {

struct Routines::Running {
  Owner owner;
  Routine routine;
  int64_t pausedInFrame = -1;
  bool hasEnded = false;

  Pause& CurrentPause() { return routine._handle.promise().pause; }

  static void Resume(const std::shared_ptr<Running>& running) {
    if (running->hasEnded || running->owner.IsGone()) return void(running->hasEnded = true);
    const auto handle = running->routine._handle;
    Guarded([&] { handle.resume(); }, [] { return "a routine"; });
    // The routine may have called StopAll() itself; a plain assignment would undo that mark.
    running->hasEnded |= handle.done();
    if (running->hasEnded) return;
    running->pausedInFrame = Time::instance().FrameCount();
    if (running->CurrentPause().isEndOfFrame)
      Tasks::instance().AtEndOfFrame(running->owner, [running] { Resume(running); });
  }

  bool IsDue() {
    const Time& time = Time::instance();
    Pause& pause = CurrentPause();
    if (pause.isEndOfFrame || pausedInFrame == time.FrameCount()) return false;
    if (pause.until) return pause.until();
    pause.seconds -= time.Frame();
    return --pause.frames <= 0 && pause.seconds < 1e-5;  // frames may add up to a hair less
  }
};

std::vector<std::shared_ptr<Routines::Running>> Routines::all;

void Routines::Start(Owner owner, Routine routine) {
  all.push_back(std::make_shared<Running>(Running{std::move(owner), std::move(routine)}));
  // Passes its own pointer, because the routine may start others or stop all, and a reference into
  // `all` would then dangle.
  Running::Resume(std::shared_ptr(all.back()));
}

void Routines::RunAll() {
  if (all.empty()) return;
  const std::vector<std::shared_ptr<Running>> running = all;  // they may start others, or stop all
  for (const auto& each : running) {
    if (each->owner.IsGone()) each->hasEnded = true;
    if (each->hasEnded) continue;
    bool isDue = false;
    Guarded([&] { isDue = each->IsDue(); }, [] { return "what a routine waits for"; });
    if (isDue) Running::Resume(each);
  }
  std::erase_if(all, [](const auto& each) { return each->hasEnded; });
}

void Routines::StopAll() {
  std::vector<std::shared_ptr<Running>> stopped;
  stopped.swap(all);
  // RunAll()'s copy and waiting end-of-frame tasks may still hold these, and the mark keeps them
  // from resuming.
  for (const auto& each : stopped) each->hasEnded = true;
}

}  // namespace seaside
