/*
 * Keeps a span of time as day, hour, minute and second, and does its arithmetic in whole seconds.
 * The constructors bring the parts into range through UpdateTime; adding, copying and
 * interpolating go to a total and build a new value from it. Loading and direct writes to the
 * parts skip that step.
 */
#include "core/time/SimpleTime.h"

#include "core/GText.h"
#include "engine/base/Numbers.h"

namespace seaside {

SimpleTime::SimpleTime(int seconds) : SimpleTime(0, 0, 0, seconds) {}

SimpleTime::SimpleTime(int day, int hour, int minute, int second)
    : Day(day), Hour(hour), Minute(minute), Second(second) {
  UpdateTime();
}

int SimpleTime::GetTotalSeconds() const {
  // The sum is made in 64 bits, as 24856 days alone are more seconds than an int holds.
  return Wrap32(Day * int64_t{86400} + Hour * int64_t{3600} + Minute * int64_t{60} + Second);
}

void SimpleTime::UpdateTime() {
  const int total = GetTotalSeconds();
  // 90061 gives 1 day, 1 hour, 1 minute and 1 second.
  Day = total / 86400;
  Hour = total % 86400 / 3600;
  Minute = total % 3600 / 60;
  Second = total % 60;
}

void SimpleTime::AddTime(const SimpleTime& other) { AddSeconds(other.GetTotalSeconds()); }

void SimpleTime::AddSeconds(int seconds) { *this = SimpleTime(Wrap32(int64_t{GetTotalSeconds()} + seconds)); }

SimpleTime SimpleTime::GetCopy() const { return SimpleTime(GetTotalSeconds()); }

SimpleTime SimpleTime::LerpSimpleTime(const SimpleTime& start, const SimpleTime& end, float t) {
  const auto from = static_cast<float>(start.GetTotalSeconds());
  const auto to = static_cast<float>(end.GetTotalSeconds());
  return SimpleTime(Truncate(Lerp(from, to, Clamp01(t))));
}

std::string SimpleTime::GetFormatDHM() const {
  return GText::GFormat("{0}天{1}时{2}分", {Day, Hour, Minute});
}

std::string SimpleTime::GetFormatHMTime() const {
  // Hours 0 and 12 both show as 12, and 13 as 1.
  const int hour = Hour % 12 == 0 ? 12 : Hour % 12;
  return GText::GFormat("{0}:{1}{2} {3}", {hour, Minute / 10, Minute % 10, Hour < 12 ? "AM" : "PM"});
}

Json SimpleTime::ArchiveSave() {
  return Json::MakeObject({{"day", Day}, {"hour", Hour}, {"minute", Minute}, {"seconds", Second}});
}

void SimpleTime::ArchiveLoad(const Json& json) {
  Day = json.Get("day", Day);
  Hour = json.Get("hour", Hour);
  Minute = json.Get("minute", Minute);
  Second = json.Get("seconds", Second);
}

}  // namespace seaside
