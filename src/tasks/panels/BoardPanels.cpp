/*
 * Shows the town's posters, the diving club's offers and the air in the player's tank, all from
 * data kept elsewhere. While the board is open, each task update removes the sheets of vanished
 * tasks and puts up those of new ones. The offers panel refills its cells when it opens and after
 * each acceptance, and its button acts on the one selected cell. An offer is a shared object that
 * goes from the town's list to the cell and on into the task made from it. The tank display
 * follows the clock's second update while it is shown.
 */
#include "tasks/panels/BoardPanels.h"

#include "characters/equipment/EquipOxygenTank.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "core/time/G_Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "tasks/PawnTaskGroup.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/TownTaskManager.h"
#include "tasks/quests/DivingTasks.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/cells/TaskCells.h"

namespace seaside {

namespace {

// None if a broken save names another kind of task.
std::shared_ptr<DivingTask> MakeTask(const std::shared_ptr<DivingTaskInfo>& offer) {
  // The offer replaces the info that the DivingTask constructor filled from the config, so the
  // goals and the pay come from the offer.
  const auto task = std::dynamic_pointer_cast<DivingTask>(PawnTaskGroup::CreateTask(offer->_task_id));
  if (task) task->_divingTaskInfo = offer;
  return task;
}

REGISTER_COMPONENT(BulletinBoardPanel);
REGISTER_COMPONENT(DivingTaskCell);
REGISTER_COMPONENT(DivingTaskPanel);
REGISTER_COMPONENT(DivingStatusPanel);

constexpr int kMostDivingTasks = 2;
constexpr float kWheelStep = 36;
constexpr Vec2 kNextSheet{-255, 4};  // the shift of each further poster with the same picture

TownTaskManager& Notices() { return InGameManager::instance->TTownTaskManager(); }

}  // namespace

void BulletinBoardPanel::Init() {
  PhoneAppPanel::Init();
  _rectBody->onDrag_data.Add(this, [this](const PointerEvent& drag) {
    // Turns a distance on the screen into world units: on a screen 1080 high, a drag of 108 moves
    // the board by a tenth of kUnitsHigh.
    MoveMap(drag.moved * (Canvas::kUnitsHigh / Canvas::ScreenSize().y));
  });
}

void BulletinBoardPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // New sheets hang where the board opens, at its upper left.
  Rect::Of(_rectBody->Host())->SetAnchoredPosition({_bodyMoveRightTop.x, _bodyMoveLeftDown.y});
  UIManager::instance->VisualHideAllMainScreenPanels();
  // Catches up with changes made while the board was closed, since it listens only while it is
  // shown.
  onUpdatePoster();
  Messages().AddListener(
      MESSAGE_TYPE::ON_TOWN_TASK_UPDATE, [this](const AH_Message&) { onUpdatePoster(); },
      "BulletinBoardPanel", this);
}

void BulletinBoardPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  UIManager::instance->VisualShowAllMainScreenPanels();
  // The name must be the same as in ShowPanel(), or the listener stays.
  Messages().removeListener(MESSAGE_TYPE::ON_TOWN_TASK_UPDATE, "BulletinBoardPanel");
}

void BulletinBoardPanel::onUpdatePoster() {
  // Old sheets go first, so their places are free again when PutUp() looks for covered ones.
  std::erase_if(_allPosterCellList, [](const Ref<PosterCell>& cell) {
    if (Notices().HasTask(cell->TownTask())) return false;
    Resources().DestoryInstanceObj(Ref<Component>(cell));
    return true;
  });
  for (int i = 0; i < Notices().TownTaskCount(); ++i)
    if (const auto poster = Notices().GetTownTask(i); !GetPosterCell(poster)) PutUp(poster);
  for (const Ref<PosterCell>& cell : _allPosterCellList) cell->TownTask()->SolveUI(*cell);
}

// Compares the task objects themselves, so two tasks with the same picture get a sheet each.
Ref<PosterCell> BulletinBoardPanel::GetPosterCell(const std::shared_ptr<TownTask>& poster) const {
  for (const Ref<PosterCell>& cell : _allPosterCellList)
    if (cell->TownTask() == poster) return cell;
  return nullptr;
}

