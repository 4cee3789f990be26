/*
 * Turns one darkness value into light, glow, sound and picture colours. Active setters register in
 * a file-wide list, and Active returns them to the caller that runs UpdateColor. Several pass the
 * value through Sided and then into a gradient or a Lerp between a start and an end. Room lamps
 * work together: each setter shines into a Light2D, which adds up its siblings and sets the room's
 * SceneLight. The camera's setter also acts around each drawing, changing the lights and then
 * putting them back.
 */
#include "world/sky/ColorSetter.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(AmbientColorSetter);
REGISTER_COMPONENT(MatColorSetter);
REGISTER_COMPONENT(Light2D);
REGISTER_COMPONENT(RoomLight);
REGISTER_COMPONENT(Light2DColorSetter);
REGISTER_COMPONENT(LightColorSetter);
REGISTER_COMPONENT(SpotLightColorSetter);
REGISTER_COMPONENT(PostprocessColorSetter);
REGISTER_COMPONENT(AmbienceSetter);
REGISTER_COMPONENT(SpriteColorSetter);

std::vector<ColorSetter*> activeSetters;

// The result is opaque whatever the alphas of the inputs are; MatColorSetter uses the haze's alpha
// as the share.
Color Mix(Color from, Color to, float share) {
  return {Lerp(from.r, to.r, share), Lerp(from.g, to.g, share), Lerp(from.b, to.b, share), 1};
}

// Moves each channel away from the grey of the same colour. With a share of 0.2, (1, 0.5, 0) has
// the grey 0.595 and becomes (1.081, 0.481, 0). Only the lower end is cut off, so a channel can
// exceed 1.
Color Saturated(Color color, float share) {
  const float grey = 0.3f * color.r + 0.59f * color.g + 0.11f * color.b;
  const auto part = [&](float own) { return std::max(own + (own - grey) * share, 0.f); };
  return {part(color.r), part(color.g), part(color.b), color.a};
}

}  // namespace

// Returns a new list, so setters that turn on or off during a caller's loop don't change what it
// walks through.
std::vector<Ref<ColorSetter>> ColorSetter::Active() { return {activeSetters.begin(), activeSetters.end()}; }
void ColorSetter::OnEnable() { activeSetters.push_back(this); }
void ColorSetter::OnDisable() { std::erase(activeSetters, this); }
void ColorSetter::Describe(Fields& fields) { FIELDS(_isTwoSide, _sideVal); }

void AmbientColorSetter::UpdateColor(float val) {
  if (const auto light = Host().Get<SceneLight>()) light->SetTint(_light_grdient.At(Sided(val)));
}

void AmbientColorSetter::Describe(Fields& fields) {
  ColorSetter::Describe(fields);
  FIELDS(_light_grdient);
}

void MatColorSetter::UpdateColor(float val) {
  if (!_mat) return;
  const Color fog = _fog_gradient.At(Sided(val));
  // A haze alpha of 0 leaves the plain tint, 1 replaces it by the haze colour.
  _mat->SetTint(Mix(_tint_gradient.At(Sided(val)), fog, fog.a));
}

void MatColorSetter::Describe(Fields& fields) {
  ColorSetter::Describe(fields);
  FIELDS(_tint_gradient, _fog_gradient, _mat);
}

// The lights of a room

void Light2D::Shine(Color color, float intensity) {
  const Color given{color.r * intensity, color.g * intensity, color.b * intensity, 1};
  // The same light as before changes nothing in the sum, so the walk over the siblings is saved.
  if (given == _given) return;
  // Stored before the loop, which reads this light's share back from here like that of its
  // siblings.
  _given = given;
  if (!_room) _room = Host().GetAbove<SceneLight>();
  if (!_room) return;
  Color sum{0, 0, 0, 1};
  for (const Object* object : Host().Parent()->Children()) {
    const Ref<Light2D> light = object->Get<Light2D>();
    if (!light || !light->IsActive()) continue;
    sum = {sum.r + light->_given.r, sum.g + light->_given.g, sum.b + light->_given.b, 1};
  }
  // Cut off only after adding up: two lamps with a red of 0.7 each give the room 1, not 1.4.
  _room->SetTint({Clamp01(sum.r), Clamp01(sum.g), Clamp01(sum.b), 1});
}

