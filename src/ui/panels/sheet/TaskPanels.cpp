/*
 * Fills the task page: a list of cells on one side and the chosen task in detail on the other.
 * ShowPanel creates a cell per task and selects the first; each selection passes through
 * SetTSelectTaskCell, which hands the cell's task to TaskInfoPanel. That panel draws texts, option
 * buttons and target from the task, and draws itself again after a button was pressed. While the
 * page is open, PLAYER_TASK_UPDATE messages refresh both sides. HidePanel destroys the cells, so
 * the list is built anew at each opening.
 */
#include "ui/panels/sheet/TaskPanels.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/cells/PlainCells.h"
#include "ui/cells/TaskCells.h"
#include "ui/notices/RedDotManager.h"

namespace seaside {

namespace {

using Task = std::shared_ptr<PawnTask>;

REGISTER_COMPONENT(TaskInfoPanel);
REGISTER_COMPONENT(TaskPanel);

// Shows the rank in a job as stars.
std::string Stars(int earned) {
  constexpr int kMost = 5;
  std::string stars;
  // Always yields five characters: 3 gives ★★★☆☆, 7 gives five full stars and 0 gives five empty
  // ones.
  for (int i = 0; i < kMost; ++i) stars += i < earned ? "★" : "☆";
  return "  <color=yellow>" + stars + "</color>";
}

}  // namespace

void TaskInfoPanel::SetPTask(Task task) {
  _ptask = std::move(task);
  UpdateUI();
}

void TaskInfoPanel::UpdateUI() {
  // Without a task the whole view is switched off, and the old texts can stay in the hidden
  // labels.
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
    // The rows are a fixed set that is reused. With 4 rows and 2 lines, the last two rows are
    // hidden; with 5 lines, the fifth isn't shown.
    row.Host().SetActive(i < info._twoLineTxtList.size());
    if (i >= info._twoLineTxtList.size()) continue;
    row.txt_name->SetText(GText::GetLocalizeText(info._twoLineTxtList[i].key));
    row.txt_desc->SetText(GText::GetLocalizeText(info._twoLineTxtList[i].value));
  }
  ShowOptions(info);
  const std::string& targetId = _ptask->TargetPlayerNameId();
  // An empty id means that the task has no target, so no lookup is made. An id for which no player
  // is found hides the target in the same way.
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
    // The list of colours may be shorter than that of options; a button without an entry isn't
    // tinted here.
    if (i < info._optionColorList.size()) button.Host().Get<Image>()->SetTint(info._optionColorList[i]);
    // Holds the task for which the button was set up, so the check below concerns that one even if
    // the panel has moved on to another.
    button.onClick.Set(this, [this, task = _ptask, choose = info._optionList[i].optionCallback] {
      // An option may have no callback, and a finished task no longer runs one. The redraw and the
      // input reset below happen in either case.
      if (choose && !task->IsOver()) choose();
      UpdateUI();
      Input::instance().Rest();  // the second half of a double press would stop what the first has begun
    });
  }
}

void TaskInfoPanel::Describe(Fields& fields) {
  FIELDS(_root, obj_target, _taskDescCellList, _btnList, txt_title, txt_desc, txt_targetplayername);
}

// The page

void TaskPanel::ShowPanel() {
  MainSubPanel::ShowPanel();
  for (const Task& task : PlayerTaskManager::OfPlayer()->AllTasks()) {
    const Ref<UITaskChoiceCell> cell =
        Resources().InstanceObj("TaskItemCell", _root_taskchoicecelllist)->Get<UITaskChoiceCell>();
    cell->Host().SetName("task_" + task->TaskID());
    cell->Init();
    cell->SetPTask(task);
    cell->event_onSelect.Set(this, [this, cell] { SetTSelectTaskCell(cell); });
    _taskChoiceCellList.push_back(cell);
  }
  txt_nonetask->SetActive(_taskChoiceCellList.empty());
  // Needed when there are no tasks: nothing gets selected then, and the view would keep what it
  // showed before.
  _taskInfoPanel->SetPTask(nullptr);
  if (!_taskChoiceCellList.empty()) SetTSelectTaskCell(_taskChoiceCellList.front());
  Messages().AddListener(
      MESSAGE_TYPE::PLAYER_TASK_UPDATE, [this](const AH_Message&) { updateUI(); }, "TaskPanel", this);
  InGameManager::instance->RedDotMgr().RemoveAllRedDot("task_panel");
}

void TaskPanel::HidePanel() {
  MainSubPanel::HidePanel();
  // Comes first, while the selected cell still exists to be deselected. It also empties the detail
  // view, so no reference to a destroyed cell or an old task remains.
  SetTSelectTaskCell(nullptr);
  // Empties the member before the loop starts, so whatever runs during the destruction sees a list
  // without dying cells.
  for (const Ref<UITaskChoiceCell>& cell : std::exchange(_taskChoiceCellList, {})) {
    cell->Host().SetActive(false);
    Resources().DestoryInstanceObj(Ref<Component>(cell));
  }
  Messages().removeListener(MESSAGE_TYPE::PLAYER_TASK_UPDATE, "TaskPanel");
}

void TaskPanel::SetTSelectTaskCell(Ref<UITaskChoiceCell> cell) {
  if (cell == _selectTaskCell) return;
  // The new cell is stored before either cell is told. If SetIsSelect raises event_onSelect, the
  // nested call finds the same cell and returns.
  if (const Ref<UITaskChoiceCell> before = std::exchange(_selectTaskCell, cell)) before->SetIsSelect(false);
  if (cell) cell->SetIsSelect(true);
  _taskInfoPanel->SetPTask(cell ? cell->PTask() : nullptr);
}

void TaskPanel::DirectSelectTaskCell(const Task& task) {
  for (const Ref<UITaskChoiceCell>& cell : _taskChoiceCellList) {
    // Compares by identity, so the caller must pass the same task object that the cell holds.
    // While the page is closed the list is empty and nothing happens.
    if (cell->PTask() != task) continue;
    SetTSelectTaskCell(cell);
    if (const Ref<ScrollView> list = cell->Host().GetAbove<ScrollView>()) list->Reveal(cell->Host());
  }
}

void TaskPanel::updateUI() {
  // Setting the same task again makes a cell redraw. The set of cells stays as ShowPanel made it.
  for (const Ref<UITaskChoiceCell>& cell : _taskChoiceCellList) cell->SetPTask(cell->PTask());
  _taskInfoPanel->UpdateUI();
}

void TaskPanel::Describe(Fields& fields) {
  MainSubPanel::Describe(fields);
  FIELDS(_root_taskchoicecelllist, txt_nonetask, _taskInfoPanel);
}

}  // namespace seaside
