#pragma once
#include "engine/draw/Curve.h"
#include "engine/scene/Component.h"
#include "world/WorldRect.h"

#include <string>
#include <vector>

namespace seaside {

enum class WeatherType;

// A part of the sky or the sea that changes with the time of day. Curves and gradients run over the day, from
// 0 to 1.
class TimeSetter : public Component {
 public:
  static std::vector<Ref<TimeSetter>> Active();

  virtual void Init() {}  // may be called again
  virtual void updateTime(int daySeconds) = 0;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual void dayUpdate() {}
  // Makes `dayUpdate` run this many seconds after the start of each day, when the day's weather is known.
  void FollowDays(float delay);
  static WeatherType Weather();
};

// Rises and sets within a range around its parent object. Visible only in fine weather.
class SkyBody : public TimeSetter {
 protected:
  void MoveTo(float share);  // `share`: how much of the path from rise to set is done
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
  void ShowPhase();

  std::vector<std::string> _moon_sprite_list;  // one for each day of the month
  int _phaseOf = -1;                           // the day whose picture is shown
};

// The sea's surface. The tide raises and lowers it twice a day.
class Sea : public TimeSetter {
 public:
  WorldRect SeaRect() const;
  float ThisTidalHeight() const;  // in world coordinates
  float GetTidalHeightRatioVal() const { return _tidalHeightRatioVal; }

  void updateTime(int daySeconds) override;
  void Describe(Fields& fields) override;

 private:
  WorldRect _rect_sea;  // relative to the object
  bool _useTidal = false;
  float _tidalMinHeight = 0, _tidalMaxHeight = 0;
  bool _tidalHeightsAreSceneRelative = false;  // the heights are relative to the place, else to the world
  Curve _curve;
  float _tidalHeightRatioVal = 0;
};

// Shows white clouds in fine weather and dark ones in any other.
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

// The glow around the sun when it is low.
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

// Shows the rain in a window of a room.
class WindowWeather : public TimeSetter {
 public:
  void updateTime(int daySeconds) override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _rain;
};

// The hands of a clock in the town. They point up at twelve, and go clockwise in mirrored rooms too.
class ClockHands : public TimeSetter {
 public:
  void updateTime(int daySeconds) override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _hourHand, _minuteHand;
};

}  // namespace seaside
