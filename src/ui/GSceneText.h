#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <string_view>

namespace seaside {

class TextRenderer;

// Keeps the world text beside it in the player's language.
class GSceneText : public Component {
 public:
  std::string text();
  void SetText(std::string_view value);
  void UpdateText();

  void OnStart() override { UpdateText(); }

 private:
  bool FindText();

  Ref<TextRenderer> _ui_text;
};

}  // namespace seaside
