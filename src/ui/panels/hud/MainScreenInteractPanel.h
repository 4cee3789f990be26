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
  void OnDisable() override { _seen = nullptr; }  // the list begins at its top again
  bool CanChoose() const;      // the player stands near several things, and "Vertical" does nothing else
  bool UseChosen();            // returns false if the player has chosen none by keys
  Ref<Object> Marked() const;  // the thing that the key is for
  void Describe(Fields& fields) override;

 private:
  void AddCell();
  void tickUpdateOption();
  bool ShowsPresentOptions() const;
  void onSelectCell(int index);
  int ChosenIndex() const;  // -1 if none is chosen
  void MoveMark();

  Ref<ScrollView> _options;
  std::vector<Ref<ScreenSelectionCell>> _allSelectionCellList;  // these cells are reused
  std::vector<std::pair<Ref<Object>, std::string>> _shown;      // the thing and the name of each option
  Ref<Object> _seen;        // the marked thing to which the list has scrolled
  int _framesToReveal = 0;  // in which it still scrolls there
  Ref<Object> _chosenThing;
  std::string _chosenName;  // of its option
};

}  // namespace seaside