// A plain lamp shines with its full share. RoomLight overrides this to pass the share of lamps
// that are on, and uses the value without Sided.
void Light2DColorSetter::UpdateColor(float val) { Shine(Sided(val), 1); }

void Light2DColorSetter::Shine(float val, float share) {
  if (!_light) _light = Host().Get<Light2D>();
  if (_light)
    _light->Shine(_light_grdient.At(val), share * Lerp(intensity_start, intensity_end, Clamp01(val)));
}

void Light2DColorSetter::Describe(Fields& fields) {
  ColorSetter::Describe(fields);
  FIELDS(_light_grdient, intensity_start, intensity_end);
}

void RoomLight::UpdateColor(float val) {
  if (!_ownscene) _ownscene = Host().GetAbove<BaseScene>();
  if (!_ownscene) return;
  if (!_ownscene->IsShow()) return _this_room_light_on.reset();  // it will be lit when it is seen
  constexpr float kStep = 0.5f;  // a lamp goes on in two updates, a fifth of a second
  const float lamps = _ownscene->LightOnRatio();
  // After the reset above, value_or starts from the target itself, so a room that has just come
  // into view has its lamps right at once. Only changes while it is shown go step by step.
  _this_room_light_on = Approach(_this_room_light_on.value_or(lamps), lamps, kStep);
  Shine(val, *_this_room_light_on);
}

// Lights out of doors, and the camera

void LightColorSetter::UpdateColor(float val) {
  const Ref<SpriteRenderer> light = Host().Get<SpriteRenderer>();
  if (!light) return;
  Color color = _light_grdient.At(Sided(val));
  // Replaces the gradient's own alpha, so the strength of the glow comes from the two intensities
  // alone.
  color.a = Lerp(intensity_start, intensity_end, Clamp01(Sided(val)));
  light->SetTint(color);
}

void LightColorSetter::Describe(Fields& fields) {
  ColorSetter::Describe(fields);
  FIELDS(_light_grdient, intensity_start, intensity_end);
}

void SpotLightColorSetter::UpdateColor(float val) {
  if (!_mat) return;
  // Starts from the present tint so that only the alpha changes.
  Color tint = _mat->Tint();
  tint.a = Lerp(_lightPowerStart, _lightPowerEnd, Clamp01(Sided(val)));
  _mat->SetTint(tint);
}

void SpotLightColorSetter::Describe(Fields& fields) {
  ColorSetter::Describe(fields);
  FIELDS(_mat, _lightPowerStart, _lightPowerEnd);
}

void PostprocessColorSetter::OnWake() {
  Camera& camera = *Host().Get<Camera>();
  // Works as a pair with onDrawn below: the tints are raised just before this camera draws and
  // restored right after, so other cameras get the plain colours.
  camera.onDraw.Add(this, [this, nextLook = 0.0]() mutable {
    if (const double now = Time::instance().RealNow();
        now >= nextLook) {  // the search goes through the whole world
      nextLook = now + 0.5;
      _lights.clear();
      for (const Ref<SceneLight>& light : World::instance().All<SceneLight>())
        _lights.emplace_back(light, Color());
    }
    // The inner assignment saves the plain tint, which onDrawn needs, before the raised one is
    // set. A light may have gone since the last search, hence the test.
    for (auto& [light, tint] : _lights)
      if (light) light->SetTint(Saturated(tint = light->Tint(), _saturation));
  });
  camera.onDrawn.Add(this, [this] {
    for (auto& [light, tint] : _lights)
      if (light) light->SetTint(tint);
  });
}

