/*
 * Draws the town's weather at the start of each day, announces it and gives the light that it lets
 * through.
 */
#include "world/sky/WeatherManager.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/G_Time.h"
#include "engine/base/Random.h"

#include <array>

namespace seaside {

namespace {

constexpr float kRain = 0.3f;                                   // the share of rainy days
constexpr std::array<float, 3> _lightRatioList{1, 0.3f, 0.8f};  // by WeatherType

}  // namespace

std::vector<const char*> NamesOf(WeatherType) { return {"SUN_", "RAIN_", "CLOUD_", "SNOW_"}; }

void WeatherManager::OnGameStart() {
  Clock().dayUpdate.Add(InGameManager::instance, [this] { dayUpdate(); });
}

void WeatherManager::dayUpdate() {
  // Gives only rain or sun: a draw of 0.25 means rain, 0.7 sun. Other kinds can come only from a
  // call of SetTWeather.
  SetTWeather(Random::Real() <= kRain ? WeatherType::RAIN_ : WeatherType::SUN_);
}

void WeatherManager::SetTWeather(WeatherType weather) {
  // Stored before the message goes out, so that receivers who ask for the weather get the new one.
  _weather = weather;
  Send(MESSAGE_TYPE::WEATHER_CHANGED);
}

float WeatherManager::GetLightRatio() const { return _lightRatioList.at(static_cast<size_t>(_weather)); }

}  // namespace seaside
