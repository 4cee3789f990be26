#pragma once
#include "engine/base/Event.h"
#include "ui/UIPanel.h"

namespace seaside {

class AlphaGroup;
class GProgress;
class Image;
class Rect;

// The game of frying at the stove. The heat falls by itself and rises with each press; it must stay in a
// window that moves. "Cancel" gives up. Callers add their listeners after opening the panel; closing it
// removes them.
class CookProcessPanel : public UIPanel {
 public:
  Event<> event_success, event_failed;

  float ThisVal() const { return _this_val; }
  void SetThisVal(float value);
  bool IsInFailing() const { return _isInFailing; }
  void UpdateDoor();  // gives the window a new target
  void CookFailed() { Finish(_obj_fail, "anim_failed", event_failed); }
  void CookSuccess() { Finish(obj_success, "anim_success", event_success); }

  void ShowPanel() override;
  void HidePanel() override;
  bool TakesKeys() const override { return true; }
  void OnFixedStep() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Draw();
  void Finish(Ref<Object> result, const char* animation, const Event<>& event);

  // The heat and the window are shares of the bar. Times are in seconds.
  float process_decline_speed = 0.3f, process_add_speed = 6;
  float door_width = 0.2f, door_update_time = 0.5f, door_move_speed = 0.1f;
  float door_x_min = 0, door_x_max = 0;  // the ends of the bar
  float _fail_time = 2, _success_time = 5;

  Ref<AlphaGroup> _body;
  Ref<GProgress> _progress_success, _progress_failed;
  Ref<Image> img_val;
  Ref<Rect> _door_left, _door_right;
  Ref<Object> _gantanhao, _obj_fail, obj_success;

  float _this_val = 0, _this_door_left_val = 0, _target_door_left_val = 0;
  float _this_fail_acc_val = 0, _this_success_acc_val = 0, _sinceDoorUpdate = 0;
  bool _isInFailing = false, _isInUse = false;
};

}  // namespace seaside
