#pragma once
#include "ui/UIPanel.h"

namespace seaside {

// The options of the thing in the player's hand, of the seat, and of the town's activities.
class HandItemOptionPanel : public UIPanel {
 public:
  void UpdateUI();

  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _btnList;
};

}  // namespace seaside