void BulletinBoardPanel::PutUp(const std::shared_ptr<TownTask>& poster) {
  if (!poster->PostResId().starts_with("poster_")) return;  // a broken save can have any id
  const Ref<Object> sheet = Resources().InstanceObj(poster->PostResId(), _poster_parent);
  const Ref<PosterCell> cell = sheet ? sheet->Get<PosterCell>() : nullptr;
  if (!cell) return;
  Rect& rect = *Rect::Of(*sheet);
  const auto isCovered = [&](const Ref<PosterCell>& other) {
    return std::abs(Rect::Of(other->Host())->AnchoredPosition().x - rect.AnchoredPosition().x) < 1 &&
           other->TownTask()->PostResId() == poster->PostResId();
  };
  // The new sheet isn't in the list yet; otherwise it would cover itself and the loop would never
  // end. If the picture belongs at x = 100, a second sheet hangs at -155 and a third at -410, each
  // 4 higher in y than the one before.
  while (std::ranges::any_of(_allPosterCellList, isCovered))
    rect.SetAnchoredPosition(rect.AnchoredPosition() + kNextSheet);
  cell->SetTownTask(poster);
  cell->Init();
  _allPosterCellList.push_back(cell);
}

void BulletinBoardPanel::OnFrame() {
  PhoneAppPanel::OnFrame();
  const float across = Input::instance().Axis("Horizontal");
  // Moves along one axis at a time; the horizontal one wins if both are pushed.
  const Vec2 pushed = across != 0 ? Vec2{across, 0} : Vec2{0, Input::instance().Axis("Vertical")};
  // The board moves against the push, so the view seems to move with it. The keys are scaled by
  // the frame time, but the wheel isn't: a wheel value of 1 changes y by -36.
  MoveMap(pushed * (-Time::instance().Frame() * _moveSpeed) -
          Vec2{0, Input::instance().Wheel() * kWheelStep});
}

// The shift is in world units but the limits are anchored positions, so the board is moved first
// and clamped afterwards. Drag, keys and wheel all pass through here and share the limits. Each
// lower limit must not exceed its upper one, as std::clamp requires.
void BulletinBoardPanel::MoveMap(Vec2 way) {
  Object& board = _rectBody->Host();
  board.SetPosition(board.Position() + Vec3(way, 0));
  Rect& rect = *Rect::Of(board);
  rect.SetAnchoredPosition({std::clamp(rect.AnchoredPosition().x, _bodyMoveLeftDown.x, _bodyMoveRightTop.x),
                            std::clamp(rect.AnchoredPosition().y, _bodyMoveLeftDown.y, _bodyMoveRightTop.y)});
}

void BulletinBoardPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_rectBody, _poster_parent, _bodyMoveLeftDown, _bodyMoveRightTop, _moveSpeed);
  fields.Read("posterCount", [this] { return _allPosterCellList.size(); });
}

// The diving club

void DivingTaskCell::SetTaskInfo(std::shared_ptr<DivingTaskInfo> offer) {
  _taskInfo = std::move(offer);
  txt_title->SetText(_taskInfo->_task_name);
  txt_desc->SetText(_taskInfo->_task_desc);
  std::string goals;
  // This task is made just to ask for its goal lines; it isn't started or given to the player.
  // Without a task the goals stay empty.
  if (const auto task = MakeTask(_taskInfo))
    for (const auto& [name, progress] : task->GetPawnTaskInfo()->_twoLineTxtList)
      goals += (goals.empty() ? "" : "　") + GText::GetLocalizeText(name) + " " + progress;
  txt_goal->SetText(goals);
  txt_grade->SetText(std::to_string(_taskInfo->_add_grade));
  txt_popularty->SetText(std::to_string(_taskInfo->_add_property));
  txt_money->SetText(std::to_string(_taskInfo->_add_money));
}

void DivingTaskCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(txt_title, txt_desc, txt_goal, txt_grade, txt_popularty, txt_money);
}

