#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

namespace seaside {

class ClickableItem;
class SpriteRenderer;
class TextRenderer;
class VehicleBase;

// The dashboard of the vehicle that the player drives.
class SceneMabiao : public Component {
 public:
  void OnUpdateOnOffStatus();

  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void TurnNeedles(const VehicleBase& vehicle);

  std::vector<Ref<SpriteRenderer>> _allLightSprite;
  Color _col_off, _col_on;
  std::vector<Ref<TextRenderer>> _mileage_number_list;  // the digits from left to right
  Ref<Object> _obj_off, _obj_on;
  Ref<ClickableItem> _btn_onoff, _btn_light_onoff;   // the ignition and the light switch
  float _rot_btnonff_off = 0, _rot_btnonoff_on = 0;  // in radians
  Ref<Object> _main_pin, _fuel_pin;
  float _min_speed_rot = 0, _max_speed_rot = 0, _min_fuel_rot = 0, _max_fuel_rot = 0;  // in degrees
  float _max_speed_mh = 180;
  Ref<Object> _obj_onoff_lighton, _obj_onoff_lightoff, _obj_lightontag;
};

// Keeps the dashboard in front of the camera, at the same size for every zoom.
class MabiaoManager : public SingletonBehaviour<MabiaoManager> {
 public:
  Ref<SceneMabiao> TSceneMabiao() const { return _thisMabiao; }
  void LoadMabiao(std::string_view resId);
  void UnloadMabiao();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<SceneMabiao> _thisMabiao;
  Vec2 _pos_min_camera_ratio, _pos_max_camera_ratio;
  Vec2 _fromTheClock;  // how far it moves away from there on a 4:3 screen, per unit of the camera's size
  float _scale_min_camera_ratio = 1, _scale_max_camera_ratio = 1;
};

}  // namespace seaside