void PostprocessColorSetter::UpdateColor(float val) {
  constexpr int kPeople = 100;  // their sorting order: before a lit window, black hair stays black
  const float dark = Clamp01(val);
  // The two ends are percentages: halfway between 12 and 22 is 17, stored as 0.17.
  _saturation = Lerp(Saturation_start, Saturation_end, dark) / 100;
  const Ref<BaseScene> place =
      BaseSceneManager::instance ? BaseSceneManager::instance->GetMainPlayerScene() : nullptr;
  const Ref<SceneLight> light = place ? place->SceneMat() : nullptr;
  Host().Get<Camera>()->SetBloom({.threshold = Lerp(bloom_threshold_start, bloom_threshold_end, dark),
                                  .intensity = Lerp(bloom_intensity_start, bloom_intensity_end, dark),
                                  .softKnee = Lerp(bloom_soft_start, bloom_soft_end, dark),
                                  .light = light ? light->Tint() : Color(),
                                  .below = kPeople});
}

void PostprocessColorSetter::Describe(Fields& fields) {
  ColorSetter::Describe(fields);
  FIELDS(bloom_threshold_start, bloom_threshold_end, bloom_intensity_start, bloom_intensity_end,
         bloom_soft_start, bloom_soft_end, Saturation_start, Saturation_end);
}

// Sounds

void AmbienceSetter::OnWake() {
  // Takes the volume from the scene as the day's volume, before UpdateColor starts to change it.
  if (_source) _volume = _source->Volume();
}

void AmbienceSetter::UpdateColor(float val) {
  constexpr float kNightfall = 0.85f, kFade = 0.1f;  // as values of the daylight; a rainy noon is brighter
  if (!_source) return;
  // Runs only when the value crosses nightfall. Clip and volume are swapped together, so the two
  // night fields hold whichever sound isn't in use, and the next crossing swaps them back.
  if (const bool isNight = val > kNightfall; isNight != _isNight) {
    _isNight = isNight;
    const bool wasPlaying = _source->IsPlaying();
    const std::string before = _source->Clip() ? _source->Clip()->id : "";
    _source->SetClip(Sounds::instance().Get(_clip_night));
    _clip_night = before;
    std::swap(_volume, _volume_night);
    // A source that was silent stays silent with its new clip.
    if (wasPlaying) _source->Play();
  }
  // The volume is 0 at nightfall and full from 0.1 away on either side: 0.8 gives half, 0.75 and
  // 0.95 give all of it. A gradual change thus swaps the clips while they can hardly be heard.
  _source->SetVolume(_volume * Clamp01(std::abs(val - kNightfall) / kFade));
}

void AmbienceSetter::Describe(Fields& fields) {
  ColorSetter::Describe(fields);
  FIELDS(_source, _clip_night, _volume_night);
}

// Pictures

void SpriteColorSetter::OnWake() {
  if (_render_list.empty()) getRenders();
}

void SpriteColorSetter::getRenders() { _render_list = Host().AllBelow<SpriteRenderer>(Inactive::Include); }

void SpriteColorSetter::UpdateColor(float val) {
  // The manager is tested before the story is asked, so without a running game a required mark
  // counts as missing.
  const bool isLit =
      _requiredFateMark.empty() || (InGameManager::instance && Story().HasMark(_requiredFateMark));
  if (!isLit) val = 0;
  // Only the gradient lookup is saved when the value repeats; the pictures are still set on each
  // call.
  if (_colorFor != val) _color = _col_gradient.At(val);
  _colorFor = val;
  for (const Ref<SpriteRenderer>& renderer : _render_list) {
    if (!renderer) continue;
    const Color own = renderer->Tint();
    renderer->SetTint(_onlyUseAlpha ? Color{own.r, own.g, own.b, _color.a} : _color);
  }
}

void SpriteColorSetter::Describe(Fields& fields) {
  ColorSetter::Describe(fields);
  FIELDS(_col_gradient, _render_list, _requiredFateMark, _onlyUseAlpha);
  // The gradient may have just been changed, and the same value would otherwise keep the colour
  // found in the old one.
  _colorFor.reset();
}

}  // namespace seaside
