#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class PawnController;
class ShopAcquireItem;
class TBeg;

// Trade with a shop or a person. Its id is CommonBuyPanel.
class BuyPanel : public PhoneAppPanel {
 public:
  std::shared_ptr<TBeg> _setShopBeg;
  Ref<PawnController> _saler;
  std::string _fromBegName;
  bool _canBargin = false;
  std::vector<std::shared_ptr<ShopAcquireItem>> _allShopAcquireItems;  // what the shop buys
};

}  // namespace seaside
