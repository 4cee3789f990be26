#include "ai/AIController.h"

#include "characters/PlayerState.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/DialogCloud.h"
#include "world/VritualHouse.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<AIController>("AIController");
}

void AIController::Init() {
  Log::Info("AIController Init : " + Host().Name());
  const auto onSceneChanged = [this](const AH_Message& message) {
    if (message.Param<Ref<PawnController>>(0) == Ref<PawnController>(this)) StayHere();
  };
  InGameManager::instance->MsgDispatcher().AddListener(MESSAGE_TYPE::SCENE_CHANGED, onSceneChanged,
                                                       "player_" + _player->GetUniqueId(), this);
  updateAIShowStatus();
  StayHere();
  MoveIn();
}

void AIController::MoveIn() {
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  Ref<HouseState> house;
  if (_has_really_house)
    house = scenes.GetHouse(_really_house_id);
  else if (_set_house_entrance.empty())
    return;  // some sleep on the beach
  else if (const Ref<VritualHouse> made = scenes.CreateNewVirtualHouse(_set_house_entrance))
    house = made->Host().Get<HouseState>();
  if (!house) return Log::Error(_player->PlayerNameId() + " finds no home");
  house->owningPlayer = _player;
  _player->ReGetHouse();
}

void AIController::StayHere() { SetTargetPos(Host().Position()); }

// Who can see it

void AIController::SetSeen(bool& flag, bool isSeen) {
  flag = isSeen;
  updateAIShowStatus();
}

void AIController::updateAIShowStatus() {
  SetIsShow(_isInPlayerSight || _isInSceneWindowShow || _isInFlowing || IsInShow());
}

void AIController::SetIsInShow(bool isInShow) {
  PawnController::SetIsInShow(isInShow);
  isInShow ? AddInterrupt() : RemoveInterrupt();
  updateAIShowStatus();
}

// While something goes on with it

void AIController::SetInterruptBehaviourTreeCount(int count) {
  _interruptBehaviourTreeCount = count;
  if (IsInInterruptBehaviourTree()) StayHere();
}

void AIController::SetIsInDialog(bool isInDialog) {
  PawnController::SetIsInDialog(isInDialog);
  isInDialog ? AddInterrupt() : RemoveInterrupt();
}

void AIController::SetIsInDialogWithOtherAI(bool talks) {
  _isInDialogWithOtherAI = talks;
  constexpr float kForever = 1000000;
  talks ? ShowDialogCloud(DialogType::IN_DIALOG_, "", kForever) : HideDialogCloud();
}

void AIController::Describe(Fields& fields) {
  PawnController::Describe(fields);
  fields("_isInPlayerSight", _isInPlayerSight);
}

}  // namespace seaside
