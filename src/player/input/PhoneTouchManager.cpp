/*
 * Assigns each finger, and the mouse while its button is held, to the on-screen control it went
 * down on, and tells other code what an axis is worth. Each frame, OnFrame first lets go of the
 * controls whose fingers were lifted, then settles which controls are visible, and last passes the
 * positions to Hear. SetIsShow and SetIsInPlaceItemMode switch between the normal group and the
 * one for placing; the same two flags decide in GetAxisVal whether keys count.
 */
#include "player/input/PhoneTouchManager.h"

#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/ExceptionHandler.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Ui.h"
#include "items/bags/TBeg.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "player/SceneDector.h"
#include "player/input/CursorManager.h"
#include "player/input/TouchControl.h"
#include "player/placing/PlaceItemManager.h"
#include "tables/ItemConfig.h"
#include "ui/MenuSide.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/hud/BlackPanel.h"
#include "ui/widgets/KeyCap.h"

#include <cmath>

namespace seaside {

namespace {

REGISTER_COMPONENT(PhoneTouchManager);
constexpr float kSeeThrough = 0.35f, kForFingers = 0.6f;  // fingers must still find the buttons
constexpr double kTap = 0.3, kRhythm = 0.5;               // seconds

void SetAlpha(const Ref<PhoneJoystick>& stick, float alpha) {
  for (const Ref<Image>& image : stick->Host().AllBelow<Image>(Inactive::Include)) {
    Color tint = image->Tint();
    tint.a = alpha;
    image->SetTint(tint);
  }
}

}  // namespace

// Pairs an axis with its button. An axis may have several rows, as Mirror has, but they must agree
// on isNormal, because GetAxisVal keeps the value of the last one. False marks a button of the
// placing group.
const PhoneTouchManager::Button PhoneTouchManager::kButtons[] = {
    {"Jump", &PhoneTouchManager::_btn_jump},
    {"SpeedUp", &PhoneTouchManager::_btn_speedUp},
    {"PickUp", &PhoneTouchManager::_btn_pickUp},
    {"DownVehicle", &PhoneTouchManager::_btn_downVehicle},
    {"UpVehicle", &PhoneTouchManager::_btn_upVehicle},
    {"Action", &PhoneTouchManager::_btn_action},
    {"Scene", &PhoneTouchManager::_btn_entrance},
    {"Mirror", &PhoneTouchManager::_btn_mirror_left, false},
    {"Mirror", &PhoneTouchManager::_btn_mirror_right, false},
};

void PhoneTouchManager::Init() {
  for (const Button& each : kButtons) (this->*each.button)->Init();
  _joystick_main->Init();
  _joystick_main->onDown.Set(this, [this] { SetAlpha(_joystick_main, 0.8f); });
  _joystick_main->onUp.Set(this, [this] { SetAlpha(_joystick_main, 0.9f); });
  // These depend on the situation and stay hidden until their SetShow method is called.
  for (const auto& button : {_btn_action, _btn_pickUp, _btn_downVehicle, _btn_upVehicle, _btn_entrance})
    Show(button, false);
  _group_placeItem->SetActive(false);
}

float PhoneTouchManager::GetAxisVal(std::string_view axis) const {
  bool isShown = true;
  for (const Button& each : kButtons) {
    if (each.axis != axis) continue;
    // A pressed button counts even if it is hidden, so whatever hides a button must release it.
    // Keys depend on the mode: while furniture is placed, the key for Jump gives 0 and the one for
    // Mirror works. An axis without a row always listens to its keys.
    if ((this->*each.button)->IsPressed()) return 1;
    isShown = each.isNormal ? _isInShow && !_isInPlaceItemMode : _isInPlaceItemMode;
  }
  return isShown ? Input::instance().Axis(axis) : 0;
}

float PhoneTouchManager::GetAxisValX() const { return _joystick_main->Horizontal(); }
float PhoneTouchManager::GetAxisValY() const { return _joystick_main->Vertical(); }

void PhoneTouchManager::SetIsShow(bool isShown) {
  // Only the change from hidden to shown sets the time. SetIsInPlaceItemMode calls this with the
  // present value, which must not start the waiting time in Hear again.
  if (isShown && !_isInShow) _shownAt = Time::instance().RealNow();
  _isInShow = isShown;
  // Must be read before the loop, which may release the running button. The last line presses it
  // again, so running survives both hiding and a change of mode.
  const bool runs = _btn_speedUp->IsPressed();
  // Releases the buttons that are about to disappear: all of them when hiding, otherwise those of
  // the other group. In the placing mode, these are the rows with isNormal set.
  for (const Button& each : kButtons)
    if (!isShown || each.isNormal == _isInPlaceItemMode) (this->*each.button)->Release();
  _group_normal->SetActive(isShown && !_isInPlaceItemMode);
  _group_placeItem->SetActive(isShown && _isInPlaceItemMode);
  if (runs) _btn_speedUp->Press({});
}

void PhoneTouchManager::SetIsInPlaceItemMode(bool isOn) {
  if (isOn == _isInPlaceItemMode) return;  // else the panels would be hidden twice
  _isInPlaceItemMode = isOn;
  PlaySound("click_3", 0.4f);
  // The value stays the same; the call applies the new mode to the buttons and groups.
  SetIsShow(_isInShow);
  for (const char* panel : {UIPanelIndex::MainScreenInteractPanel, UIPanelIndex::MainScreenTaskPanel,
                            UIPanelIndex::MainScreenPeopleInteractPanel, UIPanelIndex::HandItemOptionPanel})
    UIManager::instance->ChangeVisualHide(panel, isOn);
  if (const auto bag = Player()->MainBeg()) bag->OnBegItemChanged();  // the key places furniture now
  if (isOn) return;
  // The mode is already off here, so if cancelling leads back to this method with false, it
  // returns at the top.
  PlaceItemManager::instance->ForceCancel();
  NCamera::instance->LookBack();
  // In the placing mode, the things in reach have lost their buttons. This adds them again.
  Hero().MainDector()->TellAgain();
}

void PhoneTouchManager::Show(const Ref<PhoneTouchBtn>& button, bool isShown) {
  // Without this, a button hidden under a finger would go on reporting 1 through GetAxisVal.
  if (!isShown) button->Release();
  button->Host().SetActive(isShown);
}

void PhoneTouchManager::SetShowActionBtn(bool isShown, const ItemConfig* tool) {
  Show(_btn_action, isShown);
  if (tool) _img_action_tool->Get<Image>()->SetSprite(tool->Sprite());
  // Without a tool, the seed's picture is shown, and the tool's image keeps its last sprite out of
  // sight.
  _img_action_seed->SetActive(!tool);
  _img_action_tool->SetActive(static_cast<bool>(tool));
}
bool PhoneTouchManager::IsActionBtnShown() const { return _btn_action->Host().IsActiveSelf(); }
void PhoneTouchManager::SetShowPickUpBtn(bool isShown) { Show(_btn_pickUp, isShown); }
void PhoneTouchManager::SetShowDownVehicleBtn(bool isShown) { Show(_btn_downVehicle, isShown); }
void PhoneTouchManager::SetShowUpVehicleBtn(bool isShown, bool isBoat) {
  _btn_upVehicle->Host().Child("icon")->Get<Image>()->SetSprite(isBoat ? "touch_sail" : "touch_ride");
  Show(_btn_upVehicle, isShown);
}
void PhoneTouchManager::SetShowEntranceBtn(bool isShown) {
  try {
    Show(_btn_entrance, isShown);
  } catch (const std::exception&) {  // an entrance must work without its button
    TotalGameManager::instance->TExceptionHandler()->UploadWarnning("ShowEntranceBtn Error");
  }
}

void PhoneTouchManager::OnFrame() {
  const Input& input = Input::instance();
  std::vector<Input::Finger> down = input.MoreFingers();
  // The pointer joins the other fingers, so the mouse and the pointing finger take the same path
  // as the rest.
  if (input.IsButtonHeld(0)) down.push_back({input.PointingFinger(), input.Pointer()});
  std::erase_if(_fingers, [&](const Finger& finger) {
    const bool isDown = std::any_of(down.begin(), down.end(),
                                    [&](const Input::Finger& other) { return other.id == finger.id; });
    // The finger is forgotten in either case. After a tap on the running button, the button stays
    // pressed with no finger on it.
    if (!isDown && finger.held && !SwitchesRunning(finger)) finger.held->Release();
    return !isDown;
  });
  ShowHands();
  constexpr int64_t kFrames = 4;  // between two looks at what the controls cover
  if (Time::instance().FrameCount() % kFrames == 0) KeepPictureVisible();
  for (const Input::Finger& finger : down) Hear(finger.id, finger.at);
}

// A tap leaves the running button pressed until it is tapped again. Whoever has only one pointer needs that
// for the stick.
bool PhoneTouchManager::SwitchesRunning(const Finger& finger) const {
  // A first tap of 0.1 s keeps the button pressed; a hold of 0.5 s ends with the finger. A second
  // tap finds the button already pressed, so wasPressed is set and lifting the finger releases it.
  return finger.held == Ref<TouchControl>(_btn_speedUp) && !finger.wasPressed &&
         Time::instance().RealNow() - finger.since < kTap;
}

// At the ends of a place, the player walks behind the controls. Those for walking appear when the mouse comes
// near. Whoever walks by them must also find them from afar.
void PhoneTouchManager::KeepPictureVisible() {
  const Ref<PlayerController> hero = PawnManager::instance->MainController();
  if (!_group_normal->IsActive() || !Camera::Main() || !hero) return;
  const Box player = OnScreen(*hero);
  const Input& input = Input::instance();
  const Vec2 pointer = Ui::instance().FromScreen(input.Pointer());
  const float fromAfar = _walksByHand ? kSeeThrough : 0;
  const auto show = [&](const Object& control) {
    const Box box = Rect::Of(control)->World();
    // A quarter of the size on each side: a control 100 wide reacts to the pointer across 150.
    const Vec2 margin = box.Size() * 0.25f;
    const Box around{box.min - margin, box.max + margin};
    // While the player is fishing, the action button stays fully visible even in front of the
    // player.
    const bool casts = &control == &_btn_action->Host() && hero->SecondPState() == SecondPawnState::Fishing;
    const bool covers = control.IsActive() && !casts && box.Overlaps(player);
    const bool isForLater = control.Parent() == Ref<Object>(_group_hands->Host()) && KeyCap::AreShown() &&
                            !control.Get<TouchControl>()->IsPressed() &&
                            (input.IsPointerAway() || !around.Contains(pointer));
    // The first case that applies wins, so a walking control that waits for the pointer stays
    // faint or invisible even where it covers nobody.
    control.Get<AlphaGroup>()->SetAlpha(isForLater           ? fromAfar
                                        : !covers            ? 1
                                        : KeyCap::AreShown() ? kSeeThrough
                                                             : kForFingers);
  };
  show(_joystick_main->Host());
  for (const Button& each : kButtons)
    if (each.isNormal) show((this->*each.button)->Host());
}

void PhoneTouchManager::Hear(int id, Vec2 pixel) {
  const Vec2 at = Ui::instance().FromScreen(pixel);
  for (Finger& finger : _fingers)
    if (finger.id == id) {
      // If the stick was released while this finger stayed down, the finger takes it again once
      // the stick is active. Other controls aren't pressed again this way.
      if (finger.walks && _joystick_main->IsActive() && !_joystick_main->IsPressed()) {
        finger.held = _joystick_main;
        _joystick_main->Press(at);
      }
      if (finger.held && finger.held->IsPressed()) finger.held->Follow(at);
      return;
    }
  const std::vector<Ref<Object>> hits = Ui::instance().At(pixel);  // panels in front come first
  // Only the foremost hit counts, so a panel in front shields the buttons behind it. A finger that
  // hits no control is still recorded, and sliding onto a button later doesn't press it.
  Ref<TouchControl> held = hits.empty() ? nullptr : hits.front()->GetAbove<TouchControl>();
  // Whoever taps on after a talk hits a button that has just appeared under the finger. Walking and running
  // can begin at once.
  const bool isMeant = Time::instance().RealNow() - _shownAt > kRhythm && !Input::instance().IsResting();
  // While the black panel plays, the stick's rectangle alone decides, whatever lies in front. The
  // finger can then take the stick in a later call.
  const bool walks = held == Ref<TouchControl>(_joystick_main) ||
                     (UIManager::instance->GetPanel<BlackPanel>()->IsPlaying() &&
                      Rect::Of(_joystick_main->Host())->World().Contains(at));
  // If the controls appeared at 10.0 s, a finger on Jump at 10.3 s gets nothing, even if it stays
  // down; one at 10.6 s does, unless Input is resting.
  if (!isMeant && !walks && held != Ref<TouchControl>(_btn_speedUp)) held = nullptr;
  // Recorded before Press, because wasPressed must hold the state from before this touch.
  _fingers.push_back({id, held, held && held->IsPressed(), Time::instance().RealNow(), walks});
  if (held) held->Press(at);
}

// The keys hide the stick and its buttons. A finger brings them back, and so does the mouse's click into the
// world, unless it sets something down, or the pointer's shape says that something there will answer it.
void PhoneTouchManager::ShowHands() {
  const Input& input = Input::instance();
  const auto isUsed = [&input](const char* axis) { return input.Axis(axis) != 0; };
  const bool byMouse = input.IsButtonDown(0) && input.InUse() == Input::Device::Keys &&
                       _group_normal->IsActive() && Ui::instance().PointsAtWorld() &&
                       !PlaceItemManager::instance->HasInHand() &&
                       CursorManager::instance->TCursorType() == CursorType::ARROW;
  const bool byHand = input.Touches() > 0 || byMouse;
  // With no sign of either, the last choice stands. If a finger and a key are used together, the
  // finger wins.
  if (!byHand && !isUsed("Horizontal") && !isUsed("Vertical") && !isUsed("Jump")) return;
  _walksByHand = byHand;
  _group_hands->SetAlpha(byHand ? 1 : 0);
  // At alpha 0 the controls must not take input either, or they would catch clicks meant for the
  // world.
  _group_hands->SetTakesInput(byHand);
}

void PhoneTouchManager::Describe(Fields& fields) {
  FIELDS(_joystick_main, _btn_jump, _btn_speedUp, _btn_pickUp, _btn_downVehicle, _btn_upVehicle, _btn_action,
         _btn_entrance, _btn_mirror_left, _btn_mirror_right, _group_normal, _group_placeItem, _group_hands,
         _img_action_tool, _img_action_seed);
  fields.Read("IsShow", [this] { return _isInShow; });
  fields.Read("IsInPlaceItemMode", [this] { return _isInPlaceItemMode; });
}

}  // namespace seaside
