#pragma once
#include "core/time/SimpleTime.h"
#include "core/time/TotalTime.h"
#include "engine/base/Event.h"

namespace seaside {

class Fields;

enum class Season { SPRING_, SUMMER_, FALL_, WINTER_ };

// A calendar clock that counts whole game seconds. Months and days start at 0, and weekday 0 is Monday.
class G_Time {
 public:
  // Each of these runs at most once for an advance, if its unit has changed, in this order.
  Event<> secondUpdate, minuteUpdate, hourUpdate, dayUpdate, monthUpdate, yearUpdate, onSeasonUpdate;

  int Year() const { return _year; }
  int Month() const { return _month; }
  int Day() const { return _day; }
  int Hour() const { return _hour; }
  int Minute() const { return _minute; }
  int Second() const { return _second; }
  int WeekDay() const { return _thisWeekDay; }
  int SecondTimeStamp() const { return _secondTimeStamp; }
  // These only store the value: they call no event and change no other unit.
  void SetYear(int value) { _year = value; }
  void SetMonth(int value) { _month = value; }
  void SetDay(int value) { _day = value; }
  void SetHour(int value) { _hour = value; }
  void SetMinute(int value) { _minute = value; }
  void SetSecond(int value) { _second = value; }
  void SetWeekDay(int value) { _thisWeekDay = value; }
  void SetSecondTimeStamp(int value) { _secondTimeStamp = value; }

  void addSeconds(float seconds);
  void updateTime();
  void UseSecondStamp(int stamp);
  void DirectSetTime(int hour, int minutes);
  SimpleTime ToSimpleTime(bool withDay = false) const;
  TotalTime GetTotalTime() const;
  Season GetSeason() const;

  void Describe(Fields& fields);

 private:
  int _year = 0, _month = 0, _day = 0, _hour = 0, _minute = 0, _second = 0;
  int _baseWeekDay = 0, _thisWeekDay = 0;
  float fsecond = 0;
  int _secondTimeStamp = 0;
};

}  // namespace seaside
