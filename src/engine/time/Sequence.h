#pragma once
#include "engine/base/Numbers.h"
#include "engine/base/Owner.h"

#include <functional>
#include <memory>

namespace seaside {

using Easing = float (*)(float share);
namespace Ease {
float Linear(float share);
float InQuad(float share);
float OutQuad(float share);  // what everything uses that names no other
float OutBack(float share);
float OutBounce(float share);
}  // namespace Ease

// A row of waits, calls and tweens that starts by itself and outlives whoever made it:
//   Sequence().Wait(0.5f).Call(this, [this] { Open(); }).Tween(panel, 0.f, 0.3f, getAlpha, setAlpha);
// A step whose owner is gone does nothing. Follows the scaled time unless told otherwise.
// Keep the value only to kill it, or to ask whether it still runs.
class Sequence {
 public:
  Sequence();

  Sequence& Wait(float seconds);
  Sequence& Call(std::function<void()> call) { return Call(Owner(), std::move(call)); }
  Sequence& Call(Owner owner, std::function<void()> call);
  // Moves a value to `goal`; where it starts is read when the tween starts.
  template <class T, class Get, class Set>
  Sequence& Tween(Owner owner, T goal, float seconds, Get get, Set set, Easing ease = Ease::OutQuad) {
    auto start = std::make_shared<T>();
    return Play(
        owner, seconds, [start, get] { *start = get(); },
        [start, goal, set](float share) { set(Lerp(*start, goal, share)); }, ease);
  }
  // `step` hears the eased share, 0 to 1 (a bouncing ease leaves that range).
  Sequence& Play(Owner owner, float seconds, std::function<void()> begin,
                 std::function<void(float share)> step, Easing ease = Ease::OutQuad);
  // The next step runs beside the one before it instead of after it.
  Sequence& Together();
  Sequence& Repeat(int times = -1);  // all steps so often, -1: for ever
  Sequence& InRealTime();

  void Kill();
  bool IsRunning() const;

  // For the engine: moves all on by this frame, routines too. A new one begins in the frame that made it.
  static void RunAll();
  // For the end of a game: drops all that is pending, routines too. Safe inside any callback.
  static void KillAll();

 private:
  struct State;
  std::shared_ptr<State> _state;
};

}  // namespace seaside
