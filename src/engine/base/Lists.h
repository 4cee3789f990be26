/*
 * Searches linearly with ==, also in plain arrays.
 */
#pragma once
#include <algorithm>
#include <iterator>

namespace seaside {

bool Contains(const auto& list, const auto& value) {
  return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

}  // namespace seaside