void DivingTaskPanel::Init() {
  PhoneAppPanel::Init();
  for (const Ref<DivingTaskCell>& cell : _allDivingTaskCellList) {
    // A click only selects the offer; accepting it takes the receive button.
    cell->onClick.Add(this, [this, cell] {
      SetTSelectTaskCell(cell);
      PlaySound("click_1");
    });
    cell->SetArrowsChoose(true);
    cell->Right = btn_receive->Host();  // not past the offers below, since that would choose them
  }
  btn_receive->onClick.Add(this, [this] { Receive(); });
}

void DivingTaskPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  onUpdateUI();
}

void DivingTaskPanel::onUpdateUI() {
  const auto offers = Notices().ThisDivingTaskInfoList();
  for (size_t i = 0; i < _allDivingTaskCellList.size(); ++i) {
    // With three cells and two offers, the third cell is hidden. Offers beyond the number of cells
    // aren't shown.
    _allDivingTaskCellList[i]->Host().SetActive(i < offers.size());
    if (i < offers.size()) _allDivingTaskCellList[i]->SetTaskInfo(offers[i]);
  }
  txt_nonetask->SetActive(offers.empty());
  btn_receive->SetUsable(!offers.empty());
  // The cells may now hold other offers or be hidden, so the old selection is dropped for the
  // first cell.
  SetTSelectTaskCell(offers.empty() ? nullptr : _allDivingTaskCellList.front());
}

void DivingTaskPanel::SetTSelectTaskCell(Ref<DivingTaskCell> cell) {
  _selectTaskCell = cell;
  // Going up from the button leads back to the selected cell, whichever it is.
  if (cell) btn_receive->Up = cell->Host();
}

// Without isShown no cell is marked, but the selection itself stays.
void DivingTaskPanel::ShowChoice(bool isShown) {
  for (const Ref<DivingTaskCell>& cell : _allDivingTaskCellList) {
    cell->_isChosen = isShown && cell == _selectTaskCell;
    cell->Host().Get<Image>()->SetTint(cell->_isChosen ? col_select : col_normal);
  }
}

void DivingTaskPanel::Receive() {
  if (!_selectTaskCell) return;
  const Ref<PlayerTaskManager> tasks = PlayerTaskManager::OfPlayer();
  const auto isDiving = [](const auto& task) { return task->TaskID().starts_with("diving_"); };
  // Tasks are counted by their id prefix, so with one the player can take another, and with two
  // the offer stays on the list.
  if (std::ranges::count_if(tasks->AllTasks(), isDiving) >= kMostDivingTasks)
    return CommonUIUtils::AddQuickMsg("最多同时领取两个潜水俱乐部任务");
  const auto offer = _selectTaskCell->TaskInfo();
  if (const auto task = MakeTask(offer)) tasks->AddTask(task);
  // The offer goes even if no task could be made from it, so a broken one doesn't stay on the
  // list.
  Notices().RemoveDivingTaskInfo(offer);
  onUpdateUI();
  BeginKeys();  // so one press too many takes no second one
  Input::instance().Rest();
}

void DivingTaskPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_allDivingTaskCellList, btn_receive, col_normal, col_select, txt_nonetask);
}

void DivingStatusPanel::ShowPanel() {
  UIPanel::ShowPanel();
  Clock().secondUpdate.Set(this, [this] { updateUI(); });
}

void DivingStatusPanel::HidePanel() {
  UIPanel::HidePanel();
  // Undoes the Set() in ShowPanel(), whose callback uses this panel.
  Clock().secondUpdate.RemoveAll(this);
}

void DivingStatusPanel::updateUI() {
  const Ref<EquipOxygenTank> tank = Player()->GetOxgenEquip();
  // Without a tank the text is 0/0 and the bar is empty.
  const ManProperty air = tank ? tank->_val_oxgen : ManProperty(0, 0, 0);
  // A maximum of 0 must not be divided by. With 30 of 120 left, the bar is filled to 0.25.
  img_val->SetFillAmount(air.MaxVal() > 0 ? air.ThisVal() / air.MaxVal() : 0);
  txt_val->SetText(Format("{0}/{1}", {air.ThisValInt(), air.MaxValInt()}));
}

void DivingStatusPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(img_val, txt_val);
}

}  // namespace seaside
