#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <string_view>
#include <vector>

namespace seaside {

class AlphaGroup;
class PhoneJoystick;
class PhoneTouchBtn;
class TouchControl;

// The stick and the buttons on the screen. Who walks with keys or a pad doesn't see those for walking, until
// a finger touches the screen.
class PhoneTouchManager : public SingletonManager<PhoneTouchManager> {
 public:
  void Init() override;

  // 1 while the button of that axis is pressed, or a key for it. Keys of a button count only while the
  // controls that it belongs to are shown.
  float GetAxisVal(std::string_view axisName) const;
  float GetAxisValX() const;  // of the stick, -1 to 1
  float GetAxisValY() const;

  // All but those for furnishing. What is pressed when they go is let go of.
  bool IsShow() const { return _isInShow; }
  void SetIsShow(bool isShown);
  // The player furnishes, and has only the buttons for that.
  bool IsInPlaceItemMode() const { return _isInPlaceItemMode; }
  void SetIsInPlaceItemMode(bool isOn);

  void SetShowActionBtn(bool isShown);  // with the picture of the player's kind of action
  void SetShowPickUpBtn(bool isShown);
  void SetShowDownVehicleBtn(bool isShown);
  void SetShowUpVehicleBtn(bool isShown);
  void SetShowEntranceBtn(bool isShown);

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  struct Button {
    std::string_view axis;
    Ref<PhoneTouchBtn> PhoneTouchManager::*button;
    bool isNormal = true;
  };
  static const Button kButtons[];
  struct Finger {
    int id;
    Ref<TouchControl> held;  // none: it went down elsewhere
  };

  void Show(const Ref<PhoneTouchBtn>& button, bool isShown);
  void Hear(int finger, Vec2 pixel);
  void ShowHands();

  Ref<PhoneJoystick> _joystick_main;
  Ref<PhoneTouchBtn> _btn_jump, _btn_speedUp, _btn_pickUp, _btn_downVehicle, _btn_upVehicle, _btn_action,
      _btn_entrance, _btn_mirror_left, _btn_mirror_right;
  Ref<Object> _group_normal, _group_placeItem;
  Ref<AlphaGroup> _group_hands;  // what one walks with
  Ref<Object> _img_action_tool, _img_action_seed;
  bool _isInShow = true, _isInPlaceItemMode = false;
  std::vector<Finger> _fingers;  // that are down
};

}  // namespace seaside
