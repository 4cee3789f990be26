/*
 * Passes jobs to worker threads and brings them back to the main thread. Run queues a job in
 * `waiting`; a worker moves it out, does the work without holding the lock and puts it in
 * `finished`; Deliver then calls `done` in the order of asking. If there are no workers, Deliver
 * does the work itself. The lock guards what both sides touch, while the other fields of State
 * belong to the main thread.
 */
#include "engine/time/Tasks.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <system_error>
#include <thread>
#include <vector>

namespace seaside {

namespace {

// Workers return finished jobs, so that everything that a job holds is freed on the main thread.
struct Job {
  Owner owner;
  std::function<void()> work, done;
  int64_t number = 0;  // in the order asked for
};
using JobPointer = std::unique_ptr<Job>;

// An exception that left a thread's function would end the program, so the barrier has to be here.
void Work(Job& job) {
  Guarded([&] { job.work(); }, [] { return "work on another thread"; });
}

}  // namespace

struct Tasks::State {
  int mostWorkers = 0;
  bool waits = false;
  int64_t newest = 0, ripe = 0;  // jobs up to `ripe` were asked for in an earlier frame
  std::vector<std::thread> workers;
  struct EndOfFrame {
    Owner owner;
    std::function<void()> call;
  };
  std::vector<EndOfFrame> atEndOfFrame;

  std::mutex lock;  // for all below
  std::condition_variable hasWork, hasFinished;
  std::deque<JobPointer> waiting;
  std::vector<JobPointer> finished;
  std::vector<std::function<void()>> posted;
  int working = 0;
  bool isEnding = false;

  // If not even one thread can be started, `workers` stays empty and Deliver runs the jobs.
  void AddWorker() {
    if (static_cast<int>(workers.size()) >= mostWorkers) return;
    try {
      workers.emplace_back([this] { RunWorker(); });
    } catch (const std::system_error&) {
      mostWorkers = static_cast<int>(workers.size());  // the system allows no more threads
    }
  }

  void RunWorker() {
    std::unique_lock guard(lock);
    while (true) {
      hasWork.wait(guard, [this] { return isEnding || !waiting.empty(); });
      // Jobs that are still waiting are dropped without running.
      if (isEnding) return;
      RunOne(guard);
    }
  }

  // Needs the lock held and a job waiting, and returns with the lock held. `working` rises before
  // the unlock, so that Deliver doesn't take a job in progress for a finished one.
  void RunOne(std::unique_lock<std::mutex>& guard) {
    JobPointer job = std::move(waiting.front());
    waiting.pop_front();
    ++working;
    guard.unlock();
    Work(*job);
    guard.lock();
    --working;
    finished.push_back(std::move(job));
    hasFinished.notify_all();
  }
};

Tasks::Tasks(int workers) : _state(std::make_unique<State>()) { _state->mostWorkers = workers; }

Tasks::~Tasks() {
  {
    // Without the lock, a worker could miss the change between testing its condition and falling
    // asleep.
    const std::lock_guard guard(_state->lock);
    _state->isEnding = true;
  }
  _state->hasWork.notify_all();
  for (std::thread& worker : _state->workers) worker.join();
}

void Tasks::SetWaiting(bool waits) { _state->waits = waits; }

// Call it on the main thread, because `newest` and `workers` are used without the lock.
void Tasks::Run(Owner owner, std::function<void()> work, std::function<void()> done) {
  auto job = std::make_unique<Job>(Job{std::move(owner), std::move(work), std::move(done), ++_state->newest});
  size_t busy;
  {
    const std::lock_guard guard(_state->lock);
    _state->waiting.push_back(std::move(job));
    busy = _state->waiting.size() + static_cast<size_t>(_state->working);
  }
  // With two workers busy, a new job makes this 3 > 2, and a third thread starts if the limit
  // allows it.
  if (busy > _state->workers.size()) _state->AddWorker();
  _state->hasWork.notify_one();
}

void Tasks::Post(std::function<void()> call) {
  const std::lock_guard guard(_state->lock);
  _state->posted.push_back(std::move(call));
}

void Tasks::AtEndOfFrame(Owner owner, std::function<void()> call) {
  _state->atEndOfFrame.push_back({std::move(owner), std::move(call)});
}

void Tasks::Deliver() {
  std::vector<JobPointer> jobs;
  std::vector<std::function<void()>> posted;
  {
    std::unique_lock guard(_state->lock);
    if (_state->workers.empty())
      while (!_state->waiting.empty() && _state->waiting.front()->number <= _state->ripe)
        _state->RunOne(guard);
    else if (_state->waits)
      _state->hasFinished.wait(guard, [this] { return _state->waiting.empty() && _state->working == 0; });
    // With `ripe` at 4, job 5 stays here even if it has finished. A later call hands it out, once
    // `ripe` has reached 5.
    std::erase_if(_state->finished, [&](JobPointer& job) {
      if (job->number > _state->ripe) return false;
      jobs.push_back(std::move(job));
      return true;
    });
    posted.swap(_state->posted);
  }
  std::sort(jobs.begin(), jobs.end(), [](const auto& a, const auto& b) { return a->number < b->number; });
  // The lock is free by now, so these calls may use Post or Run without a deadlock.
  for (const auto& call : posted) Guarded(call, [] { return "a call from another thread"; });
  for (const JobPointer& job : jobs)
    if (job->done && !job->owner.IsGone()) Guarded(job->done, [] { return "the end of a task"; });
  // Set after the callbacks, so that jobs they asked for are ripe for the next call.
  _state->ripe = _state->newest;
}

void Tasks::RunEndOfFrame() {
  std::vector<State::EndOfFrame> calls;
  // Calls added while these run go to the emptied list and wait for the next frame's end.
  calls.swap(_state->atEndOfFrame);
  for (const auto& [owner, call] : calls)
    if (!owner.IsGone()) Guarded(call, [] { return "the end of the frame"; });
}

}  // namespace seaside
