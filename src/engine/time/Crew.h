#pragma once
#include <condition_variable>
#include <cstddef>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace seaside {

// Threads that share a piece of work with the one that calls, and sleep in between.
class Crew {
 public:
  ~Crew();
  // Calls `work` on so many threads, the calling one among them, with their numbers from 0; waits for all.
  void Run(size_t threads, const std::function<void(size_t)>& work);

 private:
  void Help(size_t number);

  std::vector<std::thread> _helpers;
  std::mutex _lock;  // for all below
  std::condition_variable _hasWork, _hasFinished;
  const std::function<void(size_t)>* _work = nullptr;
  size_t _wanted = 0, _working = 0, _round = 0;
  bool _isEnding = false;
};

}  // namespace seaside
