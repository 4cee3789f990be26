/*
 * Moves a townsperson between duty and leisure and keeps the work place in step. A change of state
 * renews the spoken lines through Worker, then runs the hook for the beginning or end of work, and
 * then informs the place. Going off duty also notifies the player's task if the player is carrying
 * this person's order. The position methods tell where the person belongs during work.
 */
#include "social/roles/SimpleWorker.h"

#include "ai/AIController.h"
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "economy/DeleveryManager.h"
#include "economy/JobTasks.h"
#include "economy/shops/WorkPlace.h"
#include "engine/scene/Fields.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "tasks/PlayerTaskManager.h"
#include "world/BaseScene.h"

namespace seaside {

REGISTER_COMPONENT(SimpleWorker);

void SimpleWorker::Init(Ref<PawnController> pawn) {
  Worker::Init(pawn);
  // A shift that is still open when the day changes ends here, and OnEndWork runs for it.
  Clock().dayUpdate.Add(this, [this] { SetTWorkingState(WorkingState::OUT_OF_WORK); });
}

void SimpleWorker::SetTWorkingState(WorkingState state) {
  // The new state is stored before the comparison, so the hooks already read it. Setting the same
  // state again informs the place once more but runs no hook.
  const bool changes = std::exchange(_workingState, state) != state, works = state == WorkingState::IN_WORK;
  SetRunning(works);
  const bool keepsPlace = work_place && _isMainWorker;
  if (keepsPlace) work_place->SetMainWorker(this);
  if (changes) {
    if (works)
      OnBeginWork();
    else
      OnEndWork();
  }
  if (work_place) work_place->OnWorkerChangeWorkState(this);
  // Last, because only the main worker closes a place.
  if (keepsPlace && !works) work_place->SetMainWorker(nullptr);
}

void SimpleWorker::OnEndWork() {
  const Ref<AIController> mind = Host().Get<AIController>();
  const std::shared_ptr<DeleveryOrder> order = mind ? mind->ThisRunningDeleveryOrder() : nullptr;
  if (!order || !PawnManager::instance->CheckIsPlayer(order->_worker_uuid)) return;
  // The order is matched by identity, so the player's other deliveries go on.
  for (const auto& task : PlayerTaskManager::OfPlayer()->GetTasksByID("delivery_order"))
    if (const auto delivery = std::dynamic_pointer_cast<DelevaryOrderTask>(task);
        delivery && delivery->_delevery_order == order)
      delivery->OnTargetPlayerOffWork();
}

Ref<SII_HoldPeople> SimpleWorker::WorkPlaceHoldItem() const {
  return work_place ? work_place->WorkPlaceHoldItem() : nullptr;
}

ScenePosPair SimpleWorker::WorkPlaceHoldItemScenePosPair() const {
  const Ref<SII_HoldPeople> seat = WorkPlaceHoldItem();
  return seat ? seat->GetScenePosPair() : Host().Get<AIController>()->GetScenePosPair();
}

ScenePosPair SimpleWorker::WorkScenePosPair() const {
  // A helper, or a main worker without a seat, goes to the place itself. Without a place, the
  // answer is the person's own position.
  if (!work_place || (_isMainWorker && WorkPlaceHoldItem())) return WorkPlaceHoldItemScenePosPair();
  return {work_place->Host().GetAbove<BaseScene>()->SceneId(), work_place->Host().Position()};
}

void SimpleWorker::Describe(Fields& fields) {
  Worker::Describe(fields);
  FIELDS(_welcome_dialog_list);
  fields.Call("Work", [this](const Json& works) {
    SetTWorkingState(works.AsBool() ? WorkingState::IN_WORK : WorkingState::OUT_OF_WORK);
  });
}

}  // namespace seaside
