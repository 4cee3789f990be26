/*
 * Keeps a list of the shops below the host object and answers lookups on it by id, goods, type or
 * readiness to deliver. InitShopList has to fill the list first, since until then the lookups find
 * nothing. The lookups by goods, type and readiness share Where, which passes over empty
 * references, so their tests can work on a plain Shop. When a shop stops running, the player's
 * delivery tasks that still wait there are told so.
 */
#include "economy/shops/ShopManager.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "economy/DeleveryManager.h"
#include "economy/JobTasks.h"
#include "engine/scene/Object.h"
#include "items/bags/TBeg.h"
#include "social/roles/Worker.h"
#include "tasks/PlayerTaskManager.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(ShopManager);

Ref<Shop> First(const std::vector<Ref<Shop>>& shops) { return shops.empty() ? nullptr : shops.front(); }
}  // namespace

// Replaces the whole list, so a shop added below the host later is unknown until this runs again.
void ShopManager::InitShopList() { _allShopList = Host().AllBelow<Shop>(); }

std::vector<Ref<Shop>> ShopManager::Where(const std::function<bool(const Shop&)>& test) const {
  std::vector<Ref<Shop>> found;
  for (const Ref<Shop>& shop : _allShopList)
    if (shop && test(*shop)) found.push_back(shop);
  return found;
}

Ref<Shop> ShopManager::GetShop(std::string_view shopId) const {
  for (const Ref<Shop>& shop : _allShopList)
    if (shop && shop->ShopId() == shopId) return shop;
  return nullptr;
}

Ref<Shop> ShopManager::GetShopHasItem(const std::string& itemId) const {
  return First(Where([&](const Shop& shop) { return shop.SupplyBeg()->HasItems({itemId}); }));
}

std::vector<Ref<Shop>> ShopManager::GetShopsByType(ShopType type) const {
  return Where([&](const Shop& shop) { return shop.SType() == type; });
}

// MainWorker can be null while nobody works, so it is tested before Running is asked.
std::vector<Ref<Shop>> ShopManager::GetAllDeleveryRunningShops() const {
  return Where([](const Shop& shop) {
    return shop.SType() != ShopType::OTHERS && shop.MainWorker() && shop.MainWorker()->Running() &&
           shop.IsOpen();
  });
}

void ShopManager::OnShopChangeRunningState(Ref<Shop> shop, bool isRunning) {
  if (isRunning) return;
  for (const auto& task : Player()->Host().Get<PlayerTaskManager>()->GetTasksByID("delivery_order")) {
    const auto delivery = std::dynamic_pointer_cast<DelevaryOrderTask>(task);
    if (!delivery) continue;
    const DeleveryOrder& order = *delivery->_delevery_order;
    // Once the goods have been fetched, the order no longer depends on the shop and goes on.
    if (!order.has_get_delevery && order.get_shop_id == shop->ShopId()) delivery->OnWaimaiShopClosed();
  }
}

}  // namespace seaside
