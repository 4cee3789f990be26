/*
 * Runs the sheet's tabs and makes sure that one page at a time is active. Init prepares the pages
 * and ties each tab to an index; from then on tabs, opening and closing all go through
 * SetThisPanelIndex, which hides the old page before it shows the new one. Opening adds a pause of
 * the game and closing removes it, so the two calls must stay paired.
 */
#include "ui/panels/sheet/MainPropertyPanel.h"

#include "core/time/ClockManager.h"
#include "engine/scene/Fields.h"
#include "ui/MainSubPanel.h"
#include "ui/widgets/TitleToggleCell.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(MainPropertyPanel);
REGISTER_COMPONENT(MainSubPanel);

void MainPropertyPanel::Init() {
  PhoneAppPanel::Init();
  for (size_t i = 0; i < _subPanelList.size(); ++i) {
    const Ref<MainSubPanel>& page = _subPanelList[i];
    // Prepares a repeated page just once, at its first place. With pages {A, B, A}, the search at
    // i = 2 finds index 0, so that entry and its tab are skipped.
    if (std::ranges::find(_subPanelList, page) != _subPanelList.begin() + static_cast<ptrdiff_t>(i)) continue;
    page->Host().SetActive(true);
    page->Init();
    page->Host().SetActive(false);
    _titleToggleCellList[i]->Init();
    _titleToggleCellList[i]->event_onSelect.Set(this, [this, i] { SetThisPanelIndex(static_cast<int>(i)); });
  }
}

Ref<MainSubPanel> MainPropertyPanel::GetSubPanel(int index) const {
  return index >= 0 && static_cast<size_t>(index) < _subPanelList.size() ? _subPanelList[index] : nullptr;
}

void MainPropertyPanel::SetThisPanelIndex(int index) {
  const Ref<MainSubPanel> last = GetSubPanel(_thisPanelIndex), page = GetSubPanel(index);
  // Compares pages, not indexes: in {A, B, A}, going from 0 to 2 changes nothing. An index out of
  // range counts as no page, so -1 closes the open one.
  if (page == last) return;
  // Stored before pages and tabs are touched, so a nested call with the same index stops at the
  // check above.
  _thisPanelIndex = index;
  if (last) {
    last->HidePanel();
    last->Host().SetActive(false);
  }
  if (page) {
    page->Host().SetActive(true);
    page->ShowPanel();
  }
  const Ref<TitleToggleCell> tab = page ? _titleToggleCellList[static_cast<size_t>(index)] : nullptr;
  for (const Ref<TitleToggleCell>& one : _titleToggleCellList) {
    one->Right = page ? Ref<Object>(page->Host()) : nullptr;
    if (one->IsSelect() != (one == tab)) one->SetIsSelect(one == tab);
  }
}

void MainPropertyPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  SetThisPanelIndex(outSetPanelIndex);
  ClockManager::instance->AddPauseGame();
}

void MainPropertyPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  SetThisPanelIndex(-1);
  outSetPanelIndex = 0;
  ClockManager::instance->RemovePauseGame();
}

void MainPropertyPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_subPanelList, _titleToggleCellList);
  fields.Read("ThisPanelIndex", [this] { return _thisPanelIndex; });
}

}  // namespace seaside
