/*
 * Plays timed steps frame by frame, independently of the object that queued them. Play appends a
 * step to a shared State and lists that State in `all`. RunAll adds the frame's time to the listed
 * States and lets Advance run the group of side-by-side steps whose turn it is. Callbacks may add
 * steps, start sequences or kill everything meanwhile, so steps and States are held by pointer,
 * and ended entries are erased after the loop.
 */
#include "engine/time/Sequence.h"

#include "engine/base/Log.h"
#include "engine/time/Routine.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <vector>

namespace seaside {

namespace Ease {
float Linear(float share) { return share; }
float InQuad(float share) { return share * share; }
float OutQuad(float share) { return share * (2 - share); }
// `left` runs from -1 to 0, so the curve starts at 1 - 1 = 0 and ends at 1. At a share of 0.5 it
// has already reached about 1.088.
float OutBack(float share) {
  constexpr float kBeyond = 1.70158f;  // passes the goal by a tenth
  const float left = share - 1;
  return 1 + left * left * ((kBeyond + 1) * left + kBeyond);
}
// Four parabolas that meet at the goal: the curve touches 1 at shares of 1, 2, 2.5 and 2.75 parts
// of kSpan and dips to 0.75, 0.9375 and 0.984375 in between.
float OutBounce(float share) {
  constexpr float kHeight = 7.5625f, kSpan = 2.75f;
  if (share < 1 / kSpan) return kHeight * share * share;
  if (share < 2 / kSpan) return kHeight * (share - 1.5f / kSpan) * (share - 1.5f / kSpan) + 0.75f;
  if (share < 2.5f / kSpan) return kHeight * (share - 2.25f / kSpan) * (share - 2.25f / kSpan) + 0.9375f;
  return kHeight * (share - 2.625f / kSpan) * (share - 2.625f / kSpan) + 0.984375f;
}
}  // namespace Ease

namespace {
constexpr double kRounding = 1e-5;  // seconds; a sum of frame times can be this much too small
}

struct Sequence::State {
  struct Step {
    Owner owner;
    float seconds = 0;
    std::function<void()> begin;
    std::function<void(float)> play;
    Easing ease = Ease::Linear;
    bool isBeside = false;  // runs with the step before it
  };
  // Steps that run side by side last as long as the longest.
  struct Group {
    size_t end;
    double seconds;
    bool plays;
  };

  std::vector<std::unique_ptr<Step>> steps;  // stay where they are while one of them adds more
  size_t next = 0;                           // the first step of the running group
  double time = 0;                           // since that group began
  double quietUntil = 0;                     // nothing to do before, when the group only waits
  int64_t bornInFrame = -1;
  int rounds = 1;
  bool nextIsBeside = false;
  bool isRealTime = false;
  bool hasBegun = false;
  bool isListed = false;
  bool isCalling = false;
  bool isKilled = false;

  static std::vector<std::shared_ptr<State>> all;
  static int64_t clearings;  // how often all were killed

  void Kill() {
    isKilled = true;
    // A callback that kills its own sequence is itself stored in `steps`, so Advance clears them
    // after it has returned.
    if (!isCalling) steps.clear();
  }

  void Run(Step& step, const std::function<void()>& call) {
    // Just the call is dropped: the step of a destroyed owner still takes its time in the group.
    if (step.owner.IsGone()) return;
    isCalling = true;
    Guarded(call, [] { return "a sequence"; });
    isCalling = false;
  }

  // Needs next < steps.size(). Steps of 0.3 and 0.5 seconds side by side make one group of 0.5
  // seconds.
  Group NextGroup() const {
    Group group{next, 0, false};
    do {
      const Step& step = *steps[group.end++];
      group.seconds = std::max<double>(group.seconds, step.seconds);
      group.plays |= step.play != nullptr;
    } while (group.end < steps.size() && steps[group.end]->isBeside);
    return group;
  }

