#pragma once
#include "engine/draw/Curve.h"
#include "engine/scene/Component.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace seaside {

class AudioSource;
class BaseScene;
class SceneLight;
class SpriteRenderer;

// Changes a colour with the darkness: 0 is full daylight, 1 full night. Gradients run from 0 to 1.
class ColorSetter : public Component {
 public:
  static std::vector<Ref<ColorSetter>> Active();  // in the order in which they became active

  virtual void UpdateColor(float val) = 0;
  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  // Returns 0 or 1 for setters that switch from day to night at once, else `val` itself.
  float Sided(float val) const { return _isTwoSide ? (val > _sideVal ? 1.f : 0.f) : val; }

 private:
  bool _isTwoSide = false;
  float _sideVal = 0.5f;
};

// Sets the SceneLight on the same object, which lights everything that belongs to no place.
class AmbientColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;

 private:
  Gradient _light_grdient;
};

// Sets the light of an open place, and its haze. The alpha of the haze colour is the strength of the haze.
class MatColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;

 private:
  Gradient _tint_gradient, _fog_gradient;
  Ref<SceneLight> _mat;
};

// One of several lights of a room. The room gets the sum of their light.
class Light2D : public Component {
 public:
  void Shine(Color color, float intensity);

 private:
  Color _given{0, 0, 0, 1};
  Ref<SceneLight> _room;
};

class Light2DColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;

 protected:
  void Shine(float val, float share);

 private:
  Gradient _light_grdient;
  float intensity_start = 1, intensity_end = 1;
  Ref<Light2D> _light;
};

// A room's light. Its strength depends on how many lamps are on in the place.
class RoomLight : public Light2DColorSetter {
 public:
  void UpdateColor(float val) override;

 private:
  Ref<BaseScene> _ownscene;
  std::optional<float> _this_room_light_on;
};

// Sets the glow of an outdoor lamp or fire on the same object.
class LightColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;

 private:
  Gradient _light_grdient;
  float intensity_start = 0, intensity_end = 1;
};

// Sets the strength of a light beam.
class SpotLightColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;

 private:
  Ref<SpriteRenderer> _mat;
  float _lightPowerStart = 0, _lightPowerEnd = 1;
};

// Sets how the picture of the camera on the same object glows, and raises the saturation of the light in it
// by a percentage.
class PostprocessColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  float bloom_threshold_start = 1, bloom_threshold_end = 0.86f;
  float bloom_intensity_start = 12, bloom_intensity_end = 18;
  float bloom_soft_start = 0.5f, bloom_soft_end = 1;
  float Saturation_start = 12, Saturation_end = 22;
  float _saturation = 0;
  std::vector<std::pair<Ref<SceneLight>, Color>> _lights;  // each light, and its colour for the other cameras
};

// Changes a place's background sound at night: one sound fades out and the other in.
class AmbienceSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  Ref<AudioSource> _source;  // starts with the day's clip
  bool _isNight = false;
  float _volume = 0;
  std::string _clip_night;  // by night it holds the day's clip: the two are swapped
  float _volume_night = 0;
};

// Fades pictures with the light. Without a list it takes all pictures on and below its object.
class SpriteColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void getRenders();
  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  Gradient _col_gradient;
  std::optional<float> _colorFor;  // the value for which `_color` was found: for most of a day it is the same
  Color _color;
  std::vector<Ref<SpriteRenderer>> _render_list;
  std::string _requiredFateMark;  // until the story has this mark, the pictures look as by day
  bool _onlyUseAlpha = true;
};

}  // namespace seaside
