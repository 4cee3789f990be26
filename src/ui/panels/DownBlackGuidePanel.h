#pragma once
#include "ui/UIPanel.h"

#include <string_view>

namespace seaside {

// The strip at the bottom that tells what to do next.
class DownBlackGuidePanel : public UIPanel {
 public:
  void Show(std::string_view text) {}
  void Hide() {}
};

}  // namespace seaside
