#pragma once
#include "engine/base/Numbers.h"

#include <algorithm>
#include <climits>
#include <string_view>

namespace seaside {

class PlayerState;

// Somebody or something that sells for money: a shop, a stall, a shelf.
class Seller {
 public:
  static constexpr int kNotSold = INT_MAX;

  virtual ~Seller() = default;
  // The lowest price that it ever asks for such an item with that reference price, also while it is sold out.
  // kNotSold if it never has any.
  virtual int LowestPrice(std::string_view itemId, int referencePrice) const = 0;

  // The most that a person pays for so many: nine tenths of the lowest price at the own stall, and anywhere
  // in the place where the person works. So nobody gains by buying and selling, even on a day that makes
  // every tenth sale bring 60% more. kNotSold if the person sells no such thing.
  static int MostPaidBy(const PlayerState& person, std::string_view itemId, int referencePrice,
                        int number = 1);

 protected:
  // `rows` have an item_id and a price_ratio.
  template <class Rows>
  static int LowestIn(const Rows& rows, std::string_view itemId, int referencePrice) {
    int lowest = kNotSold;
    for (const auto& row : rows)
      if (row.item_id == itemId)
        lowest = std::min(lowest, Truncate(row.price_ratio * static_cast<float>(referencePrice)));
    return lowest;
  }
};

}  // namespace seaside
