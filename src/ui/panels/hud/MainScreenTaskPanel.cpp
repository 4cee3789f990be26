/*
 * Keeps a fixed set of lines filled with the tasks that are to be shown on the main display.
 * OnTaskUpdate drops lines whose task is gone and passes tasks without a line to GiveLine. The
 * order of _showedTaskCellList is the order on the display: OnFrame derives each line's place from
 * it and lets the lines glide there. The whole panel turns faint while a line covers the player or
 * a character that a shown task leads to.
 */
#include "ui/panels/hud/MainScreenTaskPanel.h"

#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/ClockManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "player/PlayerController.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/MenuSide.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/TaskCells.h"
#include "ui/panels/hud/OptionButtons.h"
#include "ui/panels/sheet/MainPropertyPanel.h"
#include "ui/panels/sheet/TaskPanels.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(MainScreenTaskPanel);
}  // namespace

void MainScreenTaskPanel::Init() {
  UIPanel::Init();
  // WhenFree looks at the input lock on each click, so it is enough to connect the lines once.
  for (const Ref<ScreenTaskCell>& line : _taskCellList)
    line->onClick.Add(this, WhenFree([this, line] { Open(line); }));
}

void MainScreenTaskPanel::ShowPanel() {
  UIPanel::ShowPanel();
  Messages().AddListener(
      MESSAGE_TYPE::PLAYER_TASK_UPDATE, [this](const AH_Message&) { OnTaskUpdate(); }, "MainScreenTaskPanel",
      this);
  // All lines must be free before OnTaskUpdate fills them, or tasks from the last showing would
  // keep their places.
  for (const Ref<ScreenTaskCell>& line : _taskCellList) line->Host().SetActive(false);
  _showedTaskCellList.clear();
  OnTaskUpdate();
  ClockManager::instance->displayUpdate.Set(this, [this] { secondUpdate(); });
}

void MainScreenTaskPanel::HidePanel() {
  UIPanel::HidePanel();
  Messages().removeListener(MESSAGE_TYPE::PLAYER_TASK_UPDATE, "MainScreenTaskPanel");
  ClockManager::instance->displayUpdate.RemoveAll(this);
}

void MainScreenTaskPanel::OnTaskUpdate() {
  std::vector<std::shared_ptr<PawnTask>> tracked = PlayerTaskManager::OfPlayer()->AllTasks();
  std::erase_if(tracked, [](const std::shared_ptr<PawnTask>& task) { return !task->IsShowInMainScreen(); });
  // The test also switches the line's object on or off. A line erased here stays in _taskCellList,
  // where GiveLine finds it again as free.
  std::erase_if(_showedTaskCellList, [&](const Ref<ScreenTaskCell>& line) {
    const bool isGone = !Contains(tracked, line->PTask());
    line->Host().SetActive(!isGone);
    return isGone;
  });
  // After this, only tasks that have no line yet are left.
  std::erase_if(tracked, [this](const std::shared_ptr<PawnTask>& task) {
    return std::ranges::any_of(_showedTaskCellList, [&](const auto& line) { return line->PTask() == task; });
  });
  // Each gets the top line, so the newest, which come first, must be the last.
  const size_t free = _taskCellList.size() - _showedTaskCellList.size();
  // With tasks A, B, C, newest first, and two free lines, the order becomes B, A, C. B takes the
  // top, A goes above it, and C finds no free line and has to compete for one.
  std::reverse(tracked.begin(), tracked.begin() + static_cast<ptrdiff_t>(std::min(free, tracked.size())));
  for (const std::shared_ptr<PawnTask>& task : tracked) GiveLine(task);
}

