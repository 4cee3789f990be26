#pragma once
#include "core/Singleton.h"
#include "core/time/SimpleTime.h"
#include "engine/draw/Curve.h"

#include <vector>

namespace seaside {

class TimeSetter;

// Turns the time of day into darkness, from 0 in full daylight to 1 at night, for the colour setters, and
// moves sky and sea. Both know only those that are active, until they are told to look again.
class DayLightManager : public SingletonManager<DayLightManager> {
 public:
  void StartUse() override;
  void Tick();

  void UpdateDayLight(int daySeconds);
  void UpdateTimeSetter(int daySeconds);
  void OnUpdateTimeSetters();  // others are seen, or there are new ones

  void Describe(Fields& fields) override;

 private:
  float Darkness(int daySeconds) const;

  Curve night_curve;                      // over a dusk; a dawn goes through it backwards
  SimpleTime night_start, night_end;      // dusk
  SimpleTime unnight_start, unnight_end;  // dawn
  float _darkness = 0;
  std::vector<Ref<TimeSetter>> _allTimeSetters;
};

}  // namespace seaside
