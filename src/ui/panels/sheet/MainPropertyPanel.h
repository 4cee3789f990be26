#pragma once
#include "ui/PhoneAppPanel.h"

#include <vector>

namespace seaside {

class MainSubPanel;
class TitleToggleCell;

// The character sheet: pages behind tabs, of which one is seen.
class MainPropertyPanel : public PhoneAppPanel {
 public:
  int outSetPanelIndex = 0;  // the page that it opens with; the first again after each closing

  int ThisPanelIndex() const { return _thisPanelIndex; }  // -1: none
  void SetThisPanelIndex(int index);
  Ref<MainSubPanel> GetSubPanel(int index) const;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<MainSubPanel>> _subPanelList;            // a page may have several indices
  std::vector<Ref<TitleToggleCell>> _titleToggleCellList;  // in the order of the pages
  int _thisPanelIndex = -1;
};

}  // namespace seaside
