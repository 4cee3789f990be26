#pragma once
#include "engine/base/Json.h"

#include <memory>
#include <string>

namespace seaside {

class BegItem;
class TBeg;

// Shared functions of counters, stalls and machines. Their customer is always the player.
namespace counter {

bool CanAfford(int price);
void Pay(int price);

// Creates a stack for sale at a share of its reference price. Returns none, with a warning, if the id is
// unknown.
std::shared_ptr<BegItem> Goods(const std::string& itemId, float priceRatio, int number = 1);

// A seller's bag for `TBeg::FromJsonData`, without what new goods have anyway.
Json SaveGoods(const TBeg& bag);

}  // namespace counter
}  // namespace seaside
