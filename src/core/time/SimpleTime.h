#pragma once
#include "core/save/ArchiveInterface.h"

#include <string>

namespace seaside {

// A duration or a time of day.
class SimpleTime : public ArchiveInterface {
 public:
  SimpleTime() = default;
  explicit SimpleTime(int seconds);
  SimpleTime(int day, int hour, int minute, int second);

  // The single parts. Setting one doesn't normalise the others.
  int Day = 0, Hour = 0, Minute = 0, Second = 0;

  int GetTotalSeconds() const;
  void UpdateTime();  // normalises the parts; a negative total gives parts that are 0 or negative
  void AddTime(const SimpleTime& other);
  void AddSeconds(int seconds);
  SimpleTime GetCopy() const;
  static SimpleTime LerpSimpleTime(const SimpleTime& start, const SimpleTime& end, float t);
  std::string GetFormatDHM() const;
  std::string GetFormatHMTime() const;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

}  // namespace seaside
