#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Pointer.h"

#include <functional>
#include <string>

namespace seaside {

class GText;
class Image;
class Label;

using Event_data = Event<const PointerEvent&>;

// Whatever can be pressed on a panel: the buttons, and through its children toggles, tabs and list cells.
// Panels that are filled anew listen with `Set`, so that what they said before is forgotten.
class GButton : public Component, public PointerTarget, public Selectable {
 public:
  static constexpr float kClickReach = 50;        // pixels between press and release that still make a click
  static constexpr float kLongPress = 0.15f;      // seconds of game time
  static constexpr float kLongPressReach = 1200;  // pixels

  // A click raises the plain event first; so do enter and exit. A release raises `_data` first.
  Event<> onClick, onRightClick, onMiddleClick;
  Event_data onClick_data;
  Event<> onEnter, onExit;
  Event_data onEnter_data, onExit_data;
  Event<> onPointerDown, onPointerUp;
  Event_data onPointerUp_data;
  Event<> onLongPressEvent, onLongPressUpEvent;  // the release after it is a click all the same
  Event<> onSelect, onDeSelect;
  Event<> onEnable, onDisable;
  Event_data onBeginDrag_data, onDrag_data, onEndDrag_data;
  // Return and Escape while it is selected. Without `onSubmit`, Return clicks.
  std::function<void()> onSubmit, onCancel;

  // Presses and drags go on to what lies below, too. List cells need it: else the list can't be dragged by
  // them.
  bool isIntercept = true;
  bool isTranslateToParent = false;   // a press is a click on the button that this one lies in
  Ref<Object> Up, Down, Left, Right;  // neighbours for keys; else the nearest one

  // The caption, which is shown in the player's language.
  const std::string& Txt() const { return _txt; }
  void SetTxt(std::string_view text);

  // Otherwise it looks faded and keys pass over it; clicks still arrive, so that they can be answered.
  bool IsUsable() const { return _isUsable; }
  void SetUsable(bool usable);
  // By keys, by pressing it, or by moving the pointer over it.
  bool CanBeSelected() const override { return _canBeSelected && _isUsable; }

  void UpdateSize();      // as it was when it was made
  void ResetEnterSize();  // its scale is 1 again

  virtual void ShowEnter();
  virtual void ShowExit();

  void OnPointerEnter(const PointerEvent& event) override;
  void OnPointerExit(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerHeld(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnScroll(const PointerEvent& event) override;  // the list it lies in
  bool TakesDrags() const override;
  void OnSelect() override;
  void OnDeselect() override;
  void OnSubmit() override;
  void OnCancel() override;
  Ref<Object> Neighbour(Vec2 direction) const override;

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  Ref<GText> txt_btn;

 private:
  Ref<PointerTarget> Beneath(const PointerEvent& event, bool forDrag) const;
  void AnimateSize(float ratio);
  void AnimateColor(Color goal, float seconds);

  std::string _txt;
  bool _isUsable = true, _canBeSelected = true;
  bool _pointerEqualSelect = true;  // moving the pointer over it selects it

  // How it answers
  bool _usePressedSizeRatio = false;  // smaller while pressed
  float _pressedSizeRatio = 0.9f;
  Sequence _pressSizeTween;
  bool usePointerDownSizeAnim = false;  // its rectangle and text shrink while pressed, if it is selected
  float sizeAnimRatio = 0.85f;
  Sequence sizeChangeTween;
  bool useColAnim = false;  // takes the light colour under the pointer
  Color col_dark, col_light;
  Sequence colTween;
  Ref<Object> obj_onenter, _obj_onPressed;  // seen under the pointer, and while pressed

  // As it was made
  Ref<Label> textObj;
  float fontSize = 0;
  Vec2 thisSize;

  Vec2 beginPos;
  bool isInPointDown = false;  // pressed, and not yet for long
  bool _isInLongPress = false;
  bool _isInSelect = false;
  Ref<PointerTarget> _pressedBelow, _draggedBelow;  // what the present press and drag were passed on to
};

}  // namespace seaside
