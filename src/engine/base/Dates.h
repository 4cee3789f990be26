#pragma once
#include <cstdint>
#include <ctime>
#include <string>
#include <string_view>

namespace seaside {

// A moment as the device's own calendar and clock show it.
struct LocalDate {
  int year, month, day;  // from 1
  int hour, minute, second;
  int weekday;  // 0 is Sunday
};
LocalDate ToLocalDate(std::time_t time = std::time(nullptr));

// By a pattern, the same in every country: "yyyy_MM_dd_HH_mm_ss", "yyyy/MM/dd HH:mm", "M/d/yyyy h:mm:ss tt".
// A letter once is the plain number, twice has a leading zero; h counts to 12, H to 24, tt is AM or PM.
std::string FormatDate(std::string_view pattern, const LocalDate& date = ToLocalDate());

// Days since the first of January 1970 in Greenwich.
int64_t UtcDay(std::time_t time = std::time(nullptr));

}  // namespace seaside
