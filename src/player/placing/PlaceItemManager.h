#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <memory>
#include <optional>

namespace seaside {

class BegItem;
class HandedItem;
class Object;
class SceneItem;
class TBeg;
class UsePlaceItem;
struct ItemConfig;

// Lets the player place things in the world and move them. The thing follows the pointer until the release,
// or the walking keys until "Interact" is pressed. What is moved stays the same thing, and stays where it is
// until the pointer or a key moves it; only what is put into the bag leaves the world.
class PlaceItemManager : public SingletonManager<PlaceItemManager> {
 public:
  // The item's ItemType, except that a tool which can't be held, like a piano, counts as furniture.
  static int UsedAs(const ItemConfig& row);

  // Take up the thing under the pointer, or the one beside the player, or say why that is impossible.
  void TakeUpPressed();
  void TakeUpNearest();
  // Puts what the player moves or places into the bag. Returns false if it is neither.
  bool PutAway();

  // Takes one piece of the stack. Returns false while the input is locked or another thing is being placed.
  bool PlayerBeginPlaceItem(const std::shared_ptr<BegItem>& begItem, bool canCancel);
  bool PlayerBeginPlaceItem(const TBeg& bag, int index, bool canCancel);
  bool PlayerBeginPlaceItem(Ref<HandedItem> handedItem, bool canCancel);
  void PlayerBeginMovingItem(Ref<SceneItem> sceneItem);

  bool IsPlayerIsPlacingItem() const { return _thisPlacingBegItem != nullptr; }
  bool IsPlayerMovingItem() const { return _isPlayerMovingItem; }
  bool HasInHand() const { return IsPlayerIsPlacingItem() || IsPlayerMovingItem(); }
  void ForceCancelPlaceItem();                      // the item stays in the bag
  void ForceCancelMoveItem();                       // the thing returns to its old position
  bool ForceCancel();                               // whichever it is; returns false if it is neither
  void ConvertPlaceItem(Ref<SceneItem> sceneItem);  // mirrors the thing

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  void TakeUp(Ref<SceneItem> item);
  void Begin(Ref<SceneItem> item, bool isSeed);
  void End();
  void Mirror();
  void MirrorLast();
  void Steer();
  void MoveView(Vec2 keys);
  void PullView();
  void ShowOverBag();
  void Release();
  void FinishPlaceItem(Ref<SceneItem> item);

  std::shared_ptr<BegItem> _thisPlacingBegItem;
  bool _isPlayerMovingItem = false;
  Ref<UsePlaceItem> _usePlaceItem;
  Ref<SceneItem> _lastMoved;  // or placed, since the player began to furnish
  Vec3 _movingItem_origin_pos;
  // Where it shall be, and how far that is from the pointer if it was taken up there
  Vec2 _aim, _grip;
  float _placedFrom = 0;   // where the player stood when the last new piece was begun
  Vec2 _pointer;           // where the pointer was when it last moved the thing, in pixels
  bool _isLed = false;     // by the pointer, not by the keys
  bool _hasMoved = false;  // else it still is where it was taken up
  bool _isMirrored = false;
  bool _isHeld = false;  // the press that has taken it up goes on
  bool _isOverBag = false;
  int64_t _begunIn = 0;  // the number of the frame
  bool _isMirrorHeld = false;
  bool _isPulled = false;            // the view, by this press
  std::optional<float> _pulledFrom;  // the place that stays below the pointer
};

}  // namespace seaside
