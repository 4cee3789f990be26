#pragma once
#include <string>

namespace seaside {

// An offer of the travelling merchant.
struct TravelSalerItemData {
  std::string _itemId;
  int _needCoin = 0;  // the price in travel coins
};

}  // namespace seaside
