#pragma once
#include "world/SceneItem.h"

#include <memory>

namespace seaside {

class BegItem;

// Something that lies about and can be picked up.
class CoinItem : public SceneItem {
 public:
  // Lets the stack fall somewhere within the range.
  static Ref<CoinItem> CreateCoinItem(std::shared_ptr<BegItem> item, Vec3 position, float randomRange) {
    return nullptr;
  }
};

}  // namespace seaside
