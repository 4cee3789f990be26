/*
 * Keeps the list of running activities in the order they were added and tells which of them a pawn
 * stands in. Adding and removing both look the id up first, so an id is in the list at most once
 * and a message goes out only when the list has changed. Landmarks are found by id at each
 * question, so the list holds no reference to them.
 */
#include "tasks/events/TownActivityManager.h"

#include "characters/PawnController.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(TownActivityManager);

void AnnounceActivities() { Send(MESSAGE_TYPE::ON_TOWN_ACTIVITY_UPDATE); }

// A landmark that can't be found or a null pawn counts as not being there.
bool IsAt(const TownActivity& activity, Ref<PawnController> pawn) {
  const Ref<AILandMark> region = BaseSceneManager::instance->GetAILandMarkById(activity._landmark_id);
  return region && pawn && region->CheckIsIn(pawn);
}

}  // namespace

void TownActivityManager::AddTownActivity(const std::string& id, const std::string& landmarkId,
                                          std::optional<CommonOption> option) {
  if (GetRunningTownActivity(id)) return;
  _allRunningTownActivities.push_back(std::make_shared<TownActivity>(id, landmarkId, std::move(option)));
  AnnounceActivities();
}

void TownActivityManager::RemoveTownActivity(std::string_view id) {
  // For an unknown id the lookup gives null, which matches no entry, so nothing is erased and
  // nothing is sent.
  if (std::erase(_allRunningTownActivities, GetRunningTownActivity(id)) > 0) AnnounceActivities();
}

std::shared_ptr<TownActivity> TownActivityManager::GetRunningTownActivity(std::string_view id) const {
  const auto found = std::ranges::find(_allRunningTownActivities, id, &TownActivity::_activity_id);
  return found == _allRunningTownActivities.end() ? nullptr : *found;
}

std::vector<std::shared_ptr<TownActivity>> TownActivityManager::GetInActivityRegion(
    Ref<PawnController> pawn) const {
  std::vector<std::shared_ptr<TownActivity>> around;
  for (const auto& activity : _allRunningTownActivities)
    if (IsAt(*activity, pawn)) around.push_back(activity);
  return around;
}

bool TownActivityManager::CheckIsInActRegion(std::string_view id, Ref<PawnController> pawn) const {
  const auto activity = GetRunningTownActivity(id);
  return activity && IsAt(*activity, pawn);
}

}  // namespace seaside
