#pragma once
#include "engine/base/Owner.h"
#include "engine/base/Service.h"

#include <functional>
#include <memory>

namespace seaside {

// Work beside the game, and its way back. Nothing of the game is touched off the main thread.
class Tasks : public Service<Tasks> {
 public:
  explicit Tasks(int workers = 3);  // made when there is work; without any, it is done between frames
  ~Tasks();

  // Runs `work` on another thread, then `done` on the main thread in a later frame, never inside this call.
  // What `work` throws is logged, and `done` still runs. Dropped when the owner is gone.
  void Run(Owner owner, std::function<void()> work, std::function<void()> done);
  // From any thread: runs `call` on the main thread when loads are delivered.
  void Post(std::function<void()> call);
  // At the end of this frame, after drawing.
  void AtEndOfFrame(Owner owner, std::function<void()> call);

  // Whether a frame waits for all work that is under way. Then results come in the same frame in every run,
  // as play scripts need it.
  void SetWaiting(bool waits);

  // For the engine.
  void Deliver();
  void RunEndOfFrame();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
