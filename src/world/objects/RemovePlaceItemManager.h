#pragma once
#include "core/Singleton.h"

#include <memory>

namespace seaside {

class BegItem;
class SceneItem;

// Lets the player demolish facilities: the pointer shows a demolition licence, and a click pulls a facility
// down. The key for tools takes the nearest one.
class RemovePlaceItemManager : public SingletonManager<RemovePlaceItemManager> {
 public:
  void BeginPlace(std::shared_ptr<BegItem> licence);
  void EndPlace();
  bool IsInRemoving() const { return _thisUseRemovingItem != nullptr; }
  void RemoveNearest();

 private:
  Ref<SceneItem> Candidate() const;  // the facility under the pointer, if the licence covers it
  void confirmUseRemovingItem();
  void Ask(Ref<SceneItem> facility);
  void onConfirmRemovingItem(Ref<SceneItem> facility, const std::shared_ptr<BegItem>& licence);

  std::shared_ptr<BegItem> _thisUseRemovingItem;
};

}  // namespace seaside
