#pragma once
#include <string>

namespace seaside {

// How much of a book a character has read.
struct RuntimeBookReadData {
  std::string _book_id;
  float _this_process = 0;  // 1 is the whole book
  bool _has_read_finished = false;
};

}  // namespace seaside
