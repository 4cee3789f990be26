#pragma once
#include <string>

namespace seaside {

// How far somebody has read a book.
struct RuntimeBookReadData {
  std::string _book_id;
  float _this_process = 0;  // 1: the whole book
  bool _has_read_finished = false;
};

}  // namespace seaside
