/*
 * Waters plants by the clock. InitFunc subscribes to the minute event, and OnPlaySprinker then
 * plays the effects and fills the moisture of every plant listed in the grid cells around it.
 * Placing and loading both end in OnResetPos, which restores rotation and drawing order.
 */
#include "farm/Sprinkers.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/IngameCellManager.h"
#include "core/time/G_Time.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/draw/Drawable.h"
#include "engine/scene/Fields.h"
#include "farm/PlantItem.h"
#include "world/BaseSceneManager.h"

namespace seaside {

REGISTER_COMPONENT(Sprinkers);

void Sprinkers::InitFunc() {
  SceneInteractItem::InitFunc();
  Clock().minuteUpdate.Add(this, [this] {
    // The count starts at 0 with InitFunc, so the first watering comes on the fifth minute event
    // after it.
    if (++_accMin % 5 == 0) OnPlaySprinker();
  });
}

void Sprinkers::OnPlaySprinker() {
  if (const Ref<Animator> animator = Host().Get<Animator>()) animator->SetTrigger("is_play");
  const Ref<AudioSource> audio = Host().Get<AudioSource>();
  // Only the sound depends on the main player's scene; the watering below happens in any scene.
  if (audio && Host().GetAbove<BaseScene>() == BaseSceneManager::instance->GetMainPlayerScene())
    audio->Play();

  IngameCellManager& grid = InGameManager::instance->TIngameCellManager();
  const Vec2 cell = grid.GetCellVectorKey(Host());
  // The radius widens the area along x only: 1 covers 3 by 3 cells, 2 covers 5 by 3.
  for (int x = -_radius; x <= _radius; ++x)
    for (int y = -1; y <= 1; ++y)
      if (const auto* group = grid.GetCellGroup(
              grid.GetCellKey(cell.x + static_cast<float>(x), cell.y + static_cast<float>(y))))
        for (const Ref<PlantItem>& plant : group->_allPlantItemList) plant->SetMoistVal(1);
}

void Sprinkers::OnResetPos() {
  Host().SetLocalRotation(0);
  if (const Ref<SortingGroup> group = Host().Get<SortingGroup>()) group->SetSortingOrder(25);
}

void Sprinkers::OnPlaceFinished() {
  SceneInteractItem::OnPlaceFinished();
  OnResetPos();
}

void Sprinkers::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  OnResetPos();
}

void Sprinkers::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_radius);
}

}  // namespace seaside
