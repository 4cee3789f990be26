#include "social/roles/StoryShow.h"

#include "core/Game.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "dialog/ShowSystem.h"
#include "social/roles/Worker.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"

namespace seaside {

bool StoryShow::IsDue(const Worker& role) const {
  const Ref<BaseScene> here = BaseSceneManager::instance->GetMainPlayerScene();
  const int hour = Clock().Hour();
  return here && here->SceneId() == scene && hour >= firstHour && hour <= lastHour &&
         ShowSystem::instance->CanSurprisePlayer() && role.Friendly() >= friendly &&
         !Story().HasMark(std::string(id) + "_finished");
}

void StoryShow::Begin() const { ShowSystem::instance->BeginShow(id); }

}  // namespace seaside
