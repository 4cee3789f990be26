#pragma once
#include "ui/UIPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class AlphaGroup;
class FeatureSelection;
class Image;
class Label;
class PlayerState;
class ScreenSelectionCell;
class ScrollView;

// The options for the character that the player talks to. Choosing one closes the panel, and so does
// "Cancel".
class MainScreenPeopleInteractPanel : public UIPanel {
 public:
  std::vector<std::shared_ptr<FeatureSelection>> _set_featureSelections;
  Ref<PlayerState> _set_player;

  void ShowPanel() override;
  void HidePanel() override;
  bool TakesKeys() const override { return true; }
  Ref<Object> FirstSelected() const override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Choose(size_t entry);

  Ref<AlphaGroup> _main_cg;
  Ref<Image> img_head;
  Ref<Label> txt_name;
  Ref<ScrollView> _entries;
  std::vector<Ref<ScreenSelectionCell>> _allScreenSelectionList;  // these cells are reused
  float y_min = 0, y_max = 0;  // the height of its upper edge with few and with many options
};

}  // namespace seaside
