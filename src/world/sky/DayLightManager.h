#pragma once
#include "core/Singleton.h"
#include "core/time/SimpleTime.h"
#include "engine/draw/Curve.h"

namespace seaside {

// Turns the time of day into darkness, from 0 in full daylight to 1 at night, for the colour setters, and
// moves the sky and the sea.
class DayLightManager : public SingletonManager<DayLightManager> {
 public:
  void StartUse() override;
  void Tick();

  void UpdateDayLight(int daySeconds);
  void UpdateTimeSetter(int daySeconds);

  void Describe(Fields& fields) override;

 private:
  float Darkness(int daySeconds) const;

  Curve night_curve;                      // the darkness during the dusk; the dawn uses it backwards
  SimpleTime night_start, night_end;      // the dusk
  SimpleTime unnight_start, unnight_end;  // the dawn
  float _darkness = 0;
};

}  // namespace seaside
