#pragma once
#include "social/roles/Worker.h"
#include "world/ScenePosPair.h"

#include <optional>

namespace seaside {

class DeleveryOrder;

// The role of a courier. A courier carries one order at a time.
class DeleveryMan : public Worker {
 public:
  std::shared_ptr<DeleveryOrder> ThisDeleveryOrder() const { return _thisOrder; }
  void SetThisDeleveryOrder(std::shared_ptr<DeleveryOrder> order);
  ScenePosPair GetThisDeleveryGetItemPos() const { return _thisGetItemPos; }  // the shop's position
  std::optional<ScenePosPair> GetThisDeleveryTargetPos() const;               // the customer's position

  // The steps of a delivery. Each returns whether it was possible.
  bool CheckAndGetDeleveryOrder();
  bool CheckAndGetDeleveryItems();
  bool CheckHasDeleveryItems() const;
  bool CheckFinishOrder();

 private:
  std::shared_ptr<DeleveryOrder> _thisOrder;
  ScenePosPair _thisGetItemPos;
};

}  // namespace seaside
