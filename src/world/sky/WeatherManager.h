#pragma once
#include <vector>

namespace seaside {

enum class WeatherType { SUN_, RAIN_, CLOUD_, SNOW_ };
std::vector<const char*> NamesOf(WeatherType);

// The weather of the whole town. It is drawn at random each day.
class WeatherManager {
 public:
  void OnGameStart();

  WeatherType TWeather() const { return _weather; }
  void SetTWeather(WeatherType weather);  // sends WEATHER_CHANGED even if the weather stays the same
  // The share of the daylight that the weather lets through. Throws for snow, which has no value.
  float GetLightRatio() const;

 private:
  void dayUpdate();

  WeatherType _weather = WeatherType::SUN_;
};

}  // namespace seaside
