#pragma once
#include "core/Singleton.h"

#include <memory>

namespace seaside {

class BegItem;
class PlantItem;

// Lets the player fertilise plants: the pointer shows the fertiliser, and a click on a plant uses it.
class PlaceFertManager : public SingletonManager<PlaceFertManager> {
 public:
  void BeginPlace(std::shared_ptr<BegItem> begItem);
  void EndPlace();
  bool IsInFerting() const { return _thisFertItem != nullptr; }
  void FeedNearest();  // the player's plant that stands nearest and still takes some, for keys

 private:
  void onConfirmUseFertItem();
  void Feed(Ref<PlantItem> plant);

  std::shared_ptr<BegItem> _thisFertItem;
};

}  // namespace seaside
