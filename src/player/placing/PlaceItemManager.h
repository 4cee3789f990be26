#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <memory>

namespace seaside {

class BegItem;
class HandedItem;
class Object;
class SceneItem;
class TBeg;
class UsePlaceItem;
struct ItemConfig;

// Lets the player place things in the world and move them. The thing follows the pointer until the release,
// or the walking keys until "Interact" is pressed.
class PlaceItemManager : public SingletonManager<PlaceItemManager> {
 public:
  // The item's ItemType, except that a tool which can't be held, like a piano, counts as furniture.
  static int UsedAs(const ItemConfig& row);
  // The player's own thing that the object is, or is a part of. None for entrances and what others own.
  static Ref<SceneItem> OwnThing(const Object& part);
  // The one beside the player. The walking keys reach up to a wall, or down to a carpet.
  static Ref<SceneItem> NearestOwnThing();

  // Takes one piece of the stack. Returns false while the input is locked or another thing is being placed.
  bool PlayerBeginPlaceItem(const std::shared_ptr<BegItem>& begItem, bool canCancel);
  bool PlayerBeginPlaceItem(const TBeg& bag, int index, bool canCancel);
  bool PlayerBeginPlaceItem(Ref<HandedItem> handedItem, bool canCancel);
  void PlayerBeginMovingItem(Ref<SceneItem> sceneItem);
  void SteerFrom(Vec2 place);  // the keys move it on from there, wherever the pointer is

  bool IsPlayerIsPlacingItem() const { return _thisPlacingBegItem != nullptr; }
  bool IsPlayerMovingItem() const { return _isPlayerMovingItem; }
  void ForceCancelPlaceItem();                      // the item stays in the bag
  void ForceCancelMoveItem();                       // the thing returns to its old position
  bool ForceCancel();                               // whichever it is; returns false if it is neither
  void ConvertPlaceItem(Ref<SceneItem> sceneItem);  // mirrors the thing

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
  Vec2 _steered, _pointer;  // how far the keys have moved it, and where the pointer was then
  int64_t _begunIn = 0;     // the number of the frame
  bool _isMirrorHeld = false;
};

}  // namespace seaside
