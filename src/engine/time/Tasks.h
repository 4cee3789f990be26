#pragma once
#include "engine/base/Owner.h"
#include "engine/base/Service.h"

#include <functional>
#include <memory>

namespace seaside {

// Runs work on other threads and reports the results on the main thread. Other threads must not use game
// objects.
class Tasks : public Service<Tasks> {
 public:
  // The threads are created for the first task. Without workers, the tasks run between frames.
  explicit Tasks(int workers = 3);
  ~Tasks();

  // Runs `work` on another thread, then `done` on the main thread in a later frame, never inside this call.
  // Exceptions of `work` are logged, and `done` still runs. `done` is skipped if the owner was destroyed.
  void Run(Owner owner, std::function<void()> work, std::function<void()> done);
  // Can be called on any thread: runs `call` on the main thread, together with the results of loads.
  void Post(std::function<void()> call);
  // Runs `call` at the end of this frame, after drawing.
  void AtEndOfFrame(Owner owner, std::function<void()> call);

  // Whether frames wait for all running tasks. The results then arrive in the same frame in every run, as
  // play scripts require.
  void SetWaiting(bool waits);

  // For the engine.
  void Deliver();
  void RunEndOfFrame();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
