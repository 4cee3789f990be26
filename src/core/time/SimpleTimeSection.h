#pragma once
#include "core/time/SimpleTime.h"

namespace seaside {

// A part of the day, from one time to another. `isSpanDay` must be set if it includes midnight.
class SimpleTimeSection : public ArchiveInterface {
 public:
  SimpleTimeSection() = default;
  SimpleTimeSection(int startHour, int startMinute, int endHour, int endMinute, bool isSpanDay);
  SimpleTimeSection(int startHour, int endHour, bool isSpanDay);

  SimpleTime start, end;
  bool isSpanDay = false;

  int CheckTime(const SimpleTime& time) const;  // -1: before it, 0: inside, 1: after it
  bool CheckIsInSection(const SimpleTime& time) const { return CheckTime(time) == 0; }

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

}  // namespace seaside
