/*
 * Looks up translations and puts them into labels, remembering both the original and what was
 * shown. SetText fills _source and _shown; UpdateLanguage and UpdateKeys go through Renew, which
 * sets the labels again from _source. GetLocalizeText picks the column for the language, falls
 * back to the original and lets WithKeys put in the names of keys.
 */
#include "core/GText.h"

#include "core/ConfigManager.h"
#include "core/KeptText.h"
#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Label.h"
#include "tables/LanguageConfig.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(GText);

// An empty polite form falls back to the plain one; a language without a case gets the Chinese
// key.
const std::string* Translation(const LanguageConfig& row, LanguageType language, bool isPolite) {
  switch (language) {
    case LanguageType::English_:
      return &row.English;
    case LanguageType::Japanese_:
      return isPolite && !row.PoliteJapanese.empty() ? &row.PoliteJapanese : &row.Japanese;
    case LanguageType::Koeran_:
      return isPolite && !row.PoliteKorean.empty() ? &row.PoliteKorean : &row.Korean;
    case LanguageType::Traditional_Chinese_:
      return &row.TraditionalChinese;
    default:
      return &row.ID;
  }
}

const char* WritingOf(LanguageType language) {
  switch (language) {
    case LanguageType::Japanese_:
      return "ja";
    case LanguageType::Koeran_:
      return "ko";
    case LanguageType::Traditional_Chinese_:
      return "zh-TW";
    default:
      return "zh-CN";
  }
}

// Where a text names an axis. "{0}" and "{bonus}" are places for values.
size_t FindKey(std::string_view text) {
  // Skips braces that no capital letter follows: in "{0} {Jump}" it returns 4.
  size_t at = text.find('{');
  while (at != text.npos && (at + 1 == text.size() || text[at + 1] < 'A' || text[at + 1] > 'Z'))
    at = text.find('{', at + 1);
  return at;
}

std::string WithKeys(std::string text) {
  for (size_t at = FindKey(text); at != text.npos; at = FindKey(text)) {
    const size_t end = std::min(text.find('}', at), text.size() - 1);
    const std::string named = text.substr(at + 1, end - at - 1);
    const size_t words = named.find(':');
    std::string key = Input::instance().KeyFor(named.substr(0, words));
    // Words after a colon show only if the axis has a key: with "Space" for Jump, "{Jump:[*]}"
    // becomes "[Space]", and with no key it vanishes.
    if (words != named.npos && !key.empty()) key = ReplaceAll(named.substr(words + 1), "*", key);
    text.replace(at, end - at + 1, key);
  }
  return text;
}

// The first part is the pattern and the others are its values in order: part 1 fills "{0}". Each
// is translated by itself, the values without politeness.
std::string ShowKept(std::string_view text, bool isPolite) {
  const std::vector<std::string_view> parts = Split(text, kKeptValue);
  std::string shown = GText::GetLocalizeText(parts[0], isPolite);
  for (size_t i = 1; i < parts.size(); ++i)
    shown = ReplaceAll(shown, "{" + std::to_string(i - 1) + "}", GText::GetLocalizeText(parts[i]));
  return shown;
}

}  // namespace

std::string GText::GetLocalizeText(std::string_view text, bool isPolite) {
  if (text.find(kKeptValue) != std::string_view::npos) return ShowKept(text, isPolite);
  const LanguageConfig* row =
      ConfigManager::instance && !text.empty() ? LanguageConfig::GetData(text) : nullptr;
  if (!row) return std::string(text);  // "{Jump}" may be the name that a player has typed
  const std::string& translation = *Translation(*row, ConfigManager::instance->TLanguage(), isPolite);
  // A blank translation counts as missing, so the original is shown.
  return WithKeys(Trim(translation).empty() ? row->ID : translation);
}

std::string GText::GFormat(std::string_view format, std::initializer_list<FormatValue> values) {
  const std::string text = GetLocalizeText(format);
  // Values are numbered from 0, so with two values a "{2}" has nothing to fill it. This is only
  // logged; the text is still formatted.
  if (text.find("{" + std::to_string(values.size()) + "}") != text.npos)
    Log::Error("\"" + text + "\" lacks a value");
  return Format(text, values);
}

void GText::UpdateLanguage() {
  Fonts::SetLanguage(WritingOf(ConfigManager::instance->TLanguage()));
  if (Screen::IsRunning()) Screen::instance().SetTitle(GetLocalizeText("海湾日子"));
  Renew(/*onlyWithKeys=*/false);
  onLanguageChanged();
}

void GText::UpdateKeys() { Renew(/*onlyWithKeys=*/true); }

// Leaves a label alone if its text is no longer _shown, since other code has then written to it
// directly. SetText gets a copy, because it assigns to _source while its argument is still needed.
void GText::Renew(bool onlyWithKeys) {
  for (const Ref<GText>& text : World::instance().All<GText>(Inactive::Include))
    if (text->_ui_text && (!onlyWithKeys || FindKey(text->_source) != std::string::npos) &&
        text->_ui_text->Text() == text->_shown)
      text->SetText(std::string(text->_source));
}

void GText::OnStart() {
  _ui_text = Host().Get<Label>();
  // Takes a text that was put into the label directly as the new original. Running again changes
  // nothing while the label still shows _shown.
  if (_ui_text && _ui_text->Text() != _shown) SetText(_ui_text->Text());
}

std::string GText::text() { return FindLabel() ? _ui_text->Text() : std::string(); }

void GText::SetText(std::string_view value) {
  if (!FindLabel()) return;
  _source = value;
  _shown = GetLocalizeText(value);
  _ui_text->SetText(_shown);
}

// Looks the label up on demand, so that a text can be set before OnWake.
bool GText::FindLabel() {
  if (!_ui_text) _ui_text = Host().Get<Label>();
  if (!_ui_text) Log::Warning("ui text is null");
  return static_cast<bool>(_ui_text);
}

}  // namespace seaside
