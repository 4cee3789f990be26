/*
 * Reads how often each value should occur in the content and compares that with numbers that a
 * caller has counted. Of finds the expected counts for one place, and Compare logs an error for
 * each value whose two numbers differ.
 */
#include "tables/ExpectedCounts.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/tables/TableFile.h"

#include <set>

namespace seaside {

const ExpectedCounts::Counts& ExpectedCounts::Of(std::string_view where) {
  // The file is read on the first call only, so later changes to it aren't seen. A count that
  // can't be read is refused and gets no entry; if a place and value occur twice, the later row
  // wins.
  static const std::map<std::string, Counts, std::less<>> all = [] {
    std::map<std::string, Counts, std::less<>> read;
    TableFile file(Files::Content() / "tables/expected_counts.tsv", {"where", "value", "count"});
    while (file.Next()) {
      int count = 0;
      if (const CellFault fault = ReadCell(file.Cell(2), count))
        file.Refuse(2, fault);
      else
        read[std::string(file.Cell(0))][std::string(file.Cell(1))] = count;
    }
    return read;
  }();
  // Static because the function returns a reference, which must outlive the call.
  static const Counts none;
  const auto found = all.find(where);
  return found == all.end() ? none : found->second;
}

void ExpectedCounts::Compare(std::string_view where, const Counts& counted) {
  const Counts& expected = Of(where);
  // The values of both sides are needed: with a:2, b:1 expected and a:2, c:3 counted, b is
  // reported as 1 against 0 and c as 0 against 3.
  std::set<std::string> values;
  for (const Counts* counts : {&expected, &counted})
    for (const auto& [value, count] : *counts) values.insert(value);
  const auto in = [](const Counts& counts, const std::string& value) {
    const auto found = counts.find(value);
    return found == counts.end() ? 0 : found->second;
  };
  for (const std::string& value : values)
    if (const int now = in(counted, value); now != in(expected, value))
      Log::Error("expected_counts.tsv: \"" + std::string(where) + "\" \"" + value + "\" says " +
                 std::to_string(in(expected, value)) + ", but there are " + std::to_string(now));
}

}  // namespace seaside
