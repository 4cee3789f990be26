/*
 * Performs a character's scripted actions one step at a time. Begin ticks the opening steps once;
 * after that, each Tick of the activity goes to the current main step, and the index moves on when
 * that step is finished. The closing steps run from Tick after the last main step, or from Kill.
 * The steps act on the PawnController that is passed in: they set its target, pose, facing or
 * hands and leave the walking to it. Begin has to come before Tick, and an activity that has run
 * needs RevertAllCells before it can run again.
 */
#include "characters/PawnActivity.h"

#include "characters/Pawn.h"
#include "characters/PawnController.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "dialog/FeatureDialogManager.h"
#include "engine/base/Log.h"
#include "player/tools/HandedItem.h"

#include <cmath>

namespace seaside {

// The names stand in the order of the enum, because TickActivity uses the value of the type as the
// index.
std::vector<const char*> NamesOf(ActivityType) {
  return {"EMPTY", "TO_POS",   "SET_DIRECTION", "SET_STATE", "DELEGATE",
          "EQUIP", "USE_ITEM", "EMPTY_FOREVER", "DIALOG"};
}

// One step

ActivityCell::Ptr ActivityCell::Make(ActivityType type, float time) {
  // The constructor is private, so std::make_shared can't be used here.
  const Ptr cell(new ActivityCell);
  cell->_atype = type;
  cell->_totalTime = time;
  return cell;
}

ActivityCell::Ptr ActivityCell::Empty(float time) { return Make(ActivityType::EMPTY, time); }
ActivityCell::Ptr ActivityCell::CreateEmptyForeverActCell() { return Make(ActivityType::EMPTY_FOREVER); }

ActivityCell::Ptr ActivityCell::ToPos(float to_x, float to_y, bool isRun) {
  const Ptr cell = Make(ActivityType::TO_POS);
  cell->_to_pos = {to_x, to_y};
  cell->_isRun = isRun;
  return cell;
}

ActivityCell::Ptr ActivityCell::SetDirection(bool isLeft) {
  const Ptr cell = Make(ActivityType::SET_DIRECTION);
  cell->_set_is_left = isLeft;
  return cell;
}

ActivityCell::Ptr ActivityCell::SetState(PawnState state, float time) {
  const Ptr cell = Make(ActivityType::SET_STATE, time);
  cell->_set_state = state;
  return cell;
}
ActivityCell::Ptr ActivityCell::SetState(SecondPawnState secondState, float time) {
  const Ptr cell = Make(ActivityType::SET_STATE, time);
  cell->_set_second_state = secondState;
  return cell;
}
ActivityCell::Ptr ActivityCell::SetState(PawnState state, SecondPawnState secondState, float time) {
  const Ptr cell = SetState(state, time);
  cell->_set_second_state = secondState;
  return cell;
}

ActivityCell::Ptr ActivityCell::Delegate(ActivityCellFunc func) {
  const Ptr cell = Make(ActivityType::DELEGATE);
  cell->_func = std::move(func);
  return cell;
}

ActivityCell::Ptr ActivityCell::Equip(Ref<Object> handItem, bool isLeft) {
  const Ptr cell = Make(ActivityType::EQUIP);
  cell->_handed_item_obj = handItem;
  cell->_set_is_left = isLeft;
  return cell;
}

ActivityCell::Ptr ActivityCell::UseItem(std::shared_ptr<BegItem> item) {
  const Ptr cell = Make(ActivityType::USE_ITEM);
  cell->_begItem = std::move(item);
  return cell;
}

ActivityCell::Ptr ActivityCell::Dialog(std::shared_ptr<FeatureDialog> dialog, std::string titleName) {
  const Ptr cell = Make(ActivityType::DIALOG);
  cell->_dialog = std::move(dialog);
  cell->_dialog_titlename = std::move(titleName);
  return cell;
}

void ActivityCell::TickActivity(Ref<PawnController> pawn, float deltaTime) {
  _isBegin = true;
  if (_isFinished)
    return Log::Warning(std::string("this activiy: ") + NamesOf(_atype)[static_cast<size_t>(_atype)] +
                        " is already finished");
  _finishedTime += ClockManager::instance->SecondsPreTime() * deltaTime;
  switch (_atype) {
    case ActivityType::EMPTY:
      _isFinished = _finishedTime >= _totalTime;
      return;
    case ActivityType::TO_POS:
      _isFinished = IsWalkOver(*pawn);
      // On the tick that ends the walk, the target becomes the character's own position. Otherwise
      // it would keep pressing toward a place that it may be unable to reach.
      pawn->SetTargetPos(_isFinished ? pawn->Host().Position() : Vec3(_to_pos));
      if (_isRun) pawn->SetIsInputNormalSpeedUp(!_isFinished);
      return;
    case ActivityType::SET_DIRECTION:
      _isFinished = true;
      return pawn->SetIsLeft(_set_is_left);
    case ActivityType::SET_STATE:
      // The poses are set again on each tick, so a step with a duration restores them if something
      // else changes them meanwhile.
      if (_set_second_state) pawn->SetSecondPState(*_set_second_state);
      if (_set_state) pawn->SetPState(*_set_state);
      _isFinished = _finishedTime > _totalTime;
      return;
    case ActivityType::DELEGATE:
      // Marked before the call, so a function that throws isn't called again: the next tick only
      // logs the warning, and the activity moves on.
      _isFinished = true;
      return _func(pawn);
    case ActivityType::EQUIP: {
      _isFinished = true;
      const Ref<HandedItem> item = _handed_item_obj ? _handed_item_obj->Get<HandedItem>() : nullptr;
      return _set_is_left ? pawn->SetLeftHandItem(item) : pawn->SetRightHandItem(item);
    }
    case ActivityType::USE_ITEM:
      _isFinished = true;
      return;
    case ActivityType::EMPTY_FOREVER:
      return;
    case ActivityType::DIALOG:
      // Only the first tick opens the dialogue; later ones wait for the callback. The callback
      // holds the step weakly, so closing the dialogue does nothing if the step no longer exists.
      if (std::exchange(_hasShowDialog, true)) return;
      Dialogs().InvokeDownDialog(_dialog, _dialog_titlename, pawn->Player(), nullptr,
                                 [cell = weak_from_this()](bool) {
                                   if (const Ptr shown = cell.lock()) shown->_isFinished = true;
                                 });
  }
}

// True if it has arrived, can't get further, or was moved to another place.
bool ActivityCell::IsWalkOver(const PawnController& pawn) {
  constexpr float kLeap = 1, kHeadway = 0.001f;
  constexpr int kMostSteps = 5;
  const float way = std::abs(pawn.Host().Position().x - _to_pos.x);
  // The distance starts as infinity, so the first tick counts as headway and clears _stepsBlocked,
  // which Revert doesn't reset. After that, going from 3 to 2.98 units left is a headway of 0.02.
  const float headway = std::exchange(_wayLeft, way) - way;
  _stepsBlocked = headway > kHeadway || pawn.OwnerPawn()->IsInAction() ? 0 : _stepsBlocked + 1;
  // A distance that grows from 2 to 5 units in one tick gives a headway of -3, which means that
  // something else moved the character. The sixth blocked tick in a row also ends the walk.
  return way < 0.1f || headway < -kLeap || _stepsBlocked > kMostSteps;
}

void ActivityCell::OnKill(Ref<PawnController> pawn) {
  if (_atype != ActivityType::TO_POS || !_isBegin) return;
  // This also applies to a walk that has already ended, since Kill goes through all main steps.
  pawn->SetPState(PawnState::Idle);
  if (_isFinished) return;
  pawn->SetTargetPos(pawn->Host().Position());  // or it would walk on
  if (_isRun) pawn->SetIsInputNormalSpeedUp(false);
}

void ActivityCell::Revert() {
  _isBegin = _isFinished = _hasShowDialog = false;
  _finishedTime = 0;
  _wayLeft = INFINITY;
}

// All of them

PawnActivity::PawnActivity(Cells cells, Cells beginCells, Cells endCells, bool beKillByNormalInput)
    : _activityCells(std::move(cells)),
      _begin_cells(std::move(beginCells)),
      _end_cells(std::move(endCells)),
      _beKillByNormalInput(beKillByNormalInput),
      _UUID(_activityUUID++) {}

std::shared_ptr<PawnActivity> PawnActivity::Create(Cells cells, Cells beginCells, Cells endCells,
                                                   bool beKillByNormalInput) {
  const std::shared_ptr<PawnActivity> activity(
      new PawnActivity(std::move(cells), std::move(beginCells), std::move(endCells), beKillByNormalInput));
  // SetOwnActivity needs a shared pointer, which doesn't exist yet in the constructor.
  for (const ActivityCell::Ptr& cell : activity->_activityCells) cell->SetOwnActivity(activity);
  return activity;
}

void PawnActivity::TickOnce(const Cells& cells, Ref<PawnController> pawn) {
  constexpr float kSeconds = 10;  // steps that take no longer end at once
  // Iterating over a copy keeps the steps alive while they run code that can release the activity.
  // Each one gets a single tick, whether it finishes or not.
  for (const ActivityCell::Ptr& cell : Cells(cells)) cell->TickActivity(pawn, kSeconds);
}

void PawnActivity::Begin(Ref<PawnController> pawn) {
  // Set before the steps run: if one of them starts another activity, Kill must take this one as
  // begun and run its closing steps.
  _isBegin = true;
  TickOnce(_begin_cells, pawn);
  _pawn = pawn;
}

void PawnActivity::Tick(Ref<PawnController> pawn, float deltaTime) {
  if (!_isBegin) return Log::Error("this activity had not began ");
  if (_nowActIdx < static_cast<int>(_activityCells.size())) {
    // Held by value, because a step can have itself replaced through OuterSetActivity while it
    // runs. Three immediate steps take three ticks, and the fourth tick runs the closing steps.
    const ActivityCell::Ptr cell = _activityCells[static_cast<size_t>(_nowActIdx)];
    cell->TickActivity(pawn, deltaTime);
    if (cell->IsFinished()) ++_nowActIdx;
    return;
  }
  // Marked first, so a Kill that is caused by a closing step returns at once and doesn't run these
  // steps again.
  _isFinished = true;
  TickOnce(_end_cells, pawn);
}

void PawnActivity::Kill(Ref<PawnController> pawn) {
  if (!_isBegin || _isFinished) return;
  _isFinished = true;
  TickOnce(_end_cells, pawn);
  for (const ActivityCell::Ptr& cell : _activityCells) cell->OnKill(pawn);
}

bool PawnActivity::IsOnTheWay() const {
  const size_t step = static_cast<size_t>(_nowActIdx);
  return step < _activityCells.size() && _activityCells[step]->Type() == ActivityType::TO_POS;
}

// Only resets the progress: it runs no closing steps and leaves the character as it is.
void PawnActivity::RevertAllCells() {
  for (const Cells* cells : {&_begin_cells, &_end_cells, &_activityCells})
    for (const ActivityCell::Ptr& cell : *cells) cell->Revert();
  _isFinished = _isBegin = false;
  _nowActIdx = 0;
}

void PawnActivity::OuterSetActivity(int index, ActivityCell::Ptr cell) {
  if (index < static_cast<int>(_activityCells.size()))
    _activityCells[static_cast<size_t>(index)] = std::move(cell);
}

}  // namespace seaside
