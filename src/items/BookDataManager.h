#pragma once
#include <string>
#include <vector>

namespace seaside {

// The books and what is learned from them.
class BookDataManager {
 public:
  void Init(const std::vector<std::string>&) {}
};

}  // namespace seaside
