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

// What one can do with the person one has turned to. Choosing an entry closes it, and so does "Cancel".
class MainScreenPeopleInteractPanel : public UIPanel {
 public:
  std::vector<std::shared_ptr<FeatureSelection>> _set_featureSelections;
  Ref<PlayerState> _set_player;

  void ShowPanel() override;
  void HidePanel() override;
  bool TakesKeys() const override { return true; }
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Choose(size_t entry);

  Ref<AlphaGroup> _main_cg;
  Ref<Image> img_head;
  Ref<Label> txt_name;
  Ref<ScrollView> _entries;
  std::vector<Ref<ScreenSelectionCell>> _allScreenSelectionList;  // as many as were ever needed
  float y_min = 0, y_max = 0;  // where its upper edge is with few entries, and with many
};

}  // namespace seaside
