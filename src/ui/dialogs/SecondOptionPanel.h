#pragma once
#include "ui/UIPanel.h"

namespace seaside {

// A hint that disappears by itself.
class SecondOptionPanel : public UIPanel {
 public:
  void ShowPanel() override;

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  float _lastSeconds = 3;
};

}  // namespace seaside
