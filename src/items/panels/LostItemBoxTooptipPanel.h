#pragma once
#include "ui/UIPanel.h"

namespace seaside {

class GButton;
class Label;

// Warns the player that the box of lost things is getting full. A click opens the box.
class LostItemBoxTooptipPanel : public UIPanel {
 public:
  Ref<Label> txt_desc;

  void UpdateWarningMessage();

  void Init() override;
  void ShowPanel() override;
  void Describe(Fields& fields) override;

 private:
  Ref<GButton> btn_panel;
};

}  // namespace seaside
