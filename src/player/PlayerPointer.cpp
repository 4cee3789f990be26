// What the player does with a click on the world.
#include "characters/PlayerState.h"
#include "core/ResourceTag.h"
#include "engine/ui/Ui.h"
#include "farm/AnimalPawn.h"
#include "items/BegItem.h"
#include "player/MouseInputManager.h"
#include "player/PlayerController.h"
#include "player/SII_Arrow.h"
#include "ui/CommonUIUtils.h"
#include "world/ClickableItem.h"
#include "world/SceneEntrance.h"

#include <cmath>

namespace seaside {

// Lets the kind of the object under the pointer decide. A clickable item handles the click itself,
// an animal ends it without effect, an arrow goes into the bag, and a scene item is used or says
// its click words. The distance is tested only for the last of these, so an arrow can be taken
// from afar.
void PlayerController::OnClick() {
  if (IsInRunningAction() || Ui::instance().IsPointerOver() || LockPlayerInput()) return;
  const Ref<Object> thing = MouseInputManager::instance->ThisSelectItem();
  if (!thing) return;
  if (const Ref<ClickableItem> clickable = thing->Get<ClickableItem>()) return clickable->OnClick();
  if (thing->Get<AnimalPawn>()) return;
  if (const Ref<SII_Arrow> arrow = thing->GetAbove<SII_Arrow>()) {
    const Ref<ResourceTag> tag = arrow->Host().Get<ResourceTag>();
    // The arrow leaves the world only if the bag took it.
    if (tag && AddNewItemToMainBeg(std::make_shared<BegItem>(tag->RES_ID))) arrow->Host().Destroy();
    return;
  }

  const Ref<SceneItem> item = thing->Get<SceneItem>();
  const Vec3 way = thing->Position() - Host().Position();
  if (!item || thing->Get<SceneEntrance>() || std::abs(way.x) > 2 || std::abs(way.y) >= 5) return;
  if (const Ref<SceneInteractItem> usable = thing->Get<SceneInteractItem>()) {
    if (usable->CanInteracted(this)) usable->OnSceneInteractItemSelected(this, false);
  } else if (item->_hasClickWord) {
    CommonUIUtils::AddDownDialog(item->GetTxtName(), item->_clickWordStr);
  }
}

}  // namespace seaside
