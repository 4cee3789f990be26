#pragma once
#include "engine/scene/Component.h"

namespace seaside {

enum class WeatherType;

// A part of the sky or the sea that changes with the time of day.
class TimeSetter : public Component {
 public:
  virtual void Init() {}
  virtual void updateTime(int) {}  // seconds of the day
};

class Sun : public TimeSetter {};
class Moon : public TimeSetter {};
class Sea : public TimeSetter {};
class Cloud : public TimeSetter {
 public:
  void ApplyWeather(WeatherType) {}
};
class Glow : public TimeSetter {};

}  // namespace seaside
