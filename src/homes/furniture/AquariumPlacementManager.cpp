/*
 * Lets the player drag a preview of a bag item through a fish tank and drop it there. StartPlacing
 * creates the preview and locks the player's input, OnFrame moves and tints it, and releasing the
 * button calls Finish if the place is good. Every end goes through CancelPlacing, which releases
 * the lock.
 */
#include "homes/furniture/AquariumPlacementManager.h"

#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "homes/Uses.h"
#include "homes/furniture/SII_FishTank.h"
#include "items/bags/BegItem.h"
#include "player/PlayerController.h"
#include "player/input/MouseInputManager.h"

namespace seaside {

REGISTER_COMPONENT(AquariumPlacementManager);

void AquariumPlacementManager::StartPlacing(std::shared_ptr<BegItem> item, Ref<SII_FishTank> tank) {
  // Ends a placement still in progress, so that its preview is removed and input locks don't pile
  // up.
  CancelPlacing();
  CurrentItem = Resources().InstanceObj(item->itemId, tank->Host())->Get<FishTankPlaceableItem>();
  CurrentFishTank = tank;
  _thisPlaceBegItem = std::move(item);
  Hero().AddLockPlayerInput();
}

void AquariumPlacementManager::CancelPlacing() {
  // _thisPlaceBegItem marks a running placement. Emptying it here makes repeated calls harmless
  // and removes the lock once for each StartPlacing.
  if (!std::exchange(_thisPlaceBegItem, nullptr)) return;
  if (CurrentItem) Resources().DestoryInstanceObj(CurrentItem);
  CurrentItem = nullptr;
  CurrentFishTank = nullptr;
  Hero().RemoveLockPlayerInput();
}

void AquariumPlacementManager::OnFrame() {
  // Also the normal way out in each frame when nothing is being placed.
  if (!CurrentItem || !CurrentFishTank) return CancelPlacing();
  CurrentItem->Host().SetPosition(MouseInputManager::instance->MouseWorldPos());
  const bool canLie = CanLieHere();
  Tint(canLie ? Color{0, 1, 0, 0.6f} : Color{1, 0, 0, 0.6f});
  if (!Input::instance().IsButtonUp(0)) return;
  if (canLie) Finish();
  CancelPlacing();
}

bool AquariumPlacementManager::CanLieHere() const {
  if (CurrentItem->Type == PlaceType::LayerFillType)
    return CurrentFishTank->Contains(CurrentItem->Host().Position());
  // Ornaments are tested where they would land, not at the pointer. Radii of 0.3 and 0.4 need at
  // least 0.7 between the landing point and the other centre. Stone layers don't block, and the
  // preview skips itself.
  const Vec2 centre = CurrentItem->GetPlacementCenter(), foot = CurrentFishTank->NearestBottomPoint(centre);
  for (const Ref<FishTankPlaceableItem>& other : CurrentFishTank->Host().AllBelow<FishTankPlaceableItem>())
    if (other != CurrentItem && other->Type != PlaceType::LayerFillType &&
        Length(other->GetPlacementCenter() - foot) <
            other->GetScaledRadius() + CurrentItem->GetScaledRadius())
      return false;
  return Length(centre - foot) <= maxDistanceToBottom;
}

void AquariumPlacementManager::Finish() {
  // CurrentItem stays set here, so CancelPlacing removes the preview once the tank has its layer.
  if (CurrentItem->Type == PlaceType::LayerFillType)
    return CurrentFishTank->FillBottomWithStones(_thisPlaceBegItem);
  const Vec2 centre = CurrentItem->GetPlacementCenter();
  Object& ornament = CurrentItem->Host();
  // Shifts the object by the way from its placement centre to the bottom, since the two origins
  // may differ: position y 3, centre 2.8 and bottom 2.5 give 2.7.
  ornament.SetPosition(Vec2(ornament.Position()) + CurrentFishTank->NearestBottomPoint(centre) - centre);
  // Must come before CurrentItem is emptied, because Tint reaches the sprites through it.
  Tint({});
  CurrentItem = nullptr;  // so that CancelPlacing doesn't remove it
}

void AquariumPlacementManager::Tint(Color color) const {
  for (const Ref<SpriteRenderer>& sprite : CurrentItem->Host().AllBelow<SpriteRenderer>(Inactive::Include))
    sprite->SetTint(color);
}

void AquariumPlacementManager::Describe(Fields& fields) { FIELDS(maxDistanceToBottom); }

}  // namespace seaside
