#pragma once
#include "engine/base/Event.h"
#include "engine/base/Text.h"
#include "engine/scene/Component.h"

#include <initializer_list>
#include <string>
#include <string_view>

namespace seaside {

class Label;

// Texts are written in Simplified Chinese, and that text is also the key of its translation. As a component
// it keeps the label beside it in the player's language.
class GText : public Component {
 public:
  // The text in the current language, or as it is when there is no translation.
  static std::string GetLocalizeText(std::string_view text);
  // Translates the pattern as a whole, then fills in the values.
  static std::string GFormat(std::string_view format, std::initializer_list<FormatValue> values);

  // Shows every such text in the language that the player has chosen just now. Whoever fills in texts by hand
  // listens.
  static void UpdateLanguage();
  inline static Event<> onLanguageChanged;

  // Setting shows the translation, which is also what reading gives.
  std::string text();
  void SetText(std::string_view value);

  void OnWake() override { OnStart(); }  // before it is drawn for the first time
  void OnStart() override;               // what was written since
  void OnReset() override { OnStart(); }

 private:
  bool FindLabel();

  Ref<Label> _ui_text;
  std::string _source, _shown;  // as it was set, and its translation
};

}  // namespace seaside
