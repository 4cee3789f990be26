/*
 * Switches between the pages of a tabbed panel and pauses the game while it is open.
 * SetThisPanelIndex is the one place that changes the page: tabs, opening and closing go through
 * it, with -1 standing for no page. Whoever opens the panel sets outSetPanelIndex beforehand.
 */
#include "ui/panels/MainPropertyPanel.h"

#include "core/ClockManager.h"
#include "engine/scene/Fields.h"
#include "ui/MainSubPanel.h"
#include "ui/TitleToggleCell.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<MainPropertyPanel>("MainPropertyPanel"),
                               ComponentType::Of<MainSubPanel>("MainSubPanel")};
}

void MainPropertyPanel::Init() {
  PhoneAppPanel::Init();
  for (const Ref<MainSubPanel>& page : _subPanelList) {
    // The page is active while its Init runs and is then switched off until its tab is chosen.
    page->Host().SetActive(true);
    page->Init();
    page->Host().SetActive(false);
  }
  for (size_t i = 0; i < _titleToggleCellList.size(); ++i) {
    _titleToggleCellList[i]->Init();
    _titleToggleCellList[i]->event_onSelect.Set(this, [this, i] { SetThisPanelIndex(static_cast<int>(i)); });
  }
}

Ref<MainSubPanel> MainPropertyPanel::GetSubPanel(int index) const {
  return index >= 0 && static_cast<size_t>(index) < _subPanelList.size() ? _subPanelList[index] : nullptr;
}

void MainPropertyPanel::SetThisPanelIndex(int index) {
  // The new index is stored first, so a select event from a tab that leads back here with the same
  // index ends at once.
  const int last = std::exchange(_thisPanelIndex, index);
  if (index == last) return;
  if (const Ref<MainSubPanel> page = GetSubPanel(last)) {
    page->HidePanel();
    page->Host().SetActive(false);
  }
  if (const Ref<MainSubPanel> page = GetSubPanel(index)) {
    page->Host().SetActive(true);
    page->ShowPanel();
  }
  for (size_t i = 0; i < _titleToggleCellList.size(); ++i)
    if (_titleToggleCellList[i]->IsSelect() != (static_cast<int>(i) == index))
      _titleToggleCellList[i]->SetIsSelect(static_cast<int>(i) == index);
}

void MainPropertyPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  SetThisPanelIndex(outSetPanelIndex);
  ClockManager::instance->AddPauseGame();
}

void MainPropertyPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  // Hides the current page. It also makes the next opening count as a change, so that even the
  // same page gets its ShowPanel again.
  SetThisPanelIndex(-1);
  // A tab asked for from outside holds for one opening; after that the panel opens with the first
  // again.
  outSetPanelIndex = 0;
  ClockManager::instance->RemovePauseGame();
}

void MainPropertyPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  fields("_subPanelList", _subPanelList);
  fields("_titleToggleCellList", _titleToggleCellList);
  fields.Read("ThisPanelIndex", [this] { return _thisPanelIndex; });
}

}  // namespace seaside
