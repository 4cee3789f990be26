#pragma once
#include "economy/WorkPlace.h"
#include "social/Worker.h"

namespace seaside {

// The role of whoever has a place to work.
class SimpleWorker : public Worker {
 public:
  Ref<WorkPlace> work_place;
  bool _isMainWorker = false;  // the place is open while this one works

  bool IsRandomRound() const { return _isRandomRound; }
  void SetIsRandomRound(bool isRandom) { _isRandomRound = isRandom; }

 private:
  bool _isRandomRound = false;
};

}  // namespace seaside
