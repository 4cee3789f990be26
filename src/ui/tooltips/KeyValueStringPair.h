#pragma once
#include <string>

namespace seaside {

// A line of information: what it is about, and what there is to say.
struct KeyValueStringPair {
  std::string key, value;
  void SetVal(std::string newKey, std::string newValue) {
    key = std::move(newKey);
    value = std::move(newValue);
  }
};

}  // namespace seaside
