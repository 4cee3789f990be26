#pragma once
#include "ui/UIPanel.h"

#include <vector>

namespace seaside {

class ScreenSelectionCell;
class ScrollView;

// What the player can do with the things in reach, beside them on the display.
class MainScreenInteractPanel : public UIPanel {
 public:
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void AddCell();
  void tickUpdateOption();
  void onSelectCell(int index);

  Ref<ScrollView> _options;
  std::vector<Ref<ScreenSelectionCell>> _allSelectionCellList;  // as many as were ever needed
};

}  // namespace seaside
