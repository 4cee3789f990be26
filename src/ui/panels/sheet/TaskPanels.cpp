#include "ui/panels/sheet/TaskPanels.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/ClockManager.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/PlainCells.h"
#include "ui/cells/TaskCells.h"
#include "ui/notices/RedDotManager.h"
#include "ui/panels/sheet/MainPropertyPanel.h"

namespace seaside {

namespace {

using Task = std::shared_ptr<PawnTask>;

REGISTER_COMPONENT(TaskInfoPanel);
REGISTER_COMPONENT(TaskPanel);
REGISTER_COMPONENT(MainScreenTaskPanel);

// The rank in a job.
std::string Stars(int earned) {
  constexpr int kMost = 5;
  std::string stars;
  for (int i = 0; i < kMost; ++i) stars += i < earned ? "★" : "☆";
  return "  <color=yellow>" + stars + "</color>";
}

}  // namespace

void TaskInfoPanel::SetPTask(Task task) {
  _ptask = std::move(task);
  UpdateUI();
}

void TaskInfoPanel::UpdateUI() {
  _root->SetActive(_ptask != nullptr);
  if (!_ptask) return;
  const PawnTaskInfo& info = *_ptask->GetPawnTaskInfo();
  const std::string title =
      GText::GetLocalizeText(info._title) + (info._useStar ? Stars(info._star_num) : "");
  txt_title->SetText(_ptask->CanBeFinshed() ? GText::GFormat("{0}<color=red>[可完成]</color>", {title})
                                            : title);
  txt_desc->SetText(GText::GetLocalizeText(info._desc));
  for (size_t i = 0; i < _taskDescCellList.size(); ++i) {
    TwoTxtCell& row = *_taskDescCellList[i];
    row.Host().SetActive(i < info._twoLineTxtList.size());
    if (i >= info._twoLineTxtList.size()) continue;
    row.txt_name->SetText(GText::GetLocalizeText(info._twoLineTxtList[i].key));
    row.txt_desc->SetText(GText::GetLocalizeText(info._twoLineTxtList[i].value));
  }
  ShowOptions(info);
  const std::string& targetId = _ptask->TargetPlayerNameId();
  const Ref<PlayerState> target =
      targetId.empty() ? nullptr : PawnManager::instance->GetPlayerByPeopleNameId(targetId);
  obj_target->SetActive(static_cast<bool>(target));
  txt_targetplayername->SetText(target ? target->PeopleName() : "");
}

void TaskInfoPanel::ShowOptions(const PawnTaskInfo& info) {
  for (size_t i = 0; i < _btnList.size(); ++i) {
    GButton& button = *_btnList[i];
    button.Host().SetActive(i < info._optionList.size());
    if (i >= info._optionList.size()) continue;
    button.SetTxt(info._optionList[i].optionName);
    if (i < info._optionColorList.size()) button.Host().Get<Image>()->SetTint(info._optionColorList[i]);
    button.onClick.Set(this, [this, task = _ptask, choose = info._optionList[i].optionCallback] {
      if (choose && !task->IsOver()) choose();
      UpdateUI();
    });
  }
}

void TaskInfoPanel::Describe(Fields& fields) {
  fields("_root", _root);
  fields("obj_target", obj_target);
  fields("_taskDescCellList", _taskDescCellList);
  fields("_btnList", _btnList);
  fields("txt_title", txt_title);
  fields("txt_desc", txt_desc);
  fields("txt_targetplayername", txt_targetplayername);
}

// The page

void TaskPanel::ShowPanel() {
  MainSubPanel::ShowPanel();
  for (const Task& task : PlayerTaskManager::OfPlayer()->AllTasks()) {
    const Ref<UITaskChoiceCell> cell = TotalGameManager::instance->RscMgr()
                                           .InstanceObj("TaskItemCell", _root_taskchoicecelllist)
                                           ->Get<UITaskChoiceCell>();
    cell->Host().SetName("task_" + task->TaskID());
    cell->Init();
    cell->SetPTask(task);
    cell->event_onSelect.Set(this, [this, cell] { SetTSelectTaskCell(cell); });
    _taskChoiceCellList.push_back(cell);
  }
  txt_nonetask->SetActive(_taskChoiceCellList.empty());
  _taskInfoPanel->SetPTask(nullptr);
  if (!_taskChoiceCellList.empty()) SetTSelectTaskCell(_taskChoiceCellList.front());
  Messages().AddListener(
      MESSAGE_TYPE::PLAYER_TASK_UPDATE, [this](const AH_Message&) { updateUI(); }, "TaskPanel", this);
  InGameManager::instance->RedDotMgr().RemoveAllRedDot("task_panel");
}

void TaskPanel::HidePanel() {
  MainSubPanel::HidePanel();
  SetTSelectTaskCell(nullptr);
  for (const Ref<UITaskChoiceCell>& cell : std::exchange(_taskChoiceCellList, {})) {
    cell->Host().SetActive(false);
    TotalGameManager::instance->RscMgr().DestoryInstanceObj(Ref<Component>(cell));
  }
  Messages().removeListener(MESSAGE_TYPE::PLAYER_TASK_UPDATE, "TaskPanel");
}

void TaskPanel::SetTSelectTaskCell(Ref<UITaskChoiceCell> cell) {
  if (cell == _selectTaskCell) return;
  if (const Ref<UITaskChoiceCell> before = std::exchange(_selectTaskCell, cell)) before->SetIsSelect(false);
  if (cell) cell->SetIsSelect(true);
  _taskInfoPanel->SetPTask(cell ? cell->PTask() : nullptr);
}

void TaskPanel::DirectSelectTaskCell(const Task& task) {
  for (const Ref<UITaskChoiceCell>& cell : _taskChoiceCellList)
    if (cell->PTask() == task) SetTSelectTaskCell(cell);
}

void TaskPanel::updateUI() {
  for (const Ref<UITaskChoiceCell>& cell : _taskChoiceCellList) cell->SetPTask(cell->PTask());
  _taskInfoPanel->UpdateUI();
}

void TaskPanel::Describe(Fields& fields) {
  MainSubPanel::Describe(fields);
  fields("_root_taskchoicecelllist", _root_taskchoicecelllist);
  fields("txt_nonetask", txt_nonetask);
  fields("_taskInfoPanel", _taskInfoPanel);
}

// The tracker

void MainScreenTaskPanel::Init() {
  UIPanel::Init();
  for (const Ref<ScreenTaskCell>& line : _taskCellList) line->onClick.Add(this, [this, line] { Open(line); });
}

void MainScreenTaskPanel::ShowPanel() {
  UIPanel::ShowPanel();
  Messages().AddListener(
      MESSAGE_TYPE::PLAYER_TASK_UPDATE, [this](const AH_Message&) { OnTaskUpdate(); }, "MainScreenTaskPanel",
      this);
  for (const Ref<ScreenTaskCell>& line : _taskCellList) line->Host().SetActive(false);
  _showedTaskCellList.clear();
  OnTaskUpdate();
  ClockManager::instance->R_Time().secondUpdate.Set(this, [this] { secondUpdate(); });
}

void MainScreenTaskPanel::HidePanel() {
  UIPanel::HidePanel();
  Messages().removeListener(MESSAGE_TYPE::PLAYER_TASK_UPDATE, "MainScreenTaskPanel");
  ClockManager::instance->R_Time().secondUpdate.RemoveAll(this);
}

void MainScreenTaskPanel::OnTaskUpdate() {
  std::vector<Task> tracked = PlayerTaskManager::OfPlayer()->AllTasks();
  std::erase_if(tracked, [](const Task& task) { return !task->IsShowInMainScreen(); });
  std::erase_if(_showedTaskCellList, [&](const Ref<ScreenTaskCell>& line) {
    const bool isGone = std::ranges::count(tracked, line->PTask()) == 0;
    line->Host().SetActive(!isGone);
    return isGone;
  });
  for (const Task& task : tracked)
    if (std::ranges::none_of(_showedTaskCellList, [&](const auto& line) { return line->PTask() == task; }))
      GiveLine(task);
}

// A free one at the top, else that of a less urgent task.
void MainScreenTaskPanel::GiveLine(const Task& task) {
  const auto free = std::ranges::find_if(
      _taskCellList, [this](const auto& line) { return std::ranges::count(_showedTaskCellList, line) == 0; });
  if (free != _taskCellList.end()) {
    Object& object = (*free)->Host();
    (*free)->SetPTask(task);
    object.SetActive(true);
    object.SetSiblingIndex(static_cast<int>(_taskCellList.size()) - 1);
    Rect::Of(object)->SetAnchoredPosition(_top_pos);
    object.Get<AlphaGroup>()->SetAlpha(0);
    _showedTaskCellList.insert(_showedTaskCellList.begin(), *free);
    return;
  }
  for (const Ref<ScreenTaskCell>& line : _showedTaskCellList)
    if (line->PTask()->GetShowProperty() < task->GetShowProperty()) return line->SetPTask(task);
}

void MainScreenTaskPanel::secondUpdate() {
  for (const Ref<ScreenTaskCell>& line : _showedTaskCellList) line->SetPTask(line->PTask());
}

void MainScreenTaskPanel::OnFrame() {
  const float step = Time::instance().Frame() * _speed;
  Vec2 place = _top_pos;
  for (const Ref<ScreenTaskCell>& line : _showedTaskCellList) {
    Rect& rect = *Rect::Of(line->Host());
    AlphaGroup& group = *rect.GetParts().group;
    rect.SetAnchoredPosition(Approach(rect.AnchoredPosition(), place, step));
    group.SetAlpha(Approach(group.Alpha(), _isFold ? 1 : 0.9f, step));
    place = place + (_isFold ? _delta_pos_fold : _delta_pos_unfold);
  }
}

void MainScreenTaskPanel::Open(Ref<ScreenTaskCell> line) {
  if (_isFold && line != _showedTaskCellList.front()) return;
  CommonUIUtils::ShowMainPropertyBeg(TaskPanel::kPageIndex);
  const auto sheet = UIManager::instance->GetPanel<MainPropertyPanel>(UIPanelIndex::MainPropertyPanel);
  dynamic_cast<TaskPanel&>(*sheet->GetSubPanel(TaskPanel::kPageIndex)).DirectSelectTaskCell(line->PTask());
}

void MainScreenTaskPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  fields("_taskCellList", _taskCellList);
  fields("_top_pos", _top_pos);
  fields("_delta_pos_unfold", _delta_pos_unfold);
  fields("_delta_pos_fold", _delta_pos_fold);
  fields("_isFold", _isFold);
  fields("_speed", _speed);
  fields.Read("shown", [this] {
    std::string ids;
    for (const Ref<ScreenTaskCell>& line : _showedTaskCellList)
      ids += (ids.empty() ? "" : ",") + line->PTask()->TaskID();
    return ids;
  });
}

}  // namespace seaside
