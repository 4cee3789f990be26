/*
 * Keeps the source text beside its translation, so that the translation can be made anew in
 * another language. The start and each language change run UpdateText, which finds the source and
 * hands it to SetText.
 */
#include "ui/widgets/GSceneText.h"

#include "core/GText.h"
#include "engine/base/Log.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"

#include <cmath>

namespace seaside {

REGISTER_COMPONENT(GSceneText);

std::string GSceneText::text() { return FindText() ? _ui_text->Text() : std::string(); }

void GSceneText::SetText(std::string_view value) {
  if (!FindText()) return;
  _source = value;
  TextStyle style = _ui_text->Style();
  // Taken once, because a later call may find a size that was already reduced for a long
  // translation.
  if (_fullSize == 0) _fullSize = style.size;
  style.size = _fullSize;
  _ui_text->SetStyle(style);
  // The source is laid out at full size first, since its width is the measure for the translation.
  _ui_text->SetText(_source);

  _shown = GText::GetLocalizeText(_source);
  if (_shown == _source) return;
  const float room = _ui_text->Size().x * _leeway;
  _ui_text->SetText(_shown);
  if (const float width = _ui_text->Size().x; width > room) {
    // With size 30, room 120 and a translation 250 wide, 14.4 is rounded up to 15.
    style.size = std::ceil(_fullSize * room / width);
    _ui_text->SetStyle(style);
  }
}

void GSceneText::UpdateText() {
  if (!_ui_text) _ui_text = Host().Get<TextRenderer>();
  // If the renderer still holds the last translation, the kept source is used again, or a
  // translation would be translated. Any other text was set from elsewhere and becomes the new
  // source. The copy keeps the argument apart from `_source`, which SetText overwrites.
  if (_ui_text) SetText(std::string(_ui_text->Text() == _shown ? _source : _ui_text->Text()));
}

void GSceneText::OnStart() {
  UpdateText();
  GText::onLanguageChanged.Add(this, [this] { UpdateText(); });
}

void GSceneText::OnDestroy() { GText::onLanguageChanged.RemoveAll(this); }

void GSceneText::Describe(Fields& fields) { FIELDS(_leeway); }

bool GSceneText::FindText() {
  if (!_ui_text) _ui_text = Host().Get<TextRenderer>();
  if (!_ui_text) Log::Error("ui text is null");
  return static_cast<bool>(_ui_text);
}

}  // namespace seaside
