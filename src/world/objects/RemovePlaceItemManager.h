#pragma once
#include "core/Singleton.h"

#include <memory>

namespace seaside {

class BegItem;
class SceneItem;

// The pointer carries a licence, and a click on a facility pulls that down.
class RemovePlaceItemManager : public SingletonManager<RemovePlaceItemManager> {
 public:
  void BeginPlace(std::shared_ptr<BegItem> licence);
  void EndPlace();
  bool IsInRemoving() const { return _thisUseRemovingItem != nullptr; }

 private:
  Ref<SceneItem> Candidate() const;  // under the pointer, if the licence will do for it
  void confirmUseRemovingItem();
  void onConfirmRemovingItem(Ref<SceneItem> facility, const std::shared_ptr<BegItem>& licence);

  std::shared_ptr<BegItem> _thisUseRemovingItem;
};

}  // namespace seaside
