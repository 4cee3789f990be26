#pragma once
#include "ui/UIPanel.h"

namespace seaside {

class Label;

// Shows only the player's money.
class MoneyPanel : public UIPanel {
 public:
  void ShowPanel() override;
  void HidePanel() override;
  void UpdateUI();
  void Describe(Fields& fields) override;

 private:
  Ref<Label> txt_money;
};

}  // namespace seaside
