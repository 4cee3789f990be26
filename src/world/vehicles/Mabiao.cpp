/*
 * Shows the dashboard of the vehicle that the player is in. MabiaoManager creates one dashboard at
 * a time below its own object and fits its place and size to the camera. SceneMabiao reads the
 * vehicle anew in each frame for the lamps, needles, mileage and light signs, and its two buttons
 * act on that vehicle. The on and off signs are not part of the frame update: they change only
 * when OnUpdateOnOffStatus is called.
 */
#include "world/vehicles/Mabiao.h"

#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "player/PlayerController.h"
#include "ui/cells/CellParts.h"
#include "world/objects/ClickableItem.h"
#include "world/vehicles/VehicleBase.h"

#include <numbers>
#include <ranges>

namespace seaside {

namespace {

REGISTER_COMPONENT(SceneMabiao);
REGISTER_COMPONENT(MabiaoManager);
constexpr float kNearSize = 3, kFarSize = 5;  // of the camera

Ref<VehicleBase> PlayersVehicle() { return Hero().TVehicle(); }
bool IsOn(const VehicleBase& vehicle) { return vehicle.TVehicleState() != VehicleState::SHUT_DOWN; }
// A vehicle without a maximum gives 0 instead of a division by zero. Otherwise 30 of 120 gives
// 0.25, and values above the maximum stay at 1.
float Share(float value, float most) { return most == 0 ? 0 : Clamp01(value / most); }

// The vehicle is looked up at the click and not when the button is set up, so a dashboard needn't
// know its vehicle. Without one there is neither an effect nor a sound.
ClickableItem::ClickableItemFunc Switch(void (*flip)(VehicleBase&)) {
  return [flip] {
    if (!PlayersVehicle()) return;
    flip(*PlayersVehicle());
    PlaySound("vehicle_button");
  };
}

}  // namespace

void SceneMabiao::OnStart() {
  _btn_onoff->clickableItemFunc = Switch([](VehicleBase& vehicle) {
    if (IsOn(vehicle))
      vehicle.ManualShutdown();
    else
      vehicle.ManualStartUp();
  });
  _btn_light_onoff->clickableItemFunc =
      Switch([](VehicleBase& vehicle) { vehicle.SetIsLightOn(!vehicle.IsLightOn()); });
}

void SceneMabiao::OnUpdateOnOffStatus() {
  if (!PlayersVehicle()) return;
  const bool isOn = IsOn(*PlayersVehicle());
  SetShown(_obj_on, isOn);
  SetShown(_obj_off, !isOn);
  // The two angles are kept in radians, but rotations are set in degrees: 1.5708 becomes 90.
  _btn_onoff->Host().SetLocalRotation((isOn ? _rot_btnonoff_on : _rot_btnonff_off) * 180 /
                                      std::numbers::pi_v<float>);
}

void SceneMabiao::OnFrame() {
  const Ref<VehicleBase> vehicle = PlayersVehicle();
  if (!vehicle) return;
  const Color goal = IsOn(*vehicle) ? _col_on : _col_off;
  const float step = Time::instance().Frame() * 10;
  for (const Ref<SpriteRenderer>& lamp : _allLightSprite) {
    const Color now = lamp->Tint();
    lamp->SetTint({Approach(now.r, goal.r, step), Approach(now.g, goal.g, step),
                   Approach(now.b, goal.b, step), Approach(now.a, goal.a, step)});
  }
  TurnNeedles(*vehicle);
  int mileage = Truncate(vehicle->ThisMileage());
  // Fills the digits from the last to the first. With five of them, 1234 shows as 01234, and
  // 123456 loses its first digit and shows as 23456.
  for (const Ref<TextRenderer>& digit : _mileage_number_list | std::views::reverse) {
    digit->SetText(std::to_string(mileage % 10));
    mileage /= 10;
  }
  SetShown(_obj_lightontag, vehicle->IsLightOn());
  SetShown(_obj_onoff_lighton, vehicle->IsLightOn());
  SetShown(_obj_onoff_lightoff, !vehicle->IsLightOn());
}

void SceneMabiao::TurnNeedles(const VehicleBase& vehicle) {
  const float goal = Lerp(_min_speed_rot, _max_speed_rot, Share(vehicle.ThisSpeedMh(), _max_speed_mh));
  const float now = _main_pin->Rotation();
  // The remainder lies between -180 and 180, so the needle takes the shorter way round. From 350
  // to a goal of 10 the difference of -340 becomes 20, and the needle heads for 370 instead of
  // sweeping back through the whole dial.
  _main_pin->SetRotation(Approach(now, now + std::remainder(goal - now, 360.f), Time::instance().Frame()));
  _fuel_pin->SetLocalRotation(
      Lerp(_min_fuel_rot, _max_fuel_rot, Share(vehicle.ThisEnergy(), vehicle.MaxEnergy())));
}

void SceneMabiao::Describe(Fields& fields) {
  FIELDS(_allLightSprite, _col_off, _col_on, _mileage_number_list, _obj_off, _obj_on, _btn_onoff,
         _btn_light_onoff, _rot_btnonff_off, _rot_btnonoff_on, _main_pin, _fuel_pin, _min_speed_rot,
         _max_speed_rot, _min_fuel_rot, _max_fuel_rot, _max_speed_mh, _obj_onoff_lighton, _obj_onoff_lightoff,
         _obj_lightontag);
}

void MabiaoManager::LoadMabiao(std::string_view resId) {
  // The old dashboard goes first, so that _thisMabiao never loses track of one that is still
  // shown.
  UnloadMabiao();
  const Ref<Object> dashboard = Resources().InstanceObj(resId, Host());
  _thisMabiao = dashboard ? dashboard->Get<SceneMabiao>() : nullptr;
  // Sets the signs for the vehicle's present state, since no frame update does it.
  if (_thisMabiao) _thisMabiao->OnUpdateOnOffStatus();
}

void MabiaoManager::UnloadMabiao() {
  // The field is cleared before the object is destroyed, and a second call finds null and does
  // nothing.
  if (const Ref<SceneMabiao> dashboard = std::exchange(_thisMabiao, nullptr))
    Resources().DestoryInstanceObj(dashboard);
}

void MabiaoManager::OnFrame() {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return;
  // A camera size of 3 gives 0, 4 gives 0.5 and 5 gives 1. The value isn't clamped here, unlike
  // `narrow` below.
  const float zoom = (camera->Size() - kNearSize) / (kFarSize - kNearSize);  // below 0 during a talk
  const float step = Time::instance().Frame();
  constexpr float kWide = 16 / 9.f, kNarrow = 4 / 3.f;
  // 0 on screens of 16:9 or wider and 1 at 4:3 or narrower; 16:10 gives 0.4.
  const float narrow = Clamp01((kWide - camera->Aspect()) / (kWide - kNarrow));
  // The shift for narrow screens grows with the camera's size, as the visible part of the world
  // does. At zoom 0.5 and narrow 0.4 it is _fromTheClock * (0.4 * 4).
  const Vec3 pos(Lerp(_pos_min_camera_ratio, _pos_max_camera_ratio, zoom) +
                 _fromTheClock * (narrow * Lerp(kNearSize, kFarSize, zoom)));
  const float scale = Lerp(_scale_min_camera_ratio, _scale_max_camera_ratio, zoom);
  Host().SetLocalPosition(Approach(Host().LocalPosition(), pos, step));
  Host().SetLocalScale(Approach(Host().LocalScale(), Vec2(scale, scale), step));
}

void MabiaoManager::Describe(Fields& fields) {
  FIELDS(_pos_min_camera_ratio, _pos_max_camera_ratio, _fromTheClock, _scale_min_camera_ratio,
         _scale_max_camera_ratio);
  fields.Read("TSceneMabiao", [this] { return _thisMabiao; });
}

}  // namespace seaside
