/*
 * Shows the entries offered for one character as a menu and runs the callback of the chosen one.
 * _set_player and _set_featureSelections must be filled before ShowPanel, which reads them, and
 * HidePanel clears them. ShowPanel also locks the input, pauses the clock and hides other panels.
 * HidePanel undoes all three, so the two must stay in balance.
 */
#include "ui/panels/hud/MainScreenPeopleInteractPanel.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "dialog/FeatureSelection.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "player/PlayerController.h"
#include "ui/MenuSide.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/CellList.h"
#include "ui/cells/PlainCells.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(MainScreenPeopleInteractPanel);

constexpr float kMenuFadeSpeed = 10;
constexpr float kFewEntries = 6, kManyEntries = 13;

// Notices would cover the entries, and the hands are not free.
void HideBelowMenu(bool isHidden) {
  for (const char* id :
       {UIPanelIndex::DownPropertyPanel, UIPanelIndex::HandItemOptionPanel, UIPanelIndex::RightDownPopPanel})
    UIManager::instance->ChangeVisualHide(id, isHidden);
}

}  // namespace

void MainScreenPeopleInteractPanel::ShowPanel() {
  UIPanel::ShowPanel();
  Hero().AddLockPlayerInput();
  ClockManager::instance->AddPauseGame();
  HideBelowMenu(true);

  const size_t count = _set_featureSelections.size();
  ShowCells(_allScreenSelectionList, count, "people_entry", _entries->Content(),
            [this](Ref<ScreenSelectionCell> cell) {
              // The new cell is already the last in the list at this point, so its index is the
              // size less one.
              const size_t entry = _allScreenSelectionList.size() - 1;
              cell->Host().SetName("entry_" + std::to_string(entry));
              cell->onClick.Add(this, [this, entry] { Choose(entry); });
            });
  for (size_t i = 0; i < count; ++i)
    _allScreenSelectionList[i]->txt_content->SetText(
        GText::GetLocalizeText(_set_featureSelections[i]->content));
  _entries->ScrollTo({});
  // Characters whose name id begins with "visitor" get no portrait. For the others, the id is also
  // the name of the sprite.
  const bool hasPortrait = _set_player && !_set_player->PlayerNameId().starts_with("visitor");
  img_head->Host().SetActive(hasPortrait);
  if (hasPortrait) img_head->SetSprite(_set_player->PlayerNameId());
  txt_name->SetText(_set_player ? _set_player->PeopleName() : "");

  Rect& menu = *Rect::Of(_main_cg->Host());
  // Up to 6 entries give 0 and 13 or more give 1. With 8, it is (8 - 6) / (13 - 6), about 0.29 of
  // the way from y_min to y_max.
  const float fullness = Clamp01((static_cast<float>(count) - kFewEntries) / (kManyEntries - kFewEntries));
  menu.SetAnchoredPosition({menu.AnchoredPosition().x, Lerp(y_min, y_max, fullness)});
  KeepMenuOffTalkers(menu, _set_player);
  // The menu starts out transparent, and OnFrame fades it in.
  _main_cg->SetAlpha(0);
}

void MainScreenPeopleInteractPanel::HidePanel() {
  UIPanel::HidePanel();
  Hero().RemoveLockPlayerInput();
  ClockManager::instance->RemovePauseGame();
  HideBelowMenu(false);
  _set_player = nullptr;
  _set_featureSelections.clear();
}

Ref<Object> MainScreenPeopleInteractPanel::FirstSelected() const {
  // Picks the entry of the lowest kind, and among equals the earliest: for kinds in the order 2,
  // 1, 1, it is the second entry. An empty list leaves the answer to the base class.
  const auto first = std::ranges::min_element(
      _set_featureSelections, {}, [](const auto& entry) { return KindOf(entry->content, entry->kind); });
  if (first == _set_featureSelections.end()) return UIPanel::FirstSelected();
  return _allScreenSelectionList.at(static_cast<size_t>(first - _set_featureSelections.begin()))->Host();
}

void MainScreenPeopleInteractPanel::OnFrame() {
  if (IsCancelled()) return Close();
  _main_cg->SetAlpha(Approach(_main_cg->Alpha(), 1.f, kMenuFadeSpeed * Time::instance().RealFrame()));
}

void MainScreenPeopleInteractPanel::Choose(size_t entry) {
  // Cells are reused and can outnumber the present entries, so an index may lie past the end of
  // the list.
  if (entry >= _set_featureSelections.size()) return;
  // The callback is copied, so it survives if its own work clears the entries. It runs before
  // Close because HidePanel sets _set_player to null.
  if (const FeatureSelection::FeatureSelectionCallback call =
          _set_featureSelections[entry]->selection_callback)
    Guarded([&] { call(_set_player, Player()); }, [&] { return Path(); });
  Close();
}

void MainScreenPeopleInteractPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_main_cg, img_head, txt_name);
  fields("entries", _entries);
  FIELDS(y_min, y_max);
}

}  // namespace seaside
