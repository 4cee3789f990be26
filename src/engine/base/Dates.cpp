/*
 * Splits a time into calendar fields, writes such fields by a pattern, and numbers days in UTC.
 * FormatDate takes the pattern in runs of one repeated letter, and the length of a run is the
 * least number of digits.
 */
#include "engine/base/Dates.h"

namespace seaside {

LocalDate ToLocalDate(std::time_t time) {
  std::tm local{};
  ::localtime_r(&time, &local);
  return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour,
          local.tm_min,         local.tm_sec,     local.tm_wday};
}

std::string FormatDate(std::string_view pattern, const LocalDate& date) {
  std::string out;
  for (size_t i = 0; i < pattern.size();) {
    const char letter = pattern[i];
    const size_t end = std::min(pattern.find_first_not_of(letter, i), pattern.size());
    const size_t count = end - i;
    i = end;
    int number;
    switch (letter) {
      case 'y':
        number = date.year;
        break;
      case 'M':
        number = date.month;
        break;
      case 'd':
        number = date.day;
        break;
      case 'H':
        number = date.hour;
        break;
      case 'h':
        // Hours 0 and 12 both give 12, and 13 gives 1.
        number = date.hour % 12 == 0 ? 12 : date.hour % 12;
        break;
      case 'm':
        number = date.minute;
        break;
      case 's':
        number = date.second;
        break;
      case 't':
        // The length of the run doesn't matter here: "t" and "tt" give the same.
        out += date.hour < 12 ? "AM" : "PM";
        continue;
      default:
        out.append(count, letter);
        continue;
    }
    const std::string digits = std::to_string(number);
    // Only pads, never cuts: "yy" still writes all four digits of 2024.
    if (digits.size() < count) out.append(count - digits.size(), '0');
    out += digits;
  }
  return out;
}

int64_t UtcDay(std::time_t time) {
  constexpr int64_t kDay = 24 * 60 * 60;
  // Division rounds towards zero, so times before 1970 need one day less: -1 second gives 0 - 1 =
  // -1. Exactly -86400 has no remainder and stays -1.
  return time / kDay - (time % kDay < 0 ? 1 : 0);
}

}  // namespace seaside
