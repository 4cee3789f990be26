#pragma once
#include <map>
#include <string>
#include <string_view>

namespace seaside {

// `content/tables/expected_counts.tsv`, for the content check.
struct ExpectedCounts {
  using Counts = std::map<std::string, int, std::less<>>;  // by value

  static const Counts& Of(std::string_view where);
  // Names each row of the file that differs from what was counted.
  static void Compare(std::string_view where, const Counts& counted);
};

}  // namespace seaside
