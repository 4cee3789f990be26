// What the player does with clicks and long presses on the world.
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/resources/ResourceTag.h"
#include "dialog/FateManager.h"
#include "dialog/Talk.h"
#include "engine/ui/Ui.h"
#include "farm/TreeItem.h"
#include "farm/animals/AnimalPawn.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/input/MouseInputManager.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceFertManager.h"
#include "player/placing/PlaceItemManager.h"
#include "player/tools/SII_Arrow.h"
#include "ui/CommonUIUtils.h"
#include "world/SceneEntrance.h"
#include "world/objects/ClickableItem.h"
#include "world/objects/RemovePlaceItemManager.h"
#include "world/objects/Transport.h"

#include <cmath>

namespace seaside {

void PlayerController::OnClick() {
  if (IsInRunningAction() || Ui::instance().IsPointerOver() || LockPlayerInput()) return;
  const Ref<Object> thing = MouseInputManager::instance->ThisSelectItem();
  if (!thing) return;
  if (const Ref<ClickableItem> clickable = thing->Get<ClickableItem>()) return clickable->OnClick();
  if (const Ref<AnimalPawn> animal = thing->Get<AnimalPawn>()) {
    if (animal->CanInteract()) animal->OnInteract();
    return;
  }
  if (const Ref<SII_Arrow> arrow = thing->GetAbove<SII_Arrow>()) {
    const Ref<ResourceTag> tag = arrow->Host().Get<ResourceTag>();
    if (tag && AddNewItemToMainBeg(std::make_shared<BegItem>(tag->RES_ID))) arrow->Host().Destroy();
    return;
  }

  const Ref<SceneItem> item = thing->Get<SceneItem>();
  const Vec3 way = thing->Position() - Host().Position();
  if (!item || thing->Get<SceneEntrance>()) return;
  if (std::abs(way.x) > 2 || std::abs(way.y) >= 5) {
    if (thing->Get<SceneInteractItem>() && !PhoneTouchManager::instance->IsInPlaceItemMode())
      CommonUIUtils::AddQuickMsg("离得太远了，走近些吧", 2);
    return;
  }
  // A click with a demolition licence doesn't use the facility.
  if (RemovePlaceItemManager::instance->IsInRemoving() && item->SceneItemPlaceLevel() > 0) return;
  if (const Ref<TreeItem> tree = thing->Get<TreeItem>()) return tree->BeShake();
  if (const Ref<SII_Elevator> lift = thing->Get<SII_Elevator>()) return SetSInterateItem(lift);
  if (const Ref<SceneInteractItem> usable = thing->Get<SceneInteractItem>()) return SetSInterateItem(usable);
  if (item->_hasClickWord) talk::Say(item->GetTxtName(), item->_clickWordStr);
}

// While furnishing, a long press takes up a thing. Each press does this once.
void PlayerController::OnLongPress() {
  PlaceItemManager& placing = *PlaceItemManager::instance;
  if (_isLongPressDone || !PhoneTouchManager::instance->IsInPlaceItemMode() || IsInRunningAction() ||
      Ui::instance().IsPointerOver() || LockPlayerInput() || placing.IsPlayerIsPlacingItem() ||
      placing.IsPlayerMovingItem() || PlaceFertManager::instance->IsInFerting())
    return;
  _isLongPressDone = true;
  placing.TakeUpPressed();
}

}  // namespace seaside
