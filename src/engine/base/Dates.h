#pragma once
#include <cstdint>
#include <ctime>
#include <string>
#include <string_view>

namespace seaside {

// A date and time of the device's calendar and clock.
struct LocalDate {
  int year, month, day;  // from 1
  int hour, minute, second;
  int weekday;  // 0 is Sunday
};
LocalDate ToLocalDate(std::time_t time = std::time(nullptr));

// Formats a date by a pattern: "yyyy_MM_dd_HH_mm_ss", "yyyy/MM/dd HH:mm", "M/d/yyyy h:mm:ss tt". A doubled
// letter adds a leading zero. h counts to 12, H to 24, and tt is AM or PM. The result doesn't depend on the
// system's language.
std::string FormatDate(std::string_view pattern, const LocalDate& date = ToLocalDate());

// The days since 1 January 1970, in UTC.
int64_t UtcDay(std::time_t time = std::time(nullptr));

}  // namespace seaside
