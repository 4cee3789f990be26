#pragma once
#include "ui/UIPanel.h"

namespace seaside {

// What the player can do with the thing in hand, on a seat, and where something goes on in the town.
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
