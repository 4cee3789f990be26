#pragma once
#include "core/Singleton.h"
#include "economy/shops/Shop.h"

namespace seaside {

// The registry of all shops. They lie below it.
class ShopManager : public SingletonManager<ShopManager> {
 public:
  void InitShopList();
  Ref<Shop> GetShop(std::string_view shopId) const;
  Ref<Shop> GetShopHasItem(const std::string& itemId) const;
  std::vector<Ref<Shop>> GetShopsByType(ShopType type) const;
  std::vector<Ref<Shop>> GetAllDeleveryRunningShops() const;  // where a meal can be ordered now
  // A shop that closes cancels the player's orders that are still to be fetched there.
  void OnShopChangeRunningState(Ref<Shop> shop, bool isRunning);

 private:
  std::vector<Ref<Shop>> Where(const std::function<bool(const Shop&)>& test) const;

  std::vector<Ref<Shop>> _allShopList;
};

}  // namespace seaside
