#pragma once
#include <condition_variable>
#include <cstddef>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace seaside {

// A thread pool: threads that share the calling thread's work. They sleep in between.
class Crew {
 public:
  ~Crew();
  // Runs `work` on several threads, including the calling one, each with its number from 0. Waits for all.
  void Run(size_t threads, const std::function<void(size_t)>& work);

 private:
  void Help(size_t number);

  std::vector<std::thread> _helpers;
  std::mutex _lock;  // guards everything below
  std::condition_variable _hasWork, _hasFinished;
  const std::function<void(size_t)>* _work = nullptr;
  size_t _wanted = 0, _working = 0, _round = 0;
  bool _isEnding = false;
};

}  // namespace seaside
