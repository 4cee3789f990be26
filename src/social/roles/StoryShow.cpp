/*
 * Decides from the story marks, the player's scene, the clock and the friendship whether a
 * cut-scene may start now, and starts it through the show system.
 */
#include "social/roles/StoryShow.h"

#include "core/Game.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "dialog/ShowSystem.h"
#include "social/roles/Worker.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"

#include <algorithm>

namespace seaside {

const StoryShow* StoryShow::NextOf(std::span<const StoryShow> chapters, const Worker& role) {
  // A chapter that isn't due holds back those after it, even if their own conditions are met.
  const auto next = std::ranges::find_if_not(chapters, &StoryShow::WasPlayed);
  return next != chapters.end() && next->IsDue(role) ? &*next : nullptr;
}

bool StoryShow::WasPlayed() const { return Story().HasMark(std::string(id) + "_finished"); }

bool StoryShow::IsDue(const Worker& role) const {
  return ShowSystem::instance->CanSurprisePlayer() && IsItsTime(role);
}

bool StoryShow::IsItsTime(const Worker& role) const {
  const Ref<BaseScene> here = BaseSceneManager::instance->GetMainPlayerScene();
  // Both hours are included: 17 to 19 lasts until 19:59. A range can't run past midnight, because
  // no hour would satisfy both comparisons.
  const int hour = Clock().Hour();
  return here && here->SceneId() == scene && hour >= firstHour && hour <= lastHour &&
         role.Friendly() >= friendly && !WasPlayed();
}

void StoryShow::Begin() const { ShowSystem::instance->BeginShow(id); }

}  // namespace seaside
