/*
 * Passes texts through localization into the TextRenderer on the same host, which is looked up on
 * first use and then kept.
 */
#include "ui/GSceneText.h"

#include "core/GText.h"
#include "engine/base/Log.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Object.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<GSceneText>("GSceneText");
}

std::string GSceneText::text() { return FindText() ? _ui_text->Text() : std::string(); }

void GSceneText::SetText(std::string_view value) {
  if (FindText()) _ui_text->SetText(GText::GetLocalizeText(value));
}

// Feeds the current text back through SetText; without a renderer it returns quietly, whereas
// FindText logs an error.
void GSceneText::UpdateText() {
  if (!_ui_text) _ui_text = Host().Get<TextRenderer>();
  if (_ui_text) SetText(_ui_text->Text());
}

bool GSceneText::FindText() {
  if (!_ui_text) _ui_text = Host().Get<TextRenderer>();
  if (!_ui_text) Log::Error("ui text is null");
  return static_cast<bool>(_ui_text);
}

}  // namespace seaside
