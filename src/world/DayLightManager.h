#pragma once
#include "core/Singleton.h"

namespace seaside {

// Sun, moon and the light of the day.
class DayLightManager : public SingletonManager<DayLightManager> {
 public:
  void Tick() {}
  void OnUpdateTimeSetters() {}
};

}  // namespace seaside
