#pragma once
#include <vector>

namespace seaside {

enum class WeatherType { SUN_, RAIN_, CLOUD_, SNOW_ };
std::vector<const char*> NamesOf(WeatherType);

// The weather of the whole town, drawn anew each day.
class WeatherManager {
 public:
  void OnGameStart();

  WeatherType TWeather() const { return _weather; }
  void SetTWeather(WeatherType weather);  // told each time, also when it stays the same
  // How much of the daylight gets through. Throws for snow, which has none.
  float GetLightRatio() const;

 private:
  void dayUpdate();

  WeatherType _weather = WeatherType::SUN_;
};

}  // namespace seaside
