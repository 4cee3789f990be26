/*
 * Lists the options near the player as rows, shows the key on the rows it is for, and fades and
 * scrolls the list. tickUpdateOption copies the player's options into the cells and into _shown.
 * OnFrame compares _shown with the present options, refreshes the cells if they differ, and only
 * then moves the mark and draws it. The choice is stored as a thing and a name, not as an index,
 * so it stays on its option when the order changes.
 */
#include "ui/panels/hud/MainScreenInteractPanel.h"

#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/assets/Templates.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "player/PlayerController.h"
#include "player/placing/PlaceItemManager.h"
#include "ui/UIManager.h"
#include "ui/cells/PlainCells.h"

#include <algorithm>
#include <utility>

namespace seaside {

namespace {
REGISTER_COMPONENT(MainScreenInteractPanel);
constexpr float kOptionsFadeSpeed = 10;
}  // namespace

void MainScreenInteractPanel::ShowPanel() {
  UIPanel::ShowPanel();
  ClockManager::instance->displayUpdate.Set(this, [this] { tickUpdateOption(); });
}

void MainScreenInteractPanel::HidePanel() {
  UIPanel::HidePanel();
  ClockManager::instance->displayUpdate.RemoveAll(this);
}

void MainScreenInteractPanel::AddCell() {
  const int index = static_cast<int>(_allSelectionCellList.size());
  const Ref<ScreenSelectionCell> cell =
      Templates::instance().Create("near_option", _options->Content())->Get<ScreenSelectionCell>();
  cell->Host().SetName("near_" + std::to_string(index));
  // Cells are never removed, so the captured index remains the cell's place in the list. A click
  // runs whatever option has that index at the time.
  cell->onClick.Add(this, [this, index] { onSelectCell(index); });
  _allSelectionCellList.push_back(cell);
}

// Compares things and names, but not callbacks. A change in a callback alone reaches the cells
// with the next display update.
bool MainScreenInteractPanel::ShowsPresentOptions() const {
  const PlayerController& player = Hero();
  if (std::ssize(_shown) != player.OptionCount()) return false;
  for (size_t i = 0; i < _shown.size(); ++i)
    if (const CommonOption option = player.GetOption(static_cast<int>(i));
        option.reveleventItem != _shown[i].first || option.optionName != _shown[i].second)
      return false;
  return true;
}

void MainScreenInteractPanel::tickUpdateOption() {
  const PlayerController& player = Hero();
  _shown.clear();
  for (int i = 0; i < player.OptionCount(); ++i) {
    const CommonOption option = player.GetOption(i);
    _shown.emplace_back(option.reveleventItem, option.optionName);
  }
  while (static_cast<int>(_allSelectionCellList.size()) < player.OptionCount()) AddCell();
  // This also visits cells beyond the last option. It relies on GetOption giving an option without
  // a callback for them.
  for (size_t i = 0; i < _allSelectionCellList.size(); ++i) {
    const Ref<ScreenSelectionCell>& cell = _allSelectionCellList[i];
    const CommonOption option = player.GetOption(static_cast<int>(i));
    const bool isOffered = static_cast<bool>(option.optionCallback);
    cell->Host().Get<AlphaGroup>()->SetTakesInput(isOffered);
    // While other options move up, the last one would show a name twice.
    if (!isOffered && player.OptionCount() > 0) cell->Host().SetActive(false);
    // A row that is no longer offered keeps its old text. If no options are left at all, it also
    // stays active, and OnFrame fades it out.
    if (!isOffered) continue;
    cell->txt_content->SetText(GText::GetLocalizeText(option.optionName));
    cell->Host().SetActive(true);
  }
}

void MainScreenInteractPanel::OnFrame() {
  // The part of the remaining way that the alpha goes in this frame. A frame of 0.02 gives 0.2, so
  // a new row goes from 0 to 0.2 and then to 0.36. The limit of 1 keeps a long frame from
  // overshooting.
  const float share = std::min(1.f, kOptionsFadeSpeed * Time::instance().RealFrame());
  const PlayerController& player = Hero();
  const bool isRenewed = !ShowsPresentOptions();
  if (isRenewed) tickUpdateOption();  // or a tap would be for another row
  MoveMark();
  const int chosen = ChosenIndex();
  const Ref<Object> marked = Marked();
  constexpr int kFrames = 3;  // until a renewed list has taken its places
  // The exchange stands first so that _seen is updated even when the list is renewed. The counter
  // goes 3, 2, 1, 0, so the list scrolls in three frames and is then left alone until the mark or
  // the options change.
  if (std::exchange(_seen, marked) != marked || isRenewed) _framesToReveal = kFrames;
  bool isRevealed = _framesToReveal == 0;
  if (!isRevealed) --_framesToReveal;
  for (size_t i = 0; i < _allSelectionCellList.size(); ++i) {
    const Ref<ScreenSelectionCell>& cell = _allSelectionCellList[i];
    if (!cell->Host().IsActive()) continue;
    // All entries of the marked thing show the key, since it asks which one to choose.
    const int index = static_cast<int>(i);
    // A choice made by keys narrows the mark to a single row.
    const bool hasKey =
        chosen >= 0 ? index == chosen : marked && player.GetOption(index).reveleventItem == marked;
    cell->ShowKey(hasKey && !PlaceItemManager::instance->HasInHand());  // else it sets that down
    // The exchange lets only the first row with the key scroll the list in this frame, even if the
    // marked thing has several rows.
    if (hasKey && !std::exchange(isRevealed, true)) _options->Reveal(cell->Host());
    AlphaGroup& group = *cell->Host().Get<AlphaGroup>();
    group.SetAlpha(group.Alpha() + ((group.TakesInput() ? 1.f : 0.f) - group.Alpha()) * share);
    // The alpha comes ever closer to 0 without a clear end, so a limit is needed. With a share of
    // 0.2, a full row falls below 0.01 after 21 frames.
    if (!group.TakesInput() && group.Alpha() < 0.01f) cell->Host().SetActive(false);
  }
}

Ref<Object> MainScreenInteractPanel::Marked() const {
  return ChosenIndex() >= 0 ? _chosenThing : Hero().Marked();
}

// The choice is looked up afresh on each call. If its option is gone, the result is -1, and Marked
// falls back to the thing that the player marks.
int MainScreenInteractPanel::ChosenIndex() const {
  for (int i = 0; _chosenThing && i < Hero().OptionCount(); ++i)
    if (const CommonOption option = Hero().GetOption(i);
        option.reveleventItem == _chosenThing && option.optionName == _chosenName)
      return i;
  return -1;
}

bool MainScreenInteractPanel::CanChoose() const {
  const PlayerController& player = Hero();
  return player.OptionCount() > 1 && player.InputVal_Horizontal() == 0 && !player.NeedsVertical() &&
         !UIManager::instance->PanelWithKeys();
}

void MainScreenInteractPanel::MoveMark() {
  const PlayerController& player = Hero();
  if (player.InputVal_Horizontal() != 0) _chosenThing = nullptr;  // elsewhere, the nearest comes first again
  if (!CanChoose() || !Input::instance().IsAxisDown("Vertical")) return;
  const int count = player.OptionCount();
  int marked = ChosenIndex();
  // Without a choice by keys, the step starts from the first option of the thing that the player
  // marks.
  for (int i = 0; marked < 0 && i < count; ++i)
    if (player.GetOption(i).reveleventItem == player.Marked()) marked = i;
  const int step = Input::instance().Axis("Vertical") > 0 ? -1 : 1;
  // Adding count keeps the sum from going negative. With three options, up from 0 gives (0 - 1 +
  // 3) % 3 = 2, and down from 2 gives 6 % 3 = 0. CanChoose has made sure that count is at least 2.
  marked = (marked + step + count) % count;
  const CommonOption option = player.GetOption(marked);
  _chosenThing = option.reveleventItem;
  _chosenName = option.optionName;
  if (marked < static_cast<int>(_allSelectionCellList.size()))
    _options->Reveal(_allSelectionCellList[static_cast<size_t>(marked)]->Host());
}

bool MainScreenInteractPanel::UseChosen() {
  const int chosen = ChosenIndex();
  if (chosen >= 0) onSelectCell(chosen);
  return chosen >= 0;
}

void MainScreenInteractPanel::onSelectCell(int index) {
  // The local copy keeps the callback alive even if running it changes the player's options.
  const CommonOption option = Hero().GetOption(index);
  if (option.optionCallback) option.optionCallback();
}

void MainScreenInteractPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  fields("options", _options);
}

}  // namespace seaside
