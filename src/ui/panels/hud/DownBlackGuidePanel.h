#pragma once
#include "ui/UIPanel.h"

#include <string_view>

namespace seaside {

class AlphaGroup;
class Label;

// The strip at the bottom that explains how to place things.
class DownBlackGuidePanel : public UIPanel {
 public:
  void Show(std::string_view text);  // `text` is already in the player's language
  void Hide() { _thisTargetAlpha = 0; }

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<AlphaGroup> _canvasGroup;
  Ref<Label> txt_content;
  float _speed = 1;  // the share of the distance that it moves in a second
  float _thisTargetAlpha = 0;
};

}  // namespace seaside
