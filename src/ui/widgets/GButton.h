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

// The base of everything that can be pressed on a panel: buttons, toggles, tabs and list cells. Panels that
// are refilled add listeners with `Set`, which replaces the earlier ones.
class GButton : public Component, public PointerTarget, public Selectable {
 public:
  static constexpr float kClickReach = 50;        // in pixels: a press that moves further isn't a click
  static constexpr float kLongPress = 0.15f;      // in seconds of game time
  static constexpr float kLongPressReach = 1200;  // in pixels

  // Click, enter and exit raise the plain event first; a release raises the one with `_data` first.
  Event<> onClick, onRightClick, onMiddleClick;
  Event_data onClick_data;
  Event<> onEnter, onExit;
  Event_data onEnter_data, onExit_data;
  Event<> onPointerDown, onPointerUp;
  Event_data onPointerUp_data;
  Event<> onLongPressEvent, onLongPressUpEvent;  // the release after a long press is a click, too
  Event<> onSelect, onDeSelect;
  Event<> onEnable, onDisable;
  Event_data onBeginDrag_data, onDrag_data, onEndDrag_data;
  Event_data onScroll_data;  // without a listener, the wheel moves the list that contains the button
  // Called for Return and Escape while the button is selected. Without `onSubmit`, Return clicks.
  std::function<void()> onSubmit, onCancel;

  // False passes presses and drags on to the widget around it. List cells need this, or the player could not
  // drag the list by its cells.
  bool isIntercept = true;
  bool isTranslateToParent = false;   // a press clicks the button that contains this one
  Ref<Object> Up, Down, Left, Right;  // the next button for each arrow key; if not set, the nearest

  // The arrow keys press it in passing, and Return and "Interact" on it press the panel's main button.
  bool ArrowsChoose() const { return _arrowsChoose; }
  void SetArrowsChoose(bool choose) { _arrowsChoose = choose; }
  Ref<GButton> PressedByKeys();  // the button itself, or that main button
  // Whether it is a place without a thing. Keys begin elsewhere.
  virtual bool IsEmpty() const { return false; }
  // Whether it undoes what a press there has just done. Keys don't lead to it by themselves.
  virtual bool Undoes() const { return _undoes; }

  // The caption. It is shown in the player's language.
  const std::string& Txt() const { return _txt; }
  void SetTxt(std::string_view text);

  // An unusable button looks faded, and keys skip it. It still gets clicks, so that the panel can answer
  // them.
  bool IsUsable() const { return _isUsable; }
  void SetUsable(bool usable);
  // Buttons are selected by keys, by a press, or by moving the pointer over them.
  bool CanBeSelected() const override { return _canBeSelected && _isUsable; }
  bool ComesLast() const override { return _comesLast; }

  void UpdateSize();      // restores the original size
  void ResetEnterSize();  // resets the scale to 1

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
  void OnScroll(const PointerEvent& event) override;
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
  void TakeKeys();  // the keys of its panel go on from here
  void Click();
  Ref<PointerTarget> Around(bool forDrag) const;
  void AnimateSize(float ratio);
  void AnimateColor(Color goal, float seconds);

  std::string _txt;
  bool _isUsable = true, _canBeSelected = true, _comesLast = false, _arrowsChoose = false, _undoes = false;
  bool _pointerEqualSelect = true;  // moving the pointer over the button selects it

  // How the button reacts
  bool _usePressedSizeRatio = false;  // shrinks while pressed
  float _pressedSizeRatio = 0.9f;
  Sequence _pressSizeTween;
  // Its rectangle and text shrink while it is pressed, if it is selected.
  bool usePointerDownSizeAnim = false;
  float sizeAnimRatio = 0.85f;
  Sequence sizeChangeTween;
  bool useColAnim = false;  // takes the light colour under the pointer
  Color col_dark, col_light;
  Sequence colTween;
  Ref<Object> obj_onenter, _obj_onPressed;  // shown under the pointer, and while pressed

  // The original values
  Ref<Label> textObj;
  float fontSize = 0;
  Vec2 thisSize;

  Vec2 beginPos;
  bool isInPointDown = false;  // the press isn't a long one yet
  bool _isInLongPress = false;
  bool _isInSelect = false;
  // The widgets that got the present press and drag from this one.
  Ref<PointerTarget> _pressedBelow, _draggedBelow;
};

}  // namespace seaside
