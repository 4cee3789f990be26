#pragma once
#include "engine/base/Event.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Widget.h"

#include <string>

namespace seaside {

enum class Key : uint16_t;

// A line of text that the player can edit, with caret, selection, clipboard and the system's input methods.
// It has the keyboard while it is selected.
class InputField : public Widget, public PointerTarget, public Selectable {
 public:
  static void SetClipboard(const std::string& text);

  Event<const std::string&> onChange;
  Event<const std::string&> onEndEdit;  // after Return, Escape, or the selection of another widget

  const std::string& Text() const { return _text; }
  void SetText(std::string_view text);  // cuts the text to the limit; raises no event
  void SetPlaceholder(std::string text) { _placeholder = std::move(text); }
  void Focus();
  bool IsFocused() const { return _isFocused; }
  // Whether Return or Enter was pressed for this field in this frame.
  bool IsReturnDown() const;

  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  bool TakesDrags() const override { return _isFocused; }
  void OnSelect() override;
  void OnDeselect() override;
  bool KeepsKeys() const override { return true; }
  Ref<Object> Neighbour(Vec2 direction) const override;  // that of the button which opens it, if any

  void Draw(Painter& painter, const Box& box, const Affine& place, Color tint) override;
  void Describe(Fields& fields) override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  void HandleKeys();
  bool IsPressed(Key key) const;  // also true when a held key repeats
  void Insert(std::string_view text);
  void Erase(size_t from, size_t to);
  void MoveCaret(size_t to);
  std::string Selected() const;
  size_t Composed() const;  // how many characters an input method is composing; they stand at the caret
  const TextLayout& Lines() const;  // the text, or the placeholder while there is none
  Box TextBox() const;              // as wide as the text, and moved so that the caret is visible
  size_t CharacterAt(const PointerEvent& event) const;

  std::string _text, _placeholder;
  TextStyle _style{.color = kInk, .alignY = AlignY::Middle, .isRich = false, .wraps = false};
  Color _placeholderColor{0.6f, 0.53f, 0.47f, 1}, _selectionColor{0.45f, 0.75f, 0.88f, 0.5f};
  float _margin = 16;
  int _limit = 0;  // characters; 0 is none
  bool _isFocused = false;
  int64_t _begunIn = -1, _endedIn = -1;  // the frames in which the field got and lost the keyboard
  size_t _caret = 0, _anchor = 0;        // the characters between these two are selected
  float _blink = 0;                      // seconds
  mutable TextLayout _lines;
};

}  // namespace seaside
