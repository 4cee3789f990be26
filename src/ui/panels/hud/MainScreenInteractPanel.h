#pragma once
#include "ui/UIPanel.h"

#include <string>
#include <vector>

namespace seaside {

class ScreenSelectionCell;
class ScrollView;

// The options of the things near the player. One of them shows the key "Interact". "Vertical" moves that
// mark.
class MainScreenInteractPanel : public UIPanel {
 public:
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  bool UseChosen();  // returns false if the player has chosen none by keys
  void Describe(Fields& fields) override;

 private:
  void AddCell();
  void tickUpdateOption();
  void onSelectCell(int index);
  int ChosenIndex() const;  // -1 if none is chosen
  void MoveMark(const Ref<Object>& nearest);

  Ref<ScrollView> _options;
  std::vector<Ref<ScreenSelectionCell>> _allSelectionCellList;  // these cells are reused
  Ref<Object> _nextThing;  // the key is for this one, whose option the list has scrolled to
  Ref<Object> _chosenThing;
  std::string _chosenName;  // of its option
};

}  // namespace seaside
