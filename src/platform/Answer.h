#pragma once
#include "engine/base/Owner.h"

#include <functional>
#include <string>

namespace seaside {

// What a service outside the game answers: a value, or why there is none.
template <class T>
struct Answer {
  T value = {};
  std::string error = {};  // in words; empty when it succeeded
  int code = 0;            // the service's own number for the error

  bool Succeeded() const { return error.empty(); }
};
struct Nothing {};

// Hears the answer on the main thread in a later frame, unless its owner is gone by then.
template <class T>
using Done = std::function<void(const Answer<T>&)>;

}  // namespace seaside
