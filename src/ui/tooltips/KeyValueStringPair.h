#pragma once
#include <string>

namespace seaside {

// A line of information: a name and a text.
struct KeyValueStringPair {
  std::string key, value;
  void SetVal(std::string newKey, std::string newValue) {
    key = std::move(newKey);
    value = std::move(newValue);
  }
};

}  // namespace seaside
