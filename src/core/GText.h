#pragma once
#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "engine/scene/Component.h"

#include <initializer_list>
#include <string>
#include <string_view>

namespace seaside {

class Label;

// Translates texts. They are written in Simplified Chinese, and the Chinese text is the key of its
// translation. As a component, GText keeps the label on the same object in the player's language.
class GText : public Component {
 public:
  // Returns the text in the current language, or unchanged if it isn't in the table of translations. In those
  // that are, "{Jump}" becomes the key or pad button of that axis. What a townsperson says goes through
  // PlayerState::InOwnWords, which knows whether it is said politely.
  static std::string GetLocalizeText(std::string_view text, bool isPolite = false);
  // Translates the pattern as a whole, then fills in the values.
  static std::string GFormat(std::string_view format, std::initializer_list<FormatValue> values);

  // Shows all GText components in the newly chosen language, and then calls the listeners, for panels that
  // fill in their texts themselves.
  static void UpdateLanguage();
  static void UpdateKeys();  // the same for texts that name keys, once another device is used
  inline static Event<> onLanguageChanged;

  // Set it in Chinese; reading returns the translation.
  std::string text();
  void SetText(std::string_view value);

  void OnWake() override { OnStart(); }  // before it is drawn for the first time
  void OnStart() override;               // again, for a text that was set since
  void OnReset() override { OnStart(); }

 private:
  bool FindLabel();
  static void Renew(bool onlyWithKeys);

  Ref<Label> _ui_text;
  std::string _source, _shown;  // the original text, and its translation
};

}  // namespace seaside
