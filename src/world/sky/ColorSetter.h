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

// Changes the colour of something with the darkness: 0 is full daylight, 1 full night. Gradients run over
// that.
class ColorSetter : public Component {
 public:
  virtual void UpdateColor(float val) = 0;
  void Describe(Fields& fields) override;

 protected:
  // For kinds that may switch from day to night at once.
  float Sided(float val) const { return _isTwoSide ? (val > _sideVal ? 1.f : 0.f) : val; }

 private:
  bool _isTwoSide = false;
  float _sideVal = 0.5f;
};

// The light of everything that stands in no place of its own: that of the SceneLight on its object.
class AmbientColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;

 private:
  Gradient _light_grdient;
};

// The light of an open place, and the haze that lies over it by as much as its colour is opaque.
class MatColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;

 private:
  Gradient _tint_gradient, _fog_gradient;
  Ref<SceneLight> _mat;
};

// One of the lights of a room. They stand side by side, and the room is as bright as all of them together.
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

// Gives as much light as there are lamps on in its place.
class RoomLight : public Light2DColorSetter {
 public:
  void UpdateColor(float val) override;

 private:
  Ref<BaseScene> _ownscene;
  std::optional<float> _this_room_light_on;
};

// A lamp or a fire out of doors: the glow on its object.
class LightColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;

 private:
  Gradient _light_grdient;
  float intensity_start = 0, intensity_end = 1;
};

// How strongly a beam of light shines.
class SpotLightColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;

 private:
  Ref<SpriteRenderer> _mat;
  float _lightPowerStart = 0, _lightPowerEnd = 1;
};

// The camera on its object shows the colours of light a little richer, by so many percent.
class PostprocessColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  float Saturation_start = 12, Saturation_end = 22;
  float _saturation = 0;
  std::vector<std::pair<Ref<SceneLight>, Color>> _lights;  // and how they are for all others
};

// A place sounds different at night: one sound fades out, and the other one in.
class AmbienceSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  Ref<AudioSource> _source;  // begins with the one of the day
  bool _isNight = false;
  float _volume = 0;
  std::string _clip_night;  // by night, that of the day
  float _volume_night = 0;
};

// Pictures that come and go with the light. Without a list, those on its object and below.
class SpriteColorSetter : public ColorSetter {
 public:
  void UpdateColor(float val) override;
  void getRenders();
  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  Gradient _col_gradient;
  std::vector<Ref<SpriteRenderer>> _render_list;
  std::string _requiredFateMark;  // until the story sets it, they look as by day
  bool _onlyUseAlpha = true;
};

}  // namespace seaside
