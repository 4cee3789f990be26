/*
 * Keeps a date and time of day together with a running count of seconds. addSeconds advances both
 * in small steps, lets updateTime carry full units upwards, and calls the events once the final
 * time is set, so listeners see the end of the advance. The plain setters carry nothing;
 * updateTime must follow them to settle the units and the weekday.
 */
#include "core/time/G_Time.h"

#include "core/GlobalDefinition.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"

#include <numeric>

namespace seaside {

namespace {

// If a listener throws, the others and the next events are still called.
void Fire(const Event<>& event, const char* name) {
  event.ForEach([name](const Event<>::Listener& listener) {
    Guarded(listener, [name] { return std::string("clock: ") + name; });
  });
}

}  // namespace

void G_Time::addSeconds(float seconds) {
  const int year = _year, month = _month, day = _day, hour = _hour, minute = _minute, second = _second;
  fsecond += seconds;
  // Adding 1.6 to a kept 0.7 makes two steps and keeps 0.3. A negative amount doesn't turn the
  // clock back: it stays in `fsecond` and is made up for by later advances.
  int steps = std::max(Truncate(fsecond), 0);
  fsecond -= static_cast<float>(steps);
  // Advances by the rest of a minute at once, but by a single second at first and after each change of the
  // date.
  for (bool isSettled = false; steps > 0;) {
    // From second 50, 100 steps within a day are taken as 1, 9, 60 and 30.
    const int step = isSettled ? std::min(steps, 60 - _second) : 1;
    const int today = _day;
    _second += step;
    _secondTimeStamp = Wrap32(int64_t{_secondTimeStamp} + step);
    steps -= step;
    updateTime();
    isSettled = _day == today;
  }
  const bool isOtherDay = _day != day;
  // Compares the values before and after: 60 seconds added at once run minuteUpdate, but not
  // secondUpdate.
  if (_second != second) Fire(secondUpdate, "second");
  if (_minute != minute) Fire(minuteUpdate, "minute");
  if (_hour != hour) Fire(hourUpdate, "hour");
  if (isOtherDay) Fire(dayUpdate, "day");
  if (_month != month) Fire(monthUpdate, "month");
  if (_year != year) Fire(yearUpdate, "year");
  if (isOtherDay && _day == 0 && _month % 3 == 2) Fire(onSeasonUpdate, "season");
}

void G_Time::updateTime() {
  const bool isLeapYear = _year % 4 == 0 && (_year % 100 != 0 || _year % 400 == 0);
  const auto& lengths =
      isLeapYear ? GlobalDefinition::monthDayDict_Run : GlobalDefinition::monthDayDict_Normal;
  // Comes before any unit is changed, and before the month is used as an index.
  if (_month < 0 || _month > 11) throw std::out_of_range("there is no month " + std::to_string(_month));

  int64_t carry = 0;
  // Keeps the remainder and hands on the rest, in 64 bits so that the sum can't overflow. From
  // zero, 90061 seconds become second 1, minute 1, hour 1 and one day.
  const auto settle = [&carry](int& unit, int size) {
    const int64_t all = unit + carry;
    unit = static_cast<int>(all % size);
    carry = all / size;
  };
  settle(_second, 60);
  settle(_minute, 60);
  settle(_hour, 24);
  // Divides by the length of the present month alone, so it is exact only while the days run over
  // by no more than one month, as in the steps of addSeconds.
  settle(_day, lengths[_month]);
  settle(_month, 12);
  _year = Wrap32(_year + carry);

  const int daysBefore = std::accumulate(lengths, lengths + std::max(_month, 0), 0);
  // The year isn't part of the sum, so each year starts on the same weekday.
  _thisWeekDay = (_day + daysBefore + _baseWeekDay) % 7;
}

// The carry is added to the minutes, hours and date already there; they are not reset first.
void G_Time::UseSecondStamp(int stamp) {
  _secondTimeStamp = _second = stamp;
  updateTime();
}

void G_Time::DirectSetTime(int hour, int minutes) {
  // Needs the old hour and minute, so it comes before they are replaced. The day stays: from 22:00
  // to 6:00 the stamp goes back by 57600.
  _secondTimeStamp += (minutes - _minute) * 60 + (hour - _hour) * 3600;
  _hour = hour;
  _minute = minutes;
}

SimpleTime G_Time::ToSimpleTime(bool withDay) const {
  return SimpleTime(withDay ? _day : 0, _hour, _minute, _second);
}

TotalTime G_Time::GetTotalTime() const { return TotalTime(_year, _month, _day, _hour, _minute); }

Season G_Time::GetSeason() const {
  if (_month >= 2 && _month <= 4) return Season::SPRING_;
  if (_month >= 5 && _month <= 7) return Season::SUMMER_;
  if (_month >= 8 && _month <= 10) return Season::FALL_;
  return Season::WINTER_;
}

void G_Time::Describe(Fields& fields) {
  fields("year", _year);
  fields("month", _month);
  fields("day", _day);
  fields("hour", _hour);
  fields("minute", _minute);
  fields("second", _second);
  fields("baseWeekDay", _baseWeekDay);
  fields.Read("weekDay", [this] { return _thisWeekDay; });
  fields.Read("secondTimeStamp", [this] { return _secondTimeStamp; });
}

}  // namespace seaside
