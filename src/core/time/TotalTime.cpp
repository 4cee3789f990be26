/*
 * Turns a game date into text, orders two of them and saves them; year, month and day count from 0
 * but are shown from 1.
 */
#include "core/time/TotalTime.h"

#include "core/GText.h"
#include "core/GlobalDefinition.h"

#include <tuple>

namespace seaside {

std::string TotalTime::ToStr() const {
  if (!year && !month && !day && !hour && !minute) return GText::GetLocalizeText("初始存档");
  const auto twoDigits = [](int value) { return GlobalDefinition::formatTime(std::to_string(value), 2); };
  return GText::GFormat("第{0}年{1}月{2}日 {3}点{4}分",
                        {year + 1, month + 1, day + 1, twoDigits(hour), twoDigits(minute)});
}

bool TotalTime::IsBefore(const TotalTime& other) const {
  // The first part that differs decides, from the year down to the minute; equal dates aren't
  // before each other.
  return std::tie(year, month, day, hour, minute) <
         std::tie(other.year, other.month, other.day, other.hour, other.minute);
}

Json TotalTime::ArchiveSave() {
  return Json::MakeObject(
      {{"year", year}, {"month", month}, {"day", day}, {"hour", hour}, {"minute", minute}});
}

void TotalTime::ArchiveLoad(const Json& json) {
  year = json.Get("year", year);
  month = json.Get("month", month);
  day = json.Get("day", day);
  // Unlike the date, hour and minute have no fallback value here.
  hour = json.At("hour").AsInt();
  minute = json.At("minute").AsInt();
}

}  // namespace seaside
