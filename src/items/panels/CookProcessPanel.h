#pragma once
#include "engine/base/Event.h"
#include "ui/UIPanel.h"

namespace seaside {

class AlphaGroup;
class GProgress;
class Image;
class Rect;

// Minding the heat at the stove: it sinks by itself and rises with each press, and has to stay within a
// window that wanders. "Cancel" gives up. Callers listen after opening it; closing forgets them.
class CookProcessPanel : public UIPanel {
 public:
  Event<> event_success, event_failed;

  float ThisVal() const { return _this_val; }
  void SetThisVal(float value);
  bool IsInFailing() const { return _isInFailing; }
  void UpdateDoor();  // the window heads somewhere else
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

  // Heat and window are shares of the bar; times are seconds.
  float process_decline_speed = 0.3f, process_add_speed = 6;
  float door_width = 0.2f, door_update_time = 0.5f, door_move_speed = 0.1f;
  float door_x_min = 0, door_x_max = 0;  // where the bar begins and ends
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
