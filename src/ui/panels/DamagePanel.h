#pragma once
#include "ui/UIPanel.h"

namespace seaside {

// The red pulse of being hurt.
class DamagePanel : public UIPanel {
 public:
  void PlayBloodEffect() {}
};

}  // namespace seaside
