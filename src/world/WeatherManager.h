#pragma once
namespace seaside {

enum class WeatherType { SUN_, RAIN_, CLOUD_, SNOW_ };

// The weather, drawn anew each day.
class WeatherManager {
 public:
  void OnGameStart() {}
  WeatherType TWeather() const { return _weather; }

 private:
  WeatherType _weather = WeatherType::SUN_;
};

}  // namespace seaside
