/*
 * Edits one line of text by a caret and an anchor, which count characters, while the text itself
 * is kept in UTF-8. Once the field is selected, OnFrame reads the keys, and these end in Insert,
 * Erase or MoveCaret; the first two raise onChange. What an input method is still composing stays
 * outside the text and is only drawn at the caret. Drawing and clicks use the same layout and the
 * same shifted box, so their places agree.
 */
#include "engine/ui/InputField.h"

#include "engine/base/Text.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Ui.h"

#include <SDL2/SDL.h>

namespace seaside {

namespace {

REGISTER_COMPONENT(InputField);
constexpr float kBlink = 0.5f, kRepeat = 0.04f;  // seconds
constexpr int kPadReturn = 0, kPadEscape = 1;
constexpr float kCaretWidth = 2;

bool HasWindow() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

std::string Clipboard() {
  if (!HasWindow()) return {};
  char* text = SDL_GetClipboardText();
  const std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

// Whoever clicks elsewhere has written what he was composing. The input method begins anew.
std::string TakeComposed() {
  std::string text = Input::instance().TakeComposed();
  if (!text.empty() && Screen::IsRunning()) Screen::instance().OfferKeys({});
  return text;
}

}  // namespace

void InputField::SetClipboard(const std::string& text) {
  if (HasWindow()) SDL_SetClipboardText(text.c_str());
}

void InputField::Describe(Fields& fields) {
  Widget::Describe(fields);
  // Works on a copy, so that a new text goes through SetText, which cuts it and moves the caret.
  // The limit is described first because SetText needs it.
  std::string text = _text;
  fields("limit", _limit);
  FIELDS(text);
  if (text != _text) SetText(text);
  fields("placeholder", _placeholder);
  fields("size", _style.size);
  fields("color", _style.color);
  fields("alignX", _style.alignX);
  fields("placeholderColor", _placeholderColor);
  fields("selectionColor", _selectionColor);
  fields("margin", _margin);
}

void InputField::SetText(std::string_view text) {
  _text = _limit > 0 ? FirstCharacters(text, static_cast<size_t>(_limit)) : std::string(text);
  _caret = _anchor = CharacterCount(_text);
}

void InputField::Focus() { Ui::instance().Select(Host()); }

// Return deselects the field in HandleKeys, so a caller that asks later in that frame finds it
// closed; _endedIn still lets the key count. The press that opened the field doesn't count.
bool InputField::IsReturnDown() const {
  const Input& input = Input::instance();
  const int64_t now = Time::instance().FrameCount();
  return (_isFocused || _endedIn == now) && _begunIn != now &&
         (input.IsDown(Key::Return) || input.IsDown(Key::KeypadEnter) || input.IsPadDown(kPadReturn));
}

void InputField::OnSelect() {
  _isFocused = true;
  _begunIn = Time::instance().FrameCount();
  _blink = 0;
  _caret = _anchor = CharacterCount(_text);
}

void InputField::OnDeselect() {
  if (!_isFocused) return;
  Insert(TakeComposed());
  _isFocused = false;
  _endedIn = Time::instance().FrameCount();
  // Passes a copy, so that a listener can call SetText without changing the string it is reading.
  onEndEdit(std::string(_text));
}

void InputField::OnDisable() {
  if (_isFocused && Ui::IsRunning() && Ui::instance().Selected().Get() == &Host()) {
    TakeComposed();
    // Cleared before Select, so that OnDeselect returns at once: a disabled field drops what was
    // being composed and raises no onEndEdit.
    _isFocused = false;
    Ui::instance().Select(nullptr);
  }
}

Ref<Object> InputField::Neighbour(Vec2 direction) const {
  const Ref<Object> above = Host().Parent();
  const Ref<Selectable> button = above ? above->Get<Selectable>() : nullptr;
  return button ? button->Neighbour(direction) : nullptr;
}

void InputField::OnFrame() {
  if (!_isFocused) return;
  _blink += Time::instance().RealFrame();
  if (_begunIn != Time::instance().FrameCount()) HandleKeys();  // ignores the key that opened the field
}

bool InputField::IsPressed(Key key) const {
  const Input& input = Input::instance();
  return input.IsDown(key) || (input.IsHeld(key) && input.IsRepeating(kRepeat));
}

void InputField::HandleKeys() {
  const Input& input = Input::instance();
  if (!input.Typed().empty()) Insert(input.Typed());
  if (Composed() > 0) Erase(std::min(_caret, _anchor), std::max(_caret, _anchor));  // it takes that place
  // Read only now, since Insert and Erase above may have moved the caret and changed the length.
  const size_t count = CharacterCount(_text), from = std::min(_caret, _anchor),
               to = std::max(_caret, _anchor);
  if (input.IsHeld(Key::LeftCtrl) || input.IsHeld(Key::RightCtrl)) {
    const auto isDown = [&](char letter) { return input.IsDown(input.KeyPrinted(letter)); };
    const bool isCut = isDown('X');
    if ((isDown('C') || isCut) && from != to) SetClipboard(Selected());
    if (isCut) Erase(from, to);
    if (isDown('V')) Insert(Clipboard());
    if (isDown('A')) _anchor = 0, _caret = count;
    return;
  }
  if (IsPressed(Key::Left)) MoveCaret(_caret > 0 ? _caret - 1 : 0);
  if (IsPressed(Key::Right)) MoveCaret(std::min(_caret + 1, count));
  if (input.IsDown(Key::Home)) MoveCaret(0);
  if (input.IsDown(Key::End)) MoveCaret(count);
  // Without a selection, a caret at 3 erases the range from 2 to 3; at 0 the range is empty and
  // Erase does nothing.
  if (IsPressed(Key::Backspace)) Erase(from == to && from > 0 ? from - 1 : from, to);
  if (IsPressed(Key::Delete)) Erase(from, from == to ? std::min(to + 1, count) : to);
  if (input.IsDown(Key::Return) || input.IsDown(Key::KeypadEnter) || input.IsDown(Key::Escape) ||
      input.IsPadDown(kPadReturn) || input.IsPadDown(kPadEscape))
    Ui::instance().Select(nullptr);
}

void InputField::Insert(std::string_view text) {
  std::u32string line;
  for (const char32_t c : ToUtf32(text))
    if (c >= ' ') line += c;  // removes line breaks from pasted text
  std::u32string all = ToUtf32(_text);
  const size_t from = std::min(_caret, _anchor), selected = std::max(_caret, _anchor) - from;
  // The selection makes room, as it is replaced: with a limit of 10 and 8 characters, 3 of them
  // selected, 10 - (8 - 3) = 5 may come in. The lower bound of 0 covers a text already longer than
  // its limit.
  if (_limit > 0)
    line = line.substr(
        0, static_cast<size_t>(std::max<int64_t>(0, _limit - static_cast<int64_t>(all.size() - selected))));
  // If nothing is left to insert, the selection stays and no event is raised.
  if (line.empty()) return;
  all.replace(from, selected, line);
  _caret = _anchor = from + line.size();
  _text = ToUtf8(all);
  _blink = 0;
  onChange(std::string(_text));
}

// Needs from <= to, both within the text. They count characters, not bytes, hence the way through
// UTF-32 and back.
void InputField::Erase(size_t from, size_t to) {
  if (from == to) return;
  std::u32string all = ToUtf32(_text);
  all.erase(from, to - from);
  _caret = _anchor = from;
  _text = ToUtf8(all);
  _blink = 0;
  onChange(std::string(_text));
}

void InputField::MoveCaret(size_t to) {
  const Input& input = Input::instance();
  _caret = to;
  _blink = 0;
  // With Shift the anchor stays: from 2, two steps to the right give caret 4 and anchor 2, which
  // selects characters 2 and 3.
  if (!input.IsHeld(Key::LeftShift) && !input.IsHeld(Key::RightShift)) _anchor = to;
}

std::string InputField::Selected() const {
  const size_t from = std::min(_caret, _anchor);
  return ToUtf8(ToUtf32(_text).substr(from, std::max(_caret, _anchor) - from));
}

void InputField::OnPointerDown(const PointerEvent& event) {
  // Writes the composed text first, because the place under the pointer must be looked up in the
  // final text.
  Insert(TakeComposed());
  _caret = _anchor = CharacterAt(event);
  _blink = 0;
}

void InputField::OnDrag(const PointerEvent& event) { _caret = CharacterAt(event); }

size_t InputField::CharacterAt(const PointerEvent& event) const {
  // The layout may hold the placeholder then, whose places don't exist in the text.
  if (_text.empty()) return 0;
  return Lines().IndexAt(TextBox(), Host().ToLocal(Ui::instance().FromScreen(event.position)));
}

size_t InputField::Composed() const { return _isFocused ? CharacterCount(Input::instance().Composed()) : 0; }

const TextLayout& InputField::Lines() const {
  TextStyle style = _style;
  std::string shown = _text;
  if (Composed() > 0) shown = ToUtf8(ToUtf32(_text).insert(_caret, ToUtf32(Input::instance().Composed())));
  if (shown.empty()) style.color = _placeholderColor;
  _lines.Set(shown.empty() ? _placeholder : shown, style);
  return _lines;
}

Box InputField::TextBox() const {
  Box box = GetRect().Local();
  box.min.x += _margin;
  box.max.x -= _margin;
  const float beyond = Lines().Size().x + kCaretWidth - box.Size().x;
  if (beyond <= 0 || (_text.empty() && Composed() == 0)) return box;
  // Keeps the caret in the middle of the box, except near the ends of the text. With a width of
  // 200 and 100 beyond it, a caret at 150 shifts the text by 50, one at 20 by 0 and one at 290 by
  // 100.
  const float shift = std::clamp(Lines().CaretAt(_caret + Composed()).x - box.Size().x / 2, 0.f, beyond);
  return {{box.min.x - shift, box.min.y}, {box.max.x - shift + beyond, box.max.y}};
}

void InputField::Draw(Painter& painter, const Box& box, const Affine& place, Color tint) {
  const TextLayout& lines = Lines();
  const Box inner{{box.min.x + _margin / 2, box.min.y}, {box.max.x - _margin / 2, box.max.y}};
  painter.PushClip({place.Apply(inner.min), place.Apply(inner.max)});
  const Box text = TextBox();
  const auto fill = [&](Box part, Color color) {
    painter.Fill(Pictures::instance().Get("white"), part, place, color * tint);
  };
  const size_t composed = Composed();
  const Box caret = _text.empty() && composed == 0 ? Box{{text.min.x, text.Center().y - _style.size * 0.6f},
                                                         {text.min.x, text.Center().y + _style.size * 0.6f}}
                                                   : lines.CaretIn(text, _caret + composed);
  // Filled before the text is drawn, so that the letters stand on top of the colour.
  if (_isFocused && _caret != _anchor && !_text.empty() && composed == 0) {
    const Box other = lines.CaretIn(text, _anchor);
    fill({{std::min(caret.min.x, other.min.x), caret.min.y},
          {std::max(caret.max.x, other.max.x), caret.max.y}},
         _selectionColor);
  }
  lines.Draw(painter, text, place, tint);
  if (composed > 0)
    fill({{lines.CaretIn(text, _caret).min.x, caret.min.y}, {caret.min.x, caret.min.y + kCaretWidth}},
         _style.color);
  // Visible in the first half of each second. Every edit sets _blink to 0, so the caret doesn't
  // vanish while the player types.
  if (_isFocused && std::fmod(_blink, 2 * kBlink) < kBlink)
    fill({caret.min, {caret.max.x + kCaretWidth, caret.max.y}}, _style.color);
  painter.PopClip();
}

}  // namespace seaside
