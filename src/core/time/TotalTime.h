#pragma once
#include "core/save/ArchiveInterface.h"

#include <string>

namespace seaside {

// A date and time of the game, as save slots store and show it.
class TotalTime : public ArchiveInterface {
 public:
  TotalTime() = default;
  TotalTime(int year, int month, int day, int hour, int minute)
      : year(year), month(month), day(day), hour(hour), minute(minute) {}

  int year = 0, month = 0, day = 0, hour = 0, minute = 0;

  std::string ToStr() const;
  bool IsBefore(const TotalTime& other) const;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

}  // namespace seaside
