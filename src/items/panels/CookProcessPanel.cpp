/*
 * Runs a timing game on a bar. Each fixed step lowers the heat, raises it on a press, slides the
 * window towards its target and adds the step's time to either the failure or the success total.
 * The first total to reach its limit leads to Finish, which stops the steps, shows the result and
 * raises the event just before the panel closes. Cancelling skips the show and raises the failure
 * event at once.
 */
#include "items/panels/CookProcessPanel.h"

#include "core/Game.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "player/PlayerController.h"
#include "ui/widgets/HarborlyUI.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(CookProcessPanel);
constexpr float kFade = 1, kResultShown = 1.1f;  // seconds

void SetX(Rect& rect, float x) { rect.SetAnchoredPosition({x, rect.AnchoredPosition().y}); }

}  // namespace

void CookProcessPanel::ShowPanel() {
  UIPanel::ShowPanel();
  Hero().AddLockPlayerInput();
  _isInUse = true;
  _isInFailing = false;
  SetThisVal(0.5f);
  _this_fail_acc_val = _this_success_acc_val = _sinceDoorUpdate = 0;
  // Centres the window on the starting heat: a width of 0.2 puts its left edge at 0.4. The target
  // is the same, so the window rests until the first UpdateDoor.
  _this_door_left_val = _target_door_left_val = 0.5f - door_width * 0.5f;
  _body->SetAlpha(1);
  Draw();
}

void CookProcessPanel::HidePanel() {
  UIPanel::HidePanel();
  _isInUse = false;
  Hero().RemoveLockPlayerInput();
  event_success.Clear();
  event_failed.Clear();
}

void CookProcessPanel::SetThisVal(float value) {
  _this_val = Clamp01(value);
  img_val->SetFillAmount(_this_val);
}

void CookProcessPanel::UpdateDoor() {
  // The left edge goes no further than 1 - door_width, so the whole window fits on the bar: 0 to
  // 0.8 for a width of 0.2.
  _target_door_left_val = Random::Real(0, 1 - door_width);
  _sinceDoorUpdate = 0;
}

void CookProcessPanel::OnFixedStep() {
  if (!_isInUse) return;
  const float seconds = Time::instance().Frame();
  const Input& input = Input::instance();
  // With a step of 0.02 s and the default speeds, a step takes 0.006 and a press adds 0.12, so one
  // press makes up for 20 steps.
  SetThisVal(_this_val - seconds * process_decline_speed);
  if (input.IsButtonDown(0) || input.IsAxisDown("Jump")) SetThisVal(_this_val + seconds * process_add_speed);
  _this_door_left_val = Approach(_this_door_left_val, _target_door_left_val, door_move_speed * seconds);
  // Neither total shrinks during a game, so short slips add up, and leaving the window costs no
  // success already gained.
  _isInFailing = _this_val < _this_door_left_val || _this_val > _this_door_left_val + door_width;
  (_isInFailing ? _this_fail_acc_val : _this_success_acc_val) += seconds;
  Draw();
  // At the default speeds the window covers about 0.05 between two targets, so it often turns
  // before it arrives.
  if ((_sinceDoorUpdate += seconds) > door_update_time) UpdateDoor();
  if (_this_fail_acc_val >= _fail_time)
    CookFailed();
  else if (_this_success_acc_val >= _success_time)
    CookSuccess();
}

void CookProcessPanel::OnFrame() {
  // Finish has cleared _isInUse, so a cancel during the result's animation can't raise a second
  // event.
  if (!_isInUse || !IsCancelled()) return;
  event_failed();
  Close();
}

void CookProcessPanel::Draw() {
  const float left = Lerp(door_x_min, door_x_max, Clamp01(_this_door_left_val));
  const float right = Lerp(door_x_min, door_x_max, Clamp01(_this_door_left_val + door_width));
  SetX(*_door_left, left);
  SetX(*_door_right, right);
  _gantanhao->SetActive(_isInFailing);
  SetX(*Rect::Of(*_gantanhao), (left + right) / 2);
  _progress_success->SetFill(_this_success_acc_val / _success_time);
  _progress_failed->SetFill(_this_fail_acc_val / _fail_time);
}

void CookProcessPanel::Finish(Ref<Object> result, const char* animation, const Event<>& event) {
  _isInUse = false;
  Sequence().Tween(
      _body, 0.f, kFade, [this] { return _body->Alpha(); }, [this](float alpha) { _body->SetAlpha(alpha); });
  result->SetActive(true);
  result->Get<Animator>()->Play(animation);
  // The event must come before Close, because closing clears the listeners. The result stays for
  // 1.1 s, slightly longer than the fade of the body.
  Sequence().Wait(kResultShown).Call(this, [this, result, &event] {
    result->SetActive(false);
    event();
    Close();
  });
}

void CookProcessPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(process_decline_speed, process_add_speed, door_width, door_update_time, door_move_speed, door_x_min,
         door_x_max, _fail_time, _success_time, _body, _progress_success, _progress_failed, img_val,
         _door_left, _door_right, _gantanhao, _obj_fail, obj_success);
  // Negative below the window, 0 to door_width inside it, and larger above it.
  fields.Read("AboveDoor", [this] { return _this_val - _this_door_left_val; });
}

}  // namespace seaside
