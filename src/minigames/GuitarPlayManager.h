#pragma once
#include "core/Singleton.h"

namespace seaside {

// Playing songs on the guitar.
class GuitarPlayManager : public SingletonManager<GuitarPlayManager> {
 public:
  bool IsInPlay() const { return _isInPlay; }

 private:
  bool _isInPlay = false;
};

}  // namespace seaside
