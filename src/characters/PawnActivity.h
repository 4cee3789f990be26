#pragma once
#include "characters/PawnState.h"
#include "engine/base/Vector.h"
#include "engine/scene/Object.h"

#include <cmath>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace seaside {

class BegItem;
class FeatureDialog;
class PawnActivity;
class PawnController;

enum class ActivityType {
  EMPTY,
  TO_POS,
  SET_DIRECTION,
  SET_STATE,
  DELEGATE,
  EQUIP,
  USE_ITEM,
  EMPTY_FOREVER,
  DIALOG
};
std::vector<const char*> NamesOf(ActivityType);

// One step of an activity. Times are in game seconds.
class ActivityCell : public std::enable_shared_from_this<ActivityCell> {
 public:
  using Ptr = std::shared_ptr<ActivityCell>;
  using ActivityCellFunc = std::function<void(Ref<PawnController>)>;

  static Ptr Empty(float time);  // waits
  // Walks to the position, or as far as nothing blocks the way. Only x is used.
  static Ptr ToPos(float to_x, float to_y, bool isRun);
  static Ptr SetDirection(bool isLeft);              // turns
  static Ptr SetState(PawnState state, float time);  // keeps a pose
  static Ptr SetState(SecondPawnState secondState, float time);
  static Ptr SetState(PawnState state, SecondPawnState secondState, float time);
  static Ptr Delegate(ActivityCellFunc func);  // calls a function
  // Puts the object into that hand; none empties the hand.
  static Ptr Equip(Ref<Object> handItem, bool isLeft);
  static Ptr UseItem(std::shared_ptr<BegItem> item);  // only records which item is used
  static Ptr CreateEmptyForeverActCell();             // lasts until the activity is cancelled
  // Lasts until the dialogue is closed.
  static Ptr Dialog(std::shared_ptr<FeatureDialog> dialog, std::string titleName);

  void TickActivity(Ref<PawnController> pawn, float deltaTime);
  void OnKill(Ref<PawnController> pawn);
  void Revert();

  ActivityType Type() const { return _atype; }
  bool IsFinished() const { return _isFinished; }
  void SetIsFinished(bool finished) { _isFinished = finished; }
  bool IsBegin() const { return _isBegin; }
  void SetIsBegin(bool begun) { _isBegin = begun; }
  // The activity whose current main step this is
  std::shared_ptr<PawnActivity> OwnActivity() const { return _ownActivity.lock(); }
  void SetOwnActivity(const std::shared_ptr<PawnActivity>& activity) { _ownActivity = activity; }
  std::shared_ptr<BegItem> Item() const { return _begItem; }

 private:
  ActivityCell() = default;
  static Ptr Make(ActivityType type, float time = 0);
  bool IsWalkOver(const PawnController& pawn);

  ActivityType _atype = ActivityType::EMPTY;
  float _totalTime = 0, _finishedTime = 0;
  bool _isFinished = false;
  Vec2 _to_pos;
  bool _isRun = false;
  float _wayLeft = INFINITY;
  int _stepsBlocked = 0;
  std::optional<PawnState> _set_state;
  std::optional<SecondPawnState> _set_second_state;
  bool _set_is_left = false;
  Ref<Object> _handed_item_obj;
  std::shared_ptr<BegItem> _begItem;
  std::weak_ptr<PawnActivity> _ownActivity;
  ActivityCellFunc _func;
  bool _isBegin = false;
  std::shared_ptr<FeatureDialog> _dialog;
  std::string _dialog_titlename;
  bool _hasShowDialog = false;
};

// A short script that a character performs: steps that run once at the beginning, the main steps one after
// another, and steps that run once when the activity ends or is cancelled.
class PawnActivity {
 public:
  using Cells = std::vector<ActivityCell::Ptr>;

  static std::shared_ptr<PawnActivity> Create(Cells cells = {}, Cells beginCells = {}, Cells endCells = {},
                                              bool beKillByNormalInput = true);

  void Begin(Ref<PawnController> pawn);
  void Tick(Ref<PawnController> pawn, float deltaTime);
  void Kill(Ref<PawnController> pawn);
  void RevertAllCells();                                     // makes the activity ready to run again
  void OuterSetActivity(int index, ActivityCell::Ptr cell);  // replaces that main step

  bool IsFinished() const { return _isFinished; }
  void SetIsFinished(bool finished) { _isFinished = finished; }
  bool IsBegin() const { return _isBegin; }
  void SetIsBegin(bool begun) { _isBegin = begun; }
  int ActIdx() const { return _nowActIdx; }  // the index of the current main step
  void SetActIdx(int index) { _nowActIdx = index; }
  bool IsOnTheWay() const;            // whether the current main step is a walk
  int UUID() const { return _UUID; }  // a buff stores this number to end with the activity
  void SetUUID(int uuid) { _UUID = uuid; }
  Ref<PawnController> OwnPawn() const { return _pawn; }
  void SetOwnPawn(Ref<PawnController> pawn) { _pawn = pawn; }
  bool BeKillByNormalInput() const { return _beKillByNormalInput; }

 private:
  PawnActivity(Cells cells, Cells beginCells, Cells endCells, bool beKillByNormalInput);
  static void TickOnce(const Cells& cells, Ref<PawnController> pawn);

  Cells _activityCells, _begin_cells, _end_cells;
  bool _isFinished = false, _isBegin = false;
  int _nowActIdx = 0;
  bool _beKillByNormalInput;
  inline static int _activityUUID = 0;
  int _UUID;
  Ref<PawnController> _pawn;
};

}  // namespace seaside
