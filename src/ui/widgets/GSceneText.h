#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <string_view>

namespace seaside {

class TextRenderer;

// Translates the world text on the same object into the player's language, and fits the translation on the
// board that was made for the Chinese text.
class GSceneText : public Component {
 public:
  std::string text();
  void SetText(std::string_view value);
  void UpdateText();

  void OnStart() override;
  void OnDestroy() override;
  void Describe(Fields& fields) override;

 private:
  bool FindText();

  Ref<TextRenderer> _ui_text;
  std::string _source, _shown;  // the original text, and its translation
  float _fullSize = 0;
  float _leeway = 1.2f;  // how wide the translation may be, as a multiple of the Chinese text
};

}  // namespace seaside
