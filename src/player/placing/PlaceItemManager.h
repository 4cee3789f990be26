#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <memory>

namespace seaside {

class BegItem;
class HandedItem;
class SceneItem;
class TBeg;
class UsePlaceItem;
struct ItemConfig;

// Lets the player put things into the world and move them about. The thing follows the pointer until that is
// let go of, or the keys for walking until "Interact" is pressed.
class PlaceItemManager : public SingletonManager<PlaceItemManager> {
 public:
  // Its ItemType, but for a tool that no hand can hold: a piano stands about like furniture.
  static int UsedAs(const ItemConfig& row);

  // One piece of the stack. False while the input is locked, or another thing is on its way.
  bool PlayerBeginPlaceItem(const std::shared_ptr<BegItem>& begItem, bool canCancel);
  bool PlayerBeginPlaceItem(const TBeg& bag, int index, bool canCancel);
  bool PlayerBeginPlaceItem(Ref<HandedItem> handedItem, bool canCancel);
  void PlayerBeginMovingItem(Ref<SceneItem> sceneItem);

  bool IsPlayerIsPlacingItem() const { return _thisPlacingBegItem != nullptr; }
  bool IsPlayerMovingItem() const { return _isPlayerMovingItem; }
  void ForceCancelPlaceItem();                      // it stays in the bag
  void ForceCancelMoveItem();                       // it goes back to where it was
  void ConvertPlaceItem(Ref<SceneItem> sceneItem);  // mirrors it

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  void Begin(Ref<SceneItem> item, bool isSeed);
  void End();
  void Steer();
  void Release();
  void FinishPlaceItem(Ref<SceneItem> item);

  std::shared_ptr<BegItem> _thisPlacingBegItem;
  bool _isPlayerMovingItem = false;
  Ref<UsePlaceItem> _usePlaceItem;
  Vec3 _movingItem_origin_pos;
  Vec2 _steered, _pointer;  // how far keys have led it from the pointer, which was there then
  int64_t _begunIn = 0;     // frame
  bool _isMirrorHeld = false;
};

}  // namespace seaside
