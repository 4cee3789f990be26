#pragma once
#include "core/Singleton.h"
#include "economy/shops/Shop.h"

namespace seaside {

// The registry of all shops. They are children of its object.
class ShopManager : public SingletonManager<ShopManager> {
 public:
  void InitShopList();
  Ref<Shop> GetShop(std::string_view shopId) const;
  Ref<Shop> GetShopHasItem(const std::string& itemId) const;
  std::vector<Ref<Shop>> GetShopsByType(ShopType type) const;
  std::vector<Ref<Shop>> GetAllDeleveryRunningShops() const;  // the shops that take orders now
  // Call it when a shop closes: it cancels the player's orders that are still in the shop.
  void OnShopChangeRunningState(Ref<Shop> shop, bool isRunning);

 private:
  std::vector<Ref<Shop>> Where(const std::function<bool(const Shop&)>& test) const;

  std::vector<Ref<Shop>> _allShopList;
};

}  // namespace seaside
