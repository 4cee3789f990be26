#pragma once
#include <map>
#include <string>
#include <string_view>

namespace seaside {

// `content/tables/expected_counts.tsv`, for the content check.
struct ExpectedCounts {
  using Counts = std::map<std::string, int, std::less<>>;  // how often each value occurs

  static const Counts& Of(std::string_view where);
  // Returns the rows of the file that differ from the counted numbers.
  static void Compare(std::string_view where, const Counts& counted);
};

}  // namespace seaside
