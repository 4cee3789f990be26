#pragma once
#include "ui/UIPanel.h"

#include <vector>

namespace seaside {

class ScreenSelectionCell;
class ScrollView;

// The options of the things near the player.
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
  std::vector<Ref<ScreenSelectionCell>> _allSelectionCellList;  // these cells are reused
};

}  // namespace seaside
