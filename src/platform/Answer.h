#pragma once
#include "engine/base/Owner.h"

#include <functional>
#include <string>

namespace seaside {

// The answer of a service outside the game: a value, or the reason for a failure.
template <class T>
struct Answer {
  T value = {};
  std::string error = {};  // the message; empty after success
  int code = 0;            // the service's number for the error

  bool Succeeded() const { return error.empty(); }
};
struct Nothing {};

// A callback for the answer. It runs on the main thread in a later frame, unless its owner was destroyed.
template <class T>
using Done = std::function<void(const Answer<T>&)>;

}  // namespace seaside
