#pragma once
#include "core/Singleton.h"

namespace seaside {

// The registry of all shops.
class ShopManager : public SingletonManager<ShopManager> {
 public:
  void InitShopList() {}
};

}  // namespace seaside
