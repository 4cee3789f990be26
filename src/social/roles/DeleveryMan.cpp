/*
 * Takes a courier through a delivery: an order is fetched from the delivery manager, its goods are
 * put into the courier's bag, and finishing takes them out again and reports the order. The steps
 * share the one order held here, and each returns false if what it needs is missing.
 */
#include "social/roles/DeleveryMan.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "economy/DeleveryManager.h"
#include "economy/shops/Shop.h"
#include "economy/shops/ShopManager.h"
#include "engine/base/Random.h"
#include "items/bags/TBeg.h"
#include "world/BaseScene.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(DeleveryMan);

DeleveryManager& Orders() { return InGameManager::instance->DeleveryMgr(); }
}  // namespace

// If the order is null or its shop isn't found, the previous pick-up position stays.
void DeleveryMan::SetThisDeleveryOrder(std::shared_ptr<DeleveryOrder> order) {
  _thisOrder = std::move(order);
  if (const Ref<Shop> shop = _thisOrder ? ShopManager::instance->GetShop(_thisOrder->get_shop_id) : nullptr)
    _thisGetItemPos = {shop->Host().GetAbove<BaseScene>()->SceneId(), shop->WorkPlaceNormalPos()};
}

std::optional<ScenePosPair> DeleveryMan::GetThisDeleveryTargetPos() const {
  // The position comes from a callable that may be unset. It is asked anew each time, not stored.
  if (!_thisOrder || !_thisOrder->get_targetPos) return std::nullopt;
  return _thisOrder->get_targetPos();
}

bool DeleveryMan::CheckAndGetDeleveryOrder() {
  if (_thisOrder) return true;
  SetThisDeleveryOrder(Orders().GetOneWaittingDelveryOrder(Random::Real()));
  if (!_thisOrder) return false;
  // Lets go only of the order it was made for, so a late call can't drop a newer one.
  const auto letGo = [self = Ref(this)](std::shared_ptr<DeleveryOrder> order) {
    if (self && self->_thisOrder == order) self->SetThisDeleveryOrder(nullptr);
  };
  Orders().GetDeleveryOrder(Person()->UUID(), _thisOrder, letGo, letGo);
  return true;
}

bool DeleveryMan::CheckAndGetDeleveryItems() {
  if (!_thisOrder) return false;
  for (const std::string& id : _thisOrder->need_item_list)
    Person()->MainBeg()->AddItem(std::make_shared<BegItem>(id, Person()));
  return true;
}

bool DeleveryMan::CheckHasDeleveryItems() const {
  return _thisOrder && Person()->MainBeg()->HasItems(_thisOrder->need_item_list);
}

bool DeleveryMan::CheckFinishOrder() {
  if (!CheckHasDeleveryItems()) return false;
  TBeg& bag = *Person()->MainBeg();
  // Each place is looked up after the previous removal, so none is used that was found before the
  // bag changed.
  for (const std::string& id : _thisOrder->need_item_list)
    if (const TBeg::Place place = bag.GetBIBItem(id)) bag.RemoveItem(place);
  Orders().FinishedDeleveryOrder(_thisOrder);
  return true;
}

}  // namespace seaside
