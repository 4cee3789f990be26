/*
 * Turns pointer and key input into the listeners' events and shows the button's state by size,
 * tint and extra objects. A pointer press runs through OnPointerDown, OnPointerHeld and
 * OnPointerUp, which decide between a click and a long press, while keys arrive through OnSelect
 * and OnSubmit. Unless isIntercept is set, presses and drags are also passed to a widget above.
 * Listeners may close or destroy the button, so several steps check for that before going on.
 * OnWake records the normal look, to which the animations and OnDisable return.
 */
#include "ui/widgets/GButton.h"

#include "core/GText.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"
#include "player/input/InputAxisManager.h"
#include "ui/UIPanel.h"
#include "ui/widgets/ButtonKey.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(GButton);
constexpr float kAnswer = 0.2f;                   // seconds; for every change of size
constexpr float kLighten = 0.3f, kDarken = 0.5f;  // seconds
constexpr float kFaded = 0.5f;
}  // namespace

void GButton::Describe(Fields& fields) {
  FIELDS(isIntercept, isTranslateToParent, Up, Down, Left, Right);
  // The flag goes through a copy, because SetUsable does nothing if _isUsable already has the new
  // value, and the fading would be left out.
  bool isUsable = _isUsable;
  FIELDS(isUsable);
  SetUsable(isUsable);
  FIELDS(_canBeSelected, _comesLast, _arrowsChoose, _undoes, _pointerEqualSelect, txt_btn,
         _usePressedSizeRatio, _pressedSizeRatio, usePointerDownSizeAnim, sizeAnimRatio, useColAnim,
         col_light, obj_onenter, _obj_onPressed);
  // As in OnSubmit, an onSubmit handler replaces the click rather than adding to it.
  fields.Call("Click", [this] { onSubmit ? onSubmit() : Click(); });
}

// Must run before any animation: the size, font size and tint found here are what the button later
// goes back to.
void GButton::OnWake() {
  if (!Rect::Of(Host())) Host().Add<Rect>();
  thisSize = Rect::Of(Host())->Size();
  textObj = Host().GetBelow<Label>(Inactive::Include);
  if (textObj) fontSize = textObj->Style().size;
  if (const Ref<Image> image = Host().Get<Image>()) col_dark = image->Tint();
  SetShown(_obj_onPressed, false);
  ShowExit();
}

void GButton::SetTxt(std::string_view text) {
  _txt = text;
  if (txt_btn) txt_btn->SetText(text);
}

// Changes only the opacity and the flag; a call with the current state leaves the alpha alone.
void GButton::SetUsable(bool usable) {
  if (usable == _isUsable) return;
  _isUsable = usable;
  AlphaGroup::Of(Host())->SetAlpha(usable ? 1 : kFaded);
}

void GButton::ShowEnter() { SetShown(obj_onenter, true); }

void GButton::ShowExit() { SetShown(obj_onenter, false); }

void GButton::OnPointerEnter(const PointerEvent& event) {
  if (useColAnim) AnimateColor(col_light, kLighten);
  onEnter();
  onEnter_data(event);
  // A listener above may have hidden the button, which must then be neither selected nor shown as
  // entered.
  if (!IsActive()) return;
  // Moving the pointer doesn't end the typing of a text, and a button that appears under a resting pointer
  // isn't selected. Nor is one that is chosen by being framed: the pointer only passes over it.
  if (_pointerEqualSelect && !_arrowsChoose && event.moved != Vec2() && CanBeSelected() &&
      !Input::instance().IsTyping())
    Ui::instance().Select(Host());
  ShowEnter();
}

void GButton::OnPointerExit(const PointerEvent& event) {
  if (useColAnim) AnimateColor(col_dark, kDarken);
  onExit();
  onExit_data(event);
  Ui& ui = Ui::instance();
  if (_pointerEqualSelect && !_arrowsChoose && ui.Selected() == Ref<Object>(Host()) && !ui.SelectedByKeys())
    ui.Select(nullptr);  // the keys are where the player has left them
  ShowExit();
}

void GButton::OnPointerDown(const PointerEvent& event) {
  if (usePointerDownSizeAnim && _isInSelect) AnimateSize(sizeAnimRatio);
  onPointerDown();
  // With isTranslateToParent, the direct parent's click listeners run at the press, not at the
  // release. The parent is checked again between the two events, since the first may destroy it.
  const Ref<Object> parent = isTranslateToParent ? Host().Parent() : nullptr;
  if (const Ref<GButton> outer = parent ? parent->Get<GButton>() : nullptr) {
    outer->onClick_data(event);
    if (outer) outer->onClick();
  }
  if (!IsActive()) return;  // a listener closed the panel
  isInPointDown = true;
  beginPos = event.position;
  // The target is remembered, so the widget that got the press also gets the holding and the
  // release, even if the button has moved elsewhere by then.
  _pressedBelow = isIntercept ? nullptr : Around(false);
  if (_pressedBelow) _pressedBelow->OnPointerDown(event);
  if (_usePressedSizeRatio) {
    _pressSizeTween.Kill();
    Host().SetLocalScale({_pressedSizeRatio, _pressedSizeRatio});
  }
  SetShown(_obj_onPressed, true);
}