// Gives the task a free line at the top, or the line of a less urgent task.
void MainScreenTaskPanel::GiveLine(const std::shared_ptr<PawnTask>& task) {
  const auto free = std::ranges::find_if(
      _taskCellList, [this](const auto& line) { return !Contains(_showedTaskCellList, line); });
  if (free != _taskCellList.end()) {
    Object& object = (*free)->Host();
    (*free)->SetPTask(task);
    object.SetActive(true);
    object.SetSiblingIndex(static_cast<int>(_taskCellList.size()) - 1);
    // The line appears in the top place, fully transparent. OnFrame fades it in while the others
    // glide on to make room.
    Rect::Of(object)->SetAnchoredPosition(_top_pos);
    object.Get<AlphaGroup>()->SetAlpha(0);
    _showedTaskCellList.insert(_showedTaskCellList.begin(), *free);
    return;
  }
  // Replaces the first line from the top with a lower value, and that line keeps its place. For
  // shown values 3, 1, 2 and a new task of 2, the line with 1 is taken. Equal values replace
  // nothing, so a task may get no line.
  for (const Ref<ScreenTaskCell>& line : _showedTaskCellList)
    if (line->PTask()->GetShowProperty() < task->GetShowProperty()) return line->SetPTask(task);
}

void MainScreenTaskPanel::secondUpdate() {
  // Each line is handed its own task again, so neither the assignment nor the order changes.
  for (const Ref<ScreenTaskCell>& line : _showedTaskCellList) line->SetPTask(line->PTask());
}

void MainScreenTaskPanel::OnFrame() {
  const float step = Time::instance().Frame() * _speed;
  Vec2 place = _top_pos;
  // The player's box is always in the list. A task whose character is not found adds none.
  std::vector<Box> figures{OnScreen(Hero())};
  for (const Ref<ScreenTaskCell>& line : _showedTaskCellList)
    if (const Ref<PlayerState> sought =
            PawnManager::instance->GetPlayerByPeopleNameId(line->PTask()->TargetPlayerNameId()))
      figures.push_back(OnScreen(*sought->Controller()));
  bool coversSomebody = false;
  for (const Ref<ScreenTaskCell>& line : _showedTaskCellList) {
    Rect& rect = *Rect::Of(line->Host());
    AlphaGroup& group = *rect.GetParts().group;
    rect.SetAnchoredPosition(Approach(rect.AnchoredPosition(), place, step));
    group.SetAlpha(Approach(group.Alpha(), _isFold ? 1 : 0.9f, step));
    // The offsets add up: the third line aims at _top_pos plus twice the offset.
    place = place + (_isFold ? _delta_pos_fold : _delta_pos_unfold);
    coversSomebody |=
        std::ranges::any_of(figures, [&](const Box& box) { return rect.World().Overlaps(box); });
  }
  // At the left end of a place, the player stands or fishes behind the lines, or whoever a task leads to.
  AlphaGroup& all = *Host().Get<AlphaGroup>();
  // This alpha belongs to the group of the whole panel and leaves the lines' own fading alone.
  all.SetAlpha(Approach(all.Alpha(), coversSomebody ? 0.25f : 1, step));
}

void MainScreenTaskPanel::Open(Ref<ScreenTaskCell> line) {
  if (_isFold && line != _showedTaskCellList.front()) return;
  CommonUIUtils::ShowMainPropertyBeg(MainPropertyPanel::kTasks);
  const auto sheet = UIManager::instance->GetPanel<MainPropertyPanel>();
  dynamic_cast<TaskPanel&>(*sheet->GetSubPanel(MainPropertyPanel::kTasks))
      .DirectSelectTaskCell(line->PTask());
}

void MainScreenTaskPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_taskCellList, _top_pos, _delta_pos_unfold, _delta_pos_fold, _isFold, _speed);
  // Gives the task ids from top to bottom, separated by commas, and an empty text if no line is
  // shown.
  fields.Read("shown", [this] {
    std::string ids;
    for (const Ref<ScreenTaskCell>& line : _showedTaskCellList)
      ids += (ids.empty() ? "" : ",") + line->PTask()->TaskID();
    return ids;
  });
}

}  // namespace seaside
