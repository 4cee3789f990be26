#pragma once
#include "social/roles/Worker.h"
#include "world/ScenePosPair.h"

namespace seaside {

class SII_HoldPeople;
class WorkPlace;

// The role of a townsperson with a place to work.
class SimpleWorker : public Worker {
 public:
  enum class WorkingState { IN_WORK, OUT_OF_WORK };

  Ref<WorkPlace> work_place;
  bool _isMainWorker = false;  // the work place is open while this person works

  void Init(Ref<PawnController> pawn) override;

  WorkingState TWorkingState() const { return _workingState; }
  void SetTWorkingState(WorkingState state);
  virtual void OnBeginWork() {}
  virtual void OnEndWork();

  // The person's seat or counter, and the way to work
  Ref<SII_HoldPeople> WorkPlaceHoldItem() const;
  ScenePosPair WorkPlaceHoldItemScenePosPair() const;  // the present position, if there is no seat
  ScenePosPair WorkScenePosPair() const;

  const std::vector<std::string>& WelcomeDialogList() const { return _welcome_dialog_list; }
  bool IsRandomRound() const { return _isRandomRound; }
  void SetIsRandomRound(bool isRandom) { _isRandomRound = isRandom; }
  bool OpenOrCloseWorkPlace() const { return true; }

  void Describe(Fields& fields) override;

 private:
  WorkingState _workingState = WorkingState::OUT_OF_WORK;
  std::vector<std::string> _welcome_dialog_list;  // for customers who come in
  bool _isRandomRound = false;
};

}  // namespace seaside