  // True when it has ended.
  bool Advance() {
    bool tookTime = false;  // a loop without waits runs once each frame
    while (!isKilled) {
      if (next == steps.size()) {
        // The present pass counts too: 3 falls to 2, then to 1, and the end of the third pass ends
        // the sequence.
        if (rounds == 1 || steps.empty()) break;
        if (rounds > 0) --rounds;
        next = 0;
        if (!tookTime) return false;
        tookTime = false;
      }
      const Group group = NextGroup();
      for (size_t i = next; i < group.end && !isKilled; ++i) {
        Step& step = *steps[i];
        if (!hasBegun && step.begin) Run(step, step.begin);
        if (isKilled || !step.play) continue;
        // A step shorter than its group keeps getting the share 1 until the group ends. A length
        // of 0 also takes that branch, which avoids a division by zero.
        const float share =
            time + kRounding < step.seconds ? Clamp01(static_cast<float>(time / step.seconds)) : 1;
        Run(step, [&] { step.play(step.ease(share)); });
      }
      hasBegun = time + kRounding < group.seconds;
      quietUntil = hasBegun && !group.plays ? group.seconds : 0;
      if (hasBegun && !isKilled) return false;
      // The surplus goes to the next group: a wait of 0.5 seconds that ends at 0.52 leaves 0.02,
      // so delays don't add up over many steps.
      time -= group.seconds;
      tookTime |= group.seconds > 0;
      next = group.end;
    }
    // Frees the callbacks and their captures even if a Sequence object is still kept. After a
    // normal end, Play can list the same State again.
    steps.clear();
    next = 0;
    quietUntil = 0;
    return true;
  }
};

std::vector<std::shared_ptr<Sequence::State>> Sequence::State::all;
int64_t Sequence::State::clearings = 0;

Sequence::Sequence() : _state(std::make_shared<State>()) {}

Sequence& Sequence::Wait(float seconds) { return Play(Owner(), seconds, nullptr, nullptr, Ease::Linear); }

Sequence& Sequence::Call(Owner owner, std::function<void()> call) {
  return Play(std::move(owner), 0, std::move(call), nullptr, Ease::Linear);
}

Sequence& Sequence::Play(Owner owner, float seconds, std::function<void()> begin,
                         std::function<void(float)> step, Easing ease) {
  State& state = *_state;
  if (state.isKilled) return *this;
  state.steps.push_back(
      std::make_unique<State::Step>(State::Step{std::move(owner), std::max(seconds, 0.f), std::move(begin),
                                                std::move(step), ease, state.nextIsBeside}));
  state.nextIsBeside = false;
  if (!state.isListed) {
    state.isListed = true;
    state.time = 0;
    state.bornInFrame = Time::IsRunning() ? Time::instance().FrameCount() : -1;
    State::all.push_back(_state);
  }
  return *this;
}

Sequence& Sequence::Together() {
  _state->nextIsBeside = !_state->steps.empty();
  return *this;
}

Sequence& Sequence::Repeat(int times) {
  _state->rounds = times;
  return *this;
}

Sequence& Sequence::InRealTime() {
  _state->isRealTime = true;
  return *this;
}

void Sequence::Kill() { _state->Kill(); }

bool Sequence::IsRunning() const { return _state->isListed && !_state->isKilled; }

void Sequence::RunAll() {
  const Time& time = Time::instance();
  // After KillAll the list may already hold new sequences, so its size wouldn't reveal the change;
  // this counter does.
  const int64_t clearings = State::clearings;
  const size_t count = State::all.size();  // those made meanwhile begin in the next frame
  bool hasEnded = false;
  for (size_t i = 0; i < count && clearings == State::clearings; ++i) {
    State& waiting = *State::all[i];
    const bool isNew = waiting.bornInFrame == time.FrameCount();  // this frame's time passed before it
    waiting.time += isNew ? 0 : waiting.isRealTime ? time.RealFrame() : time.Frame();
    // A killed sequence goes on to Advance even during a wait, because that takes it off the list.
    if (!waiting.isKilled && waiting.time + kRounding < waiting.quietUntil) continue;
    const std::shared_ptr<State> state = State::all[i];  // what it calls may kill all
    if (state->Advance()) {
      state->isListed = false;
      hasEnded = true;
    }
  }
  if (hasEnded) std::erase_if(State::all, [](const auto& state) { return !state->isListed; });
  Routines::RunAll();
}

void Sequence::KillAll() {
  // Swapped out first: clearing steps destroys captured objects, and a sequence started by their
  // destructors must not change the list being walked.
  std::vector<std::shared_ptr<State>> dropped;
  dropped.swap(State::all);
  ++State::clearings;
  for (const auto& state : dropped) state->Kill();
  Routines::StopAll();
}

}  // namespace seaside
