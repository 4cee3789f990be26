// What the player does with clicks and long presses on the world.
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "dialog/FateManager.h"
#include "dialog/Talk.h"
#include "engine/ui/Ui.h"
#include "farm/TreeItem.h"
#include "farm/animals/AnimalPawn.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/SceneDector.h"
#include "player/input/MouseInputManager.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceFertManager.h"
#include "player/placing/PlaceItemManager.h"
#include "player/tools/ItemGuideManager.h"
#include "ui/CommonUIUtils.h"
#include "world/SceneEntrance.h"
#include "world/objects/ClickableItem.h"
#include "world/objects/CoinItem.h"
#include "world/objects/RemovePlaceItemManager.h"
#include "world/objects/Transport.h"

#include <cmath>

namespace seaside {

// Turns the object under the pointer into one action. `AnswerToClick` tries the kinds of things in
// a fixed order and the first that fits decides. Its answer carries a kind and a call, and
// `OnClick` runs the call whatever the kind, so a refusal can still say or do something, while an
// answer without a call means that nothing happens. Clicks and long presses are both ignored
// during a running action, when the pointer isn't at the world and while input is locked.
void PlayerController::OnClick() {
  if (IsInRunningAction() || !Ui::instance().PointsAtWorld() || LockPlayerInput()) return;
  const Ref<Object> thing = MouseInputManager::instance->ThisSelectItem();
  if (!thing) return;
  if (const ClickAnswer answer = AnswerToClick(*thing); answer.call) answer.call();
}

// The pointer takes what answers best, and shows by its shape whether something will happen.
PlayerController::ClickAnswer PlayerController::AnswerToClick(const Object& thing) {
  const auto deed = [](std::function<void()> call) {
    return ClickAnswer{ClickAnswer::DEED, std::move(call)};
  };
  // The calls run after this method has returned, so they hold references to what they act on.
  const Ref<PlayerController> self = this;
  // Tested before the distance is known, so a clickable item answers from anywhere.
  if (const Ref<ClickableItem> clickable = thing.Get<ClickableItem>())
    return deed([clickable] { clickable->OnClick(); });
  const Vec3 way = thing.Position() - Host().Position();
  // A way of (2, 4.9) is near; (2.1, 0) and (0, 5) are far.
  const bool isFar = std::abs(way.x) > 2 || std::abs(way.y) >= 5;
  const ClickAnswer tooFar{ClickAnswer::REFUSAL, [] {
                             if (!PhoneTouchManager::instance->IsInPlaceItemMode())
                               CommonUIUtils::AddQuickMsg("离得太远了，走近些吧", 2);
                           }};
  if (const Ref<AnimalPawn> animal = thing.Get<AnimalPawn>()) {
    if (!animal->CanInteract()) return {};
    return isFar ? tooFar : deed([animal] { animal->OnInteract(); });
  }
  if (const Ref<CoinItem> coin = thing.Get<CoinItem>())
    return isFar ? tooFar : deed([self, coin] { self->PickUp(*coin); });
  if (const Ref<SceneEntrance> door = thing.Get<SceneEntrance>()) {
    const auto enter = [self] { self->UseEntrance(self->TDriveState()); };
    if (door == _entrance) return deed(enter);
    // A driver at a detected door that lets no vehicle in gets a refusal whose call still goes to
    // `UseEntrance`. If the door isn't detected, the answer is the hint about the distance.
    const bool isForWalkers =
        TDriveState() == DriveState::DRIVE && !door->CanEnterVehicle() && door->AnswersPlayer();
    if (isForWalkers && _mainDector->CheckIsInDectected(door->Host())) return {ClickAnswer::REFUSAL, enter};
    return isForWalkers || door->CanInteracted(this) ? tooFar : ClickAnswer();
  }
  const Ref<ItemGuideInterface> work = ItemGuideManager::instance->ThisItemGuide();
  // No distance is tested for the object that the tool's guide has picked, but the tool can't be
  // used while driving.
  if (work && TDriveState() == DriveState::NONE && work->GetItemObject().Get() == &thing)
    return deed([self] { self->UseTool(); });
  const Ref<SceneItem> item = thing.Get<SceneItem>();
  if (!item) return {};
  Ref<SceneInteractItem> usable = thing.Get<SII_Elevator>();
  if (!usable) usable = thing.Get<SceneInteractItem>();
  // Comes before the distance, so that a thing that can't be used now doesn't ask the player to
  // come closer.
  if (usable && !usable->CanInteracted(this)) return {};
  if (isFar) return usable ? tooFar : ClickAnswer();
  // A click with a demolition licence doesn't use the facility.
  if (RemovePlaceItemManager::instance->IsInRemoving() && item->SceneItemPlaceLevel() > 0) return {};
  // A tree that is also usable is shaken, not used.
  if (const Ref<TreeItem> tree = thing.Get<TreeItem>()) return deed([tree] { tree->BeShake(); });
  if (usable) return deed([self, usable] { self->SetSInterateItem(usable); });
  if (!item->_hasClickWord) return {};
  return deed([item] { talk::Say(item->GetTxtName(), item->_clickWordStr); });
}

// While furnishing, a long press takes up a thing. Each press does this once.
void PlayerController::OnLongPress() {
  PlaceItemManager& placing = *PlaceItemManager::instance;
  if (_isLongPressDone || !PhoneTouchManager::instance->IsInPlaceItemMode() || IsInRunningAction() ||
      !Ui::instance().PointsAtWorld() || LockPlayerInput() || placing.IsPlayerIsPlacingItem() ||
      placing.IsPlayerMovingItem() || PlaceFertManager::instance->IsInFerting())
    return;
  // Set only when nothing stands in the way, so a call that was blocked doesn't use up the press.
  _isLongPressDone = true;
  placing.TakeUpPressed();
}

}  // namespace seaside
