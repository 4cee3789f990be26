#pragma once
#include "ui/UIPanel.h"

namespace seaside {

class Label;

// Tells what is in the lost-and-found box.
class LostItemBoxTooptipPanel : public UIPanel {
 public:
  Ref<Label> txt_desc;

  void Describe(Fields& fields) override;
};

}  // namespace seaside
