#pragma once
#include "ui/PhoneAppPanel.h"

#include <vector>

namespace seaside {

class MainSubPanel;
class TitleToggleCell;

// The character sheet. It has several pages with tabs and shows one of them.
class MainPropertyPanel : public PhoneAppPanel {
 public:
  enum Page { kBag, kCards, kFriends, kInspiration, kSkills, kTasks, kMail, kOptions };
  int outSetPanelIndex = 0;  // the page to open; closing the sheet resets it to the first

  int ThisPanelIndex() const { return _thisPanelIndex; }  // -1 if none is open
  void SetThisPanelIndex(int index);
  Ref<MainSubPanel> GetSubPanel(int index) const;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<MainSubPanel>> _subPanelList;            // a page can be listed several times
  std::vector<Ref<TitleToggleCell>> _titleToggleCellList;  // in the order of the pages
  int _thisPanelIndex = -1;
};

}  // namespace seaside
