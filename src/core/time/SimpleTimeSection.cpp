/*
 * Tells whether a time lies before, in or after a part of the day by comparing total seconds, so a
 * day in the given time counts too.
 */
#include "core/time/SimpleTimeSection.h"

namespace seaside {

SimpleTimeSection::SimpleTimeSection(int startHour, int startMinute, int endHour, int endMinute,
                                     bool isSpanDay)
    : start(0, startHour, startMinute, 0), end(0, endHour, endMinute, 0), isSpanDay(isSpanDay) {}

SimpleTimeSection::SimpleTimeSection(int startHour, int endHour, bool isSpanDay)
    : SimpleTimeSection(startHour, 0, endHour, 0, isSpanDay) {}

int SimpleTimeSection::CheckTime(const SimpleTime& time) const {
  const int from = start.GetTotalSeconds(), to = end.GetTotalSeconds(), now = time.GetTotalSeconds();
  if (!isSpanDay) return now < from ? -1 : now > to ? 1 : 0;
  // A section from 22 to 6 takes 23:00 by the first test and 5:00 by the second.
  if (now > from || now < to) return 0;
  return now == from ? 1 : -1;
}

Json SimpleTimeSection::ArchiveSave() {
  return Json::MakeObject(
      {{"start", start.ArchiveSave()}, {"end", end.ArchiveSave()}, {"is_span_day", isSpanDay}});
}

void SimpleTimeSection::ArchiveLoad(const Json& json) {
  // SimpleTime keeps a part that the save lacks, so old values are cleared first.
  start = end = SimpleTime();
  start.ArchiveLoad(json.At("start"));
  end.ArchiveLoad(json.At("end"));
  isSpanDay = json.Get("is_span_day", isSpanDay);
}

}  // namespace seaside
