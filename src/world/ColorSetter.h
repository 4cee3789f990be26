#pragma once
#include "engine/draw/Curve.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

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
  float _this_room_light_on = 0;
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
