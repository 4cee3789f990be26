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
  // What the key "Interact" is for. While the player stands still, passers-by don't take the place of
  // whoever the key is for.
  Ref<Object> Next() const;
  void Describe(Fields& fields) override;

 private:
  void AddCell();
  void tickUpdateOption();
  bool ShowsPresentOptions() const;
  void onSelectCell(int index);
  int ChosenIndex() const;  // -1 if none is chosen
  void MoveMark(const Ref<Object>& nearest);

  Ref<ScrollView> _options;
  std::vector<Ref<ScreenSelectionCell>> _allSelectionCellList;  // these cells are reused
  std::vector<std::pair<Ref<Object>, std::string>> _shown;      // the thing and the name of each option
  Ref<Object> _nextThing;  // the key is for this one, whose option the list has scrolled to
  Ref<Object> _chosenThing;
  std::string _chosenName;  // of its option
};

}  // namespace seaside
