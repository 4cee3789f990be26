/*
 * Shares a job between the calling thread and helpers that sleep between rounds. Run() publishes
 * the job under the lock, raises _round and wakes the helpers; the last one to finish lets it
 * return.
 */
#include "engine/time/Crew.h"

namespace seaside {

Crew::~Crew() {
  {
    const std::lock_guard guard(_lock);
    _isEnding = true;
  }
  _hasWork.notify_all();
  for (std::thread& helper : _helpers) helper.join();
}

void Crew::Run(size_t threads, const std::function<void(size_t)>& work) {
  if (threads > 1) {
    const std::lock_guard guard(_lock);
    while (_helpers.size() + 1 < threads)
      _helpers.emplace_back([this, number = _helpers.size() + 1] { Help(number); });
    _work = &work;
    _wanted = _working = threads - 1;
    ++_round;
    _hasWork.notify_all();
  }
  work(0);
  if (threads <= 1) return;
  std::unique_lock guard(_lock);
  _hasFinished.wait(guard, [this] { return _working == 0; });
}

void Crew::Help(size_t number) {
  std::unique_lock guard(_lock);
  for (size_t last = 0;;) {
    _hasWork.wait(guard, [&] { return _isEnding || _round != last; });
    if (_isEnding) return;
    last = _round;
    // After a round with four threads, one with two makes helpers 2 and 3 skip; they aren't
    // counted in _working.
    if (number > _wanted) continue;
    guard.unlock();
    (*_work)(number);
    guard.lock();
    if (--_working == 0) _hasFinished.notify_one();
  }
}

}  // namespace seaside
