/*
 * Lets the player take down a placed facility with a licence item. BeginPlace stores the licence
 * and listens for clicks; a click asks about the selected facility, while RemoveNearest looks for
 * one around the player. Both ways lead through Ask, and a yes there runs onConfirmRemovingItem,
 * which swaps the licence for the facility's item and ends the mode. The licence in
 * _thisUseRemovingItem decides which facilities qualify.
 */
#include "world/objects/RemovePlaceItemManager.h"

#include "core/GText.h"
#include "core/Game.h"
#include "dialog/Talk.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Ui.h"
#include "farm/PlantItem.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/input/MouseInputManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/objects/SceneItem.h"

#include <cmath>

namespace seaside {

namespace {
REGISTER_COMPONENT(RemovePlaceItemManager);
constexpr const char* kUseId = "remove_place_item_manager";
constexpr Vec2 kReach{2, 2};
}  // namespace

void RemovePlaceItemManager::BeginPlace(std::shared_ptr<BegItem> licence) {
  _thisUseRemovingItem = std::move(licence);
  MouseInputManager& pointer = *MouseInputManager::instance;
  // The pointer keeps this function, so it goes through instance and tests it instead of holding
  // this object.
  pointer.BeginUseItemSprite(kUseId, *_thisUseRemovingItem, [] { return instance && instance->Candidate(); });
  pointer.onClick.Set(this, [this] { confirmUseRemovingItem(); });
}

// Undoes BeginPlace: both the sprite and the click handler must go, or clicks would still reach
// this object without a licence.
void RemovePlaceItemManager::EndPlace() {
  _thisUseRemovingItem = nullptr;
  MouseInputManager::instance->EndUseSpriteObj(kUseId);
  MouseInputManager::instance->onClick.RemoveAll(this);
}

Ref<SceneItem> RemovePlaceItemManager::Candidate() const {
  const Ref<SceneItem> facility = MouseInputManager::instance->ThisSelectFacility();
  return facility && facility->CanBeRemovingByItem(_thisUseRemovingItem) ? facility : nullptr;
}

void RemovePlaceItemManager::confirmUseRemovingItem() {
  const Ref<SceneItem> facility = Candidate();
  // A click counts if the player's input is free and the pointer is on the world, not on the
  // interface.
  if (facility && !Hero().LockPlayerInput() && Ui::instance().PointsAtWorld()) Ask(facility);
}

void RemovePlaceItemManager::RemoveNearest() {
  const Vec2 player = Hero().Host().Position();
  const auto distance = [player](const Ref<SceneItem>& facility) {
    // Height is ignored: for a player at x = 10, a facility at 9 is nearer than one at 11.5, even
    // if it stands higher.
    return std::abs(facility->Host().Position().x - player.x);
  };
  Ref<SceneItem> nearest;
  // One facility may be hit through several colliders; that is harmless, since an equal distance
  // doesn't replace the first find.
  for (const Ref<Collider>& hit : Physics::instance().InBox(player, kReach))
    if (const Ref<SceneItem> facility = hit->Host().GetAbove<SceneItem>();
        facility && facility->CanBeRemovingByItem(_thisUseRemovingItem) &&
        (!nearest || distance(facility) < distance(nearest)))
      nearest = facility;
  if (!nearest) return CommonUIUtils::AddQuickMsg("附近没有这张许可能拆的东西");
  Ask(nearest);
}

void RemovePlaceItemManager::Ask(Ref<SceneItem> facility) {
  // Removal destroys the object, so things on or in the facility have to be taken away before the
  // question is even asked.
  if (!facility->IsEmpty()) return CommonUIUtils::AddQuickMsg("先把上面和里面的东西拿走，再拆");
  // The answer comes later. The licence is copied, because EndPlace may have cleared the field by
  // then, and the facility is tested again, because it may be gone.
  const auto confirm = [facility, licence = _thisUseRemovingItem] {
    if (facility) instance->onConfirmRemovingItem(facility, licence);
  };
  const talk::Page question = talk::Stored("confirm_removing_item", {facility->GetTxtName()});
  if (facility->Host().GetBelow<PlantItem>())
    question->content += "\n" + GText::GetLocalizeText("里面的植物会被拔出来，没熟的只剩下种子。");
  talk::Say("", question, {talk::Costly(talk::Option("确定", confirm)), talk::Option("取消")});
}

void RemovePlaceItemManager::onConfirmRemovingItem(Ref<SceneItem> facility,
                                                   const std::shared_ptr<BegItem>& licence) {
  // A facility without an item of its own gets a new one made from its id. It is fetched here,
  // while the facility still exists.
  const auto item = facility->OwnerBegItem() ? facility->OwnerBegItem()
                                             : std::make_shared<BegItem>(facility->_OwnBegItemId);
  MainBag()->DeleteItem(licence);  // first, to make room for the facility
  CommonUIUtils::AddItemToPlayer(std::vector{item}, /*isRightDownPop=*/true);
  CommonUIUtils::AddQuickMsg(
      GText::GFormat("已成功拆除<color=red>{0}</color>", {GText::GetLocalizeText(item->Config().textName)}),
      3);
  // Both calls need the facility, so they come before its object is destroyed.
  facility->LeaveDependItem();
  facility->OnRemovePlaced();
  facility->Host().Destroy();
  EndPlace();
}

}  // namespace seaside
