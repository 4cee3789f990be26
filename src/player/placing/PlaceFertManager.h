#pragma once
#include "core/Singleton.h"

#include <memory>

namespace seaside {

class BegItem;

// The pointer carries a fertiliser, and a click on a plant feeds that.
class PlaceFertManager : public SingletonManager<PlaceFertManager> {
 public:
  void BeginPlace(std::shared_ptr<BegItem> begItem);
  void EndPlace();
  bool IsInFerting() const { return _thisFertItem != nullptr; }

 private:
  void onConfirmUseFertItem();

  std::shared_ptr<BegItem> _thisFertItem;
};

}  // namespace seaside