void GButton::OnPointerHeld(const PointerEvent& event) {
  if (_pressedBelow) _pressedBelow->OnPointerHeld(event);
  if (!isInPointDown || event.seconds <= kLongPress) return;
  // Cleared before the distance is tested, so each press is judged once, at the first call past
  // kLongPress. A pointer that has strayed too far by then gives no long press, even if it comes
  // back.
  isInPointDown = false;
  if (Length(event.position - beginPos) >= kLongPressReach) return;
  _isInLongPress = true;
  onLongPressEvent();
}

void GButton::OnPointerUp(const PointerEvent& event) {
  const Ref<GButton> self = this;  // a listener may destroy it
  // A release is a click only if nobody has taken the event and the pointer stayed within
  // kClickReach of where it went down.
  if (!event.isTaken && Length(event.position - beginPos) < kClickReach) {
    if (event.button == 0) {
      // Comes before the listeners, as they may close the panel whose keys are to be moved.
      TakeKeys();
      onClick();
      if (self) onClick_data(event);
    } else {
      (event.button == 1 ? onRightClick : onMiddleClick)();
    }
  }
  if (!self) return;
  if (usePointerDownSizeAnim) AnimateSize(1);
  onPointerUp_data(event);
  onPointerUp();
  isInPointDown = false;
  if (std::exchange(_isInLongPress, false)) onLongPressUpEvent();
  // The field is emptied before the call, so the same press can't be released twice.
  if (const Ref<PointerTarget> below = std::exchange(_pressedBelow, nullptr)) below->OnPointerUp(event);
  // An inactive button needs no animation, because OnDisable has already reset its scale.
  if (_usePressedSizeRatio && IsActive()) {
    _pressSizeTween.Kill();
    _pressSizeTween = Sequence();
    _pressSizeTween.Tween(
        this, Vec2{1, 1}, kAnswer, [this] { return Host().LocalScale(); },
        [this](Vec2 scale) { Host().SetLocalScale(scale); });
  }
  SetShown(_obj_onPressed, false);
}

void GButton::OnBeginDrag(const PointerEvent& event) {
  onBeginDrag_data(event);
  isInPointDown = false;  // a drag isn't a long press
  // Only a target that takes drags is wanted here, so it can differ from the one that got the
  // press.
  _draggedBelow = isIntercept ? nullptr : Around(true);
  if (_draggedBelow) _draggedBelow->OnBeginDrag(event);
}

void GButton::OnDrag(const PointerEvent& event) {
  onDrag_data(event);
  if (_draggedBelow) _draggedBelow->OnDrag(event);
}

void GButton::OnEndDrag(const PointerEvent& event) {
  onEndDrag_data(event);
  if (const Ref<PointerTarget> below = std::exchange(_draggedBelow, nullptr)) below->OnEndDrag(event);
}

// The button's own scroll listeners keep the event to themselves. Without them it goes to the
// nearest widget above that takes drags.
void GButton::OnScroll(const PointerEvent& event) {
  if (!onScroll_data.IsEmpty()) return onScroll_data(event);
  if (const Ref<PointerTarget> list = Around(true)) list->OnScroll(event);
}

// An intercepting button takes drags only if it has a listener for them. Otherwise Around passes
// over it and looks further up.
bool GButton::TakesDrags() const {
  return !isIntercept || !onBeginDrag_data.IsEmpty() || !onDrag_data.IsEmpty() || !onEndDrag_data.IsEmpty();
}

// Returns the widget that this button is a part of. Where the pointer is doesn't matter: a pressed button has
// shrunk, and a finger may lie beside it.
Ref<PointerTarget> GButton::Around(bool forDrag) const {
  for (Ref<Object> outer = Host().Parent(); outer; outer = outer->Parent())
    if (const Ref<PointerTarget> target = outer->Get<PointerTarget>();
        target && (!forDrag || target->TakesDrags()))
      return target;
  return nullptr;
}

