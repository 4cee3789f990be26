/*
 * Turns the clock's date into one number: year 2, month 3, day 4 gives 2154.
 */
#include "social/StyleMirrorSystem.h"

#include "core/ClockManager.h"

namespace seaside {

int StyleMirrorSystem::GetCurrentDayKey() {
  if (!ClockManager::instance) return 0;
  const G_Time& time = ClockManager::instance->G_Time();
  return time.Year() * 1000 + time.Month() * 50 + time.Day();
}

}  // namespace seaside
