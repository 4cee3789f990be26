#pragma once
#include "ui/UIPanel.h"

#include <vector>

namespace seaside {

class ScreenSelectionCell;

// What the player can do with the things in reach, beside them on the display.
class MainScreenInteractPanel : public UIPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;

 private:
  void tickUpdateOption();
  void onSelectCell(int index);

  std::vector<Ref<ScreenSelectionCell>> _allSelectionCellList;
};

}  // namespace seaside