void GButton::OnSelect() {
  _isInSelect = true;
  onSelect();
  // Reaching such a button with the keys already chooses it. A selection by other means doesn't
  // click, or a pointer click could count twice.
  if (_arrowsChoose && !IsEmpty() && Ui::instance().SelectedByKeys() == Ref<Object>(Host())) Click();
}

void GButton::OnDeselect() {
  _isInSelect = false;
  onDeSelect();
}

// A button that is chosen by the arrows has had its click in OnSelect, so the submit key is free
// for the panel's main button. If that can't be used, or for other buttons, the press stays here.
Ref<GButton> GButton::PressedByKeys() {
  const Ref<UIPanel> panel = _arrowsChoose ? Host().GetAbove<UIPanel>() : nullptr;
  const Ref<GButton> main = panel ? ButtonKey::MainButton(*panel) : nullptr;
  return main ? main : Ref<GButton>(this);
}

void GButton::OnSubmit() {
  if (const Ref<InputAxisManager> axes = InputAxisManager::instance) axes->SpendPresses();
  TakeKeys();
  const Ref<GButton> pressed = PressedByKeys();
  pressed->onSubmit ? pressed->onSubmit() : pressed->Click();
}

// Does nothing for a button that can't be selected or has no panel above it.
void GButton::TakeKeys() {
  const Ref<UIPanel> panel = CanBeSelected() ? Host().GetAbove<UIPanel>() : nullptr;
  if (panel) panel->Keys().MoveTo(Host());
}

// Imitates a pointer click at the button's own place. Both positions are equal, so listeners see a
// pointer that hasn't moved.
void GButton::Click() {
  PointerEvent event;
  event.position = event.pressedAt = Ui::instance().ScreenPoint(Host());
  const Ref<GButton> self = this;
  onClick();
  if (self) onClick_data(event);
}

void GButton::OnCancel() {
  if (onCancel) onCancel();
}

// The vertical part decides first: {1, 1} leads to Up, not to Right.
Ref<Object> GButton::Neighbour(Vec2 direction) const {
  if (direction.y != 0) return direction.y > 0 ? Up : Down;
  return direction.x > 0 ? Right : Left;
}

void GButton::AnimateSize(float ratio) {
  // The goal is taken from the recorded size, not the current one, so interrupted animations don't
  // add up. With a ratio of 0.9, a width of 200 goes to 180 and a font size of 24 to 21, rounded
  // down from 21.6.
  sizeChangeTween.Kill();
  sizeChangeTween = Sequence();
  Rect& rect = *Rect::Of(Host());
  sizeChangeTween.InRealTime().Tween(
      this, thisSize * ratio, kAnswer, [&rect] { return rect.Size(); },
      [&rect](Vec2 size) { rect.SetSize(size); });
  if (!textObj) return;
  sizeChangeTween.Together().Tween(
      textObj, std::floor(fontSize * ratio), kAnswer, [this] { return textObj->Style().size; },
      [this](float size) { textObj->SetFontSize(size); });
}

// Puts the recorded sizes back at once; the animation has to end first, or it would overwrite
// them.
void GButton::UpdateSize() {
  sizeChangeTween.Kill();
  Rect::Of(Host())->SetSize(thisSize);
  if (textObj) textObj->SetFontSize(fontSize);
}

void GButton::ResetEnterSize() {
  _pressSizeTween.Kill();
  Host().SetLocalScale({1, 1});
}

void GButton::AnimateColor(Color goal, float seconds) {
  const Ref<Image> image = Host().Get<Image>();
  if (!image) return;
  // Starting from the current tint avoids a jump when the pointer leaves before the lightening has
  // finished.
  const Color start = image->Tint();
  colTween.Kill();
  colTween = Sequence();
  colTween.InRealTime().Play(image, seconds, nullptr, [=](float share) {
    image->SetTint({Lerp(start.r, goal.r, share), Lerp(start.g, goal.g, share), Lerp(start.b, goal.b, share),
                    Lerp(start.a, goal.a, share)});
  });
}

void GButton::OnEnable() { onEnable(); }

// A button can be disabled in the middle of a press, so the scale, size, tint and press flags are
// reset here without animation. Otherwise it could come back shrunk or tinted. A long press that
// is cut off this way doesn't raise onLongPressUpEvent.
void GButton::OnDisable() {
  if (_usePressedSizeRatio) ResetEnterSize();
  if (usePointerDownSizeAnim) UpdateSize();
  if (const Ref<Image> image = useColAnim ? Host().Get<Image>() : nullptr) {
    colTween.Kill();
    image->SetTint(col_dark);
  }
  isInPointDown = _isInLongPress = false;
  SetShown(_obj_onPressed, false);
  onDisable();
  ShowExit();
}

}  // namespace seaside
