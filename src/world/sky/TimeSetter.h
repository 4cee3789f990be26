#pragma once
#include "engine/draw/Curve.h"
#include "engine/scene/Component.h"
#include "world/WorldRect.h"

#include <string>
#include <vector>

namespace seaside {

enum class WeatherType;

// A part of the sky or the sea that changes with the time of day. Curves and gradients run over the day, 0
// to 1.
class TimeSetter : public Component {
 public:
  virtual void Init() {}  // may be called again
  virtual void updateTime(int daySeconds) = 0;

 protected:
  virtual void dayUpdate() {}
  // From now on `dayUpdate` runs so many seconds into each day, when its weather is known.
  void FollowDays(float delay);
  static WeatherType Weather();
};

// Rises and sets within a range around the object that it belongs to. Only seen in fine weather.
class SkyBody : public TimeSetter {
 protected:
  void MoveTo(float share);  // of its way
  void dayUpdate() override;
  void DescribeAs(Fields& fields, const std::string& name);

  Ref<Object> _body;

 private:
  float _min_x = 0, _max_x = 0, _min_height = 0, _max_height = 0;
  Curve _posXCurve, _posCurve;
  Gradient _colGradient;
};

class Sun : public SkyBody {
 public:
  void Init() override;
  void updateTime(int daySeconds) override;
  void Describe(Fields& fields) override;
};

class Moon : public SkyBody {
 public:
  void Init() override;
  void updateTime(int daySeconds) override;
  void Describe(Fields& fields) override;

 private:
  void dayUpdate() override;

  std::vector<std::string> _moon_sprite_list;  // by the day of the month
};

// The sea's surface, which the tide lifts and lowers twice a day.
class Sea : public TimeSetter {
 public:
  WorldRect SeaRect() const;
  float ThisTidalHeight() const;  // in the world
  float GetTidalHeightRatioVal() const { return _tidalHeightRatioVal; }

  void updateTime(int daySeconds) override;
  void Describe(Fields& fields) override;

 private:
  WorldRect _rect_sea;  // from its object
  bool _useTidal = false;
  float _tidalMinHeight = 0, _tidalMaxHeight = 0;
  bool _tidalHeightsAreSceneRelative = false;  // they count from the place that it belongs to
  Curve _curve;
  float _tidalHeightRatioVal = 0;
};

// White clouds in fine weather, and dark ones in any other.
class Cloud : public TimeSetter {
 public:
  void ApplyWeather(WeatherType weather);

  void Init() override;
  void updateTime(int daySeconds) override;
  void Describe(Fields& fields) override;

 private:
  void dayUpdate() override { ApplyWeather(Weather()); }

  std::vector<Ref<Object>> _clouds, _darkCoulds;
  Gradient _alphaGradient;
};

// The light around the sun, low above the horizon.
class Glow : public TimeSetter {
 public:
  void Init() override;
  void updateTime(int daySeconds) override;
  void Describe(Fields& fields) override;

 private:
  void dayUpdate() override;

  Ref<Object> _sun_glow;
  Gradient _glowColGradient;
};

}  // namespace seaside
