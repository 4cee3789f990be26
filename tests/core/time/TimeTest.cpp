/*
 * Checks the calendar arithmetic of G_Time with its events and weekdays, and the plain time values
 * and day sections beside it. Years, months and days count from zero, so month 1, day 28 is the
 * 29th of February. Dates are put in and read out as arrays, which lets a test compare all six
 * units at once.
 */
#include "core/time/G_Time.h"
#include "core/time/SimpleTimeSection.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"

#include <gtest/gtest.h>

#include <array>

namespace seaside {
namespace {

using Date = std::array<int, 6>;  // year, month, day, hour, minute, second

void Set(G_Time& time, const Date& date) {
  time.SetYear(date[0]);
  time.SetMonth(date[1]);
  time.SetDay(date[2]);
  time.SetHour(date[3]);
  time.SetMinute(date[4]);
  time.SetSecond(date[5]);
}

Date DateOf(const G_Time& time) {
  return {time.Year(), time.Month(), time.Day(), time.Hour(), time.Minute(), time.Second()};
}

TEST(G_Time, AnAdvanceTellsEachUnitThatChangedOnce) {
  struct Case {
    Date from;
    float seconds;
    Date to;
    std::string events;
  };
  // Events come from the smallest unit to the largest, and a unit whose value is the same
  // afterwards stays silent: 3600 s tell just the hour. Years 0, 4 and 400 have a 29th of
  // February, 1 and 100 do not. Fractions of a second are dropped, so 150.9 s add 2 min 30 s and
  // turn 10:15:30 into 10:18:00.
  const Case cases[] = {
      {{3, 11, 30, 23, 59, 59}, 1, {4, 0, 0, 0, 0, 0}, "second minute hour day month year "},
      {{0, 1, 28, 23, 59, 59}, 1, {0, 2, 0, 0, 0, 0}, "second minute hour day month season "},
      {{1, 1, 27, 23, 59, 59}, 1, {1, 2, 0, 0, 0, 0}, "second minute hour day month season "},
      {{0, 2, 30, 23, 59, 59}, 1, {0, 3, 0, 0, 0, 0}, "second minute hour day month "},
      {{4, 1, 27, 23, 59, 59}, 1, {4, 1, 28, 0, 0, 0}, "second minute hour day "},
      {{100, 1, 27, 23, 59, 59}, 1, {100, 2, 0, 0, 0, 0}, "second minute hour day month season "},
      {{400, 1, 27, 23, 59, 59}, 1, {400, 1, 28, 0, 0, 0}, "second minute hour day "},
      {{0, 0, 0, 10, 15, 30}, 3600, {0, 0, 0, 11, 15, 30}, "hour "},
      {{0, 0, 0, 10, 15, 30}, 86400, {0, 0, 1, 10, 15, 30}, "day "},
      {{0, 0, 0, 10, 15, 30}, 150.9f, {0, 0, 0, 10, 18, 0}, "second minute "},
      {{0, 0, 0, 10, 15, 30}, 0.9f, {0, 0, 0, 10, 15, 30}, ""},
  };
  for (const Case& c : cases) {
    G_Time time;
    // The date is set before the listeners are added, so that they record nothing but the advance.
    Set(time, c.from);
    std::string events;
    const std::pair<Event<>*, const char*> all[] = {
        {&time.onSeasonUpdate, "season "}, {&time.yearUpdate, "year "}, {&time.monthUpdate, "month "},
        {&time.dayUpdate, "day "},         {&time.hourUpdate, "hour "}, {&time.minuteUpdate, "minute "},
        {&time.secondUpdate, "second "}};
    for (const auto& [event, name] : all) event->Add(Owner(), [&events, name = name] { events += name; });
    time.addSeconds(c.seconds);
    EXPECT_EQ(DateOf(time), c.to);
    EXPECT_EQ(events, c.events);
    // The stamp counts the seconds that were added; setting the date leaves it alone.
    EXPECT_EQ(time.SecondTimeStamp(), static_cast<int>(c.seconds));
  }
}

// Also from dates that no calendar has, as an old save may hold them.
TEST(G_Time, AJumpEndsWhereSingleSecondsDo) {
  // The fixed seed makes a failing round, named by its index, come back in the next run.
  Random::Seed(1);
  for (int i = 0; i < 2000; ++i) {
    // Month 12, day 100, minute 70 and second -70 are within these ranges, so the carrying has to
    // agree for them too.
    const Date from = {Random::Int(0, 5),  Random::Int(0, 12), Random::Int(0, 100),
                       Random::Int(0, 30), Random::Int(0, 70), Random::Int(-70, 70)};
    const int seconds = Random::Int(1, 200);
    G_Time jump, steps;
    Set(jump, from);
    Set(steps, from);
    jump.addSeconds(static_cast<float>(seconds));
    for (int second = 0; second < seconds; ++second) steps.addSeconds(1);
    ASSERT_EQ(DateOf(jump), DateOf(steps)) << i;
    ASSERT_EQ(jump.WeekDay(), steps.WeekDay());
  }
}

TEST(G_Time, EveryYearBeginsOnTheSameWeekday) {
  G_Time time;
  // The first day of a year gets weekday 2 here. Month 1 begins 31 days later, (2 + 31) % 7 = 5,
  // and month 11 after 334 days, (2 + 334) % 7 = 0. The 366 days of year 0 do not shift year 1.
  FromJson(time, Json::MakeObject({{"baseWeekDay", 2}}), nullptr, "clock");
  for (const auto& [month, weekday] : {std::pair(0, 2), {1, 5}, {11, 0}}) {
    Set(time, {1, month, 0, 0, 0, 0});
    time.updateTime();
    EXPECT_EQ(time.WeekDay(), weekday);
  }
}

TEST(G_Time, AFailingListenerKeepsNothingFromTheOthers) {
  Log::SetPrinted(LogLevel::Exception);
  G_Time time;
  int heard = 0;
  time.secondUpdate.Add([] { throw std::runtime_error("late"); });
  time.secondUpdate.Add(Owner(), [&heard] { ++heard; });
  time.hourUpdate.Add(Owner(), [&heard] { ++heard; });
  // 3601 s change the second and the hour but leave the minute at 0. So 2 means that both the
  // second listener after the throwing one and the hour listener were called.
  time.addSeconds(3601);
  EXPECT_EQ(heard, 2);
}

TEST(SimpleTimeSection, KnowsWhatIsBeforeInsideAndAfter) {
  // The first section includes both its ends, 8:00:00 and 17:00:00. The second runs over midnight
  // and leaves both ends out: 22:00:00 is still outside, 22:00:01 is inside, and 6:00:00 is
  // outside again.
  const SimpleTimeSection day(8, 17, false), night(22, 6, true);
  struct Case {
    const SimpleTimeSection& section;
    SimpleTime time;
    // -1 is before the section, 0 inside and 1 after it.
    int place;
  };
  const Case cases[] = {
      {day, {0, 7, 59, 59}, -1},  {day, {0, 8, 0, 0}, 0},     {day, {0, 17, 0, 0}, 0},
      {day, {0, 17, 0, 1}, 1},    {night, {0, 22, 0, 0}, 1},  {night, {0, 22, 0, 1}, 0},
      {night, {0, 0, 0, 0}, 0},   {night, {0, 5, 59, 59}, 0}, {night, {0, 6, 0, 0}, -1},
      {night, {0, 12, 0, 0}, -1},
  };
  for (const Case& c : cases) EXPECT_EQ(c.section.CheckTime(c.time), c.place) << c.time.GetTotalSeconds();
}

TEST(SimpleTime, CarriesInterpolatesAndReads) {
  const auto parts = [](const SimpleTime& time) {
    return std::array{time.Day, time.Hour, time.Minute, time.Second};
  };
  // 61 s carry one minute, the resulting 62 minutes one hour, and the resulting 26 hours one day,
  // which leaves 1 day 02:02:01.
  EXPECT_EQ(parts({0, 25, 61, 61}), (std::array{1, 2, 2, 1}));
  // A negative total keeps its sign in each part instead of borrowing from the day.
  EXPECT_EQ(parts(SimpleTime(-3601)), (std::array{0, -1, 0, -1}));
  const SimpleTime from(0, 10, 0, 0), to(0, 12, 0, 0);
  // t is held within 0 and 1: -3 gives the start, 10:00 or 600 minutes, and 7 the end, 12:00 or
  // 720. A quarter of the two hours gives 10:30.
  for (const auto& [t, minutes] : {std::pair(0.25f, 630), {-3.f, 600}, {7.f, 720}})
    EXPECT_EQ(SimpleTime::LerpSimpleTime(from, to, t).GetTotalSeconds(), minutes * 60);
  EXPECT_EQ(SimpleTime(0, 0, 5, 0).GetFormatHMTime(), "12:05 AM");
  EXPECT_EQ(SimpleTime(0, 12, 30, 0).GetFormatHMTime(), "12:30 PM");
  // A time with nothing set has a text of its own; otherwise year, month and day are shown counted
  // from 1, so month 2 is written as 3.
  EXPECT_EQ(TotalTime().ToStr(), "初始存档");
  EXPECT_EQ(TotalTime(0, 2, 14, 8, 5).ToStr(), "第1年3月15日 08点05分");
}

}  // namespace
}  // namespace seaside
