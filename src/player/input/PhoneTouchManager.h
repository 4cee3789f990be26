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
struct ItemConfig;

// The stick and the buttons on the screen. The controls for walking are only there for whoever uses fingers,
// or clicks into the free world; a newcomer, who is told about them, sees a hint of them.
class PhoneTouchManager : public SingletonManager<PhoneTouchManager> {
 public:
  static constexpr int kOrder = 1;  // after MouseInputManager has seen what a click is for

  void Init() override;

  // Returns 1 while the axis' button or one of its keys is pressed. The keys work only while the controls
  // that the button belongs to are shown.
  float GetAxisVal(std::string_view axis) const;
  float GetAxisValX() const;  // of the stick, from -1 to 1
  float GetAxisValY() const;

  // All controls except those for placing furniture. Hiding them releases those that are pressed, but whoever
  // keeps the thumb on the stick, or has tapped the running button, goes on behind the next door.
  bool IsShow() const { return _isInShow; }
  void SetIsShow(bool isShown);
  // Shows only the buttons for placing furniture.
  bool IsInPlaceItemMode() const { return _isInPlaceItemMode; }
  void SetIsInPlaceItemMode(bool isOn);

  // With the picture of the tool, or of a seed.
  void SetShowActionBtn(bool isShown, const ItemConfig* tool = nullptr);
  bool IsActionBtnShown() const;
  void SetShowPickUpBtn(bool isShown);
  void SetShowDownVehicleBtn(bool isShown);
  void SetShowUpVehicleBtn(bool isShown, bool isBoat);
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
    Ref<TouchControl> held;  // none if the finger went down elsewhere
    bool wasPressed = false;
    double since = 0;    // real time
    bool walks = false;  // it lies where the stick is, or was before the picture became black
  };

  void Show(const Ref<PhoneTouchBtn>& button, bool isShown);
  void Hear(int finger, Vec2 pixel);
  void ShowHands();
  bool SwitchesRunning(const Finger& finger) const;
  void KeepPictureVisible();

  Ref<PhoneJoystick> _joystick_main;
  Ref<PhoneTouchBtn> _btn_jump, _btn_speedUp, _btn_pickUp, _btn_downVehicle, _btn_upVehicle, _btn_action,
      _btn_entrance, _btn_mirror_left, _btn_mirror_right;
  Ref<Object> _group_normal, _group_placeItem;
  Ref<AlphaGroup> _group_hands;  // the controls for walking
  Ref<Object> _img_action_tool, _img_action_seed;
  bool _isInShow = true, _isInPlaceItemMode = false;
  bool _walksByHand = true;      // until the first step by keys
  double _shownAt = 0;           // in real time
  std::vector<Finger> _fingers;  // the fingers on the screen
};

}  // namespace seaside
