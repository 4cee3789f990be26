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
float OutQuad(float share);  // the default easing
float OutBack(float share);
float OutBounce(float share);
}  // namespace Ease

// A series of waits, calls and tweens. It starts by itself and doesn't need the object that created it:
//   Sequence().Wait(0.5f).Call(this, [this] { Open(); }).Tween(panel, 0.f, 0.3f, getAlpha, setAlpha);
// A step is skipped if its owner was destroyed. Time is scaled, unless set otherwise. Keep the object only to
// stop the sequence, or to check whether it is still running.
class Sequence {
 public:
  Sequence();

  Sequence& Wait(float seconds);
  Sequence& Call(Owner owner, std::function<void()> call);
  Sequence& Call(void (*call)()) { return Call(Owner(), call); }  // captures nothing
  // Moves a value to `goal`. The starting value is read when the tween begins.
  template <class T, class Get, class Set>
  Sequence& Tween(Owner owner, T goal, float seconds, Get get, Set set, Easing ease = Ease::OutQuad) {
    auto start = std::make_shared<T>();
    return Play(
        owner, seconds, [start, get] { *start = get(); },
        [start, goal, set](float share) { set(Lerp(*start, goal, share)); }, ease);
  }
  // `step` gets the eased share, from 0 to 1; some easings exceed that range.
  Sequence& Play(Owner owner, float seconds, std::function<void()> begin,
                 std::function<void(float share)> step, Easing ease = Ease::OutQuad);
  // The next step runs at the same time as the previous one.
  Sequence& Together();
  Sequence& Repeat(int times = -1);  // repeats all steps; -1 means for ever
  Sequence& InRealTime();

  void Kill();
  bool IsRunning() const;

  // Called by the engine: advances all sequences and routines by this frame. New ones begin in the same
  // frame.
  static void RunAll();
  // Call it at the end of a game: stops all sequences and routines. This is safe inside any callback.
  static void KillAll();

 private:
  struct State;
  std::shared_ptr<State> _state;
};

}  // namespace seaside
