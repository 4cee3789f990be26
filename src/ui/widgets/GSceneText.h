#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <string_view>

namespace seaside {

class TextRenderer;

// Keeps the world text beside it in the player's language, and a translation on the board that was made
// for the Chinese text.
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
  std::string _source, _shown;  // as it was set, and its translation
  float _fullSize = 0;
  float _leeway = 1.2f;  // how many times as wide as the Chinese text a translation may be
};

}  // namespace seaside
