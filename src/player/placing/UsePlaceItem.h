#pragma once
#include "engine/scene/Object.h"
#include "world/WorldRect.h"

#include <vector>

namespace seaside {

class BaseScene;
class PlaceItemCollider;
class SceneItem;
class SpriteRenderer;

// Makes a ghost of a thing while the player is placing or moving it: green where it may stand, red elsewhere.
// The object has one exactly that long.
class UsePlaceItem : public Component {
 public:
  void BeginPlace(bool isSeed);
  // Goes there, or onto the surface that is meant by it, and looks whether it may stay.
  void Follow(Vec2 aim);
  bool CanPlace() const { return static_cast<bool>(_thisPCollider); }
  Ref<PlaceItemCollider> ThisAvailblaePCollider() const { return _thisPCollider; }

  bool ConfirmPlace();
  void CancelPlace();  // the thing goes
  void CancelMove();   // it stays, and is real again

  // Whether a footprint lies within an area, stands on a surface, hangs below one.
  static bool CheckRectIn(const WorldRect& area, const WorldRect& foot);
  static bool CheckRectInHorizontal(const WorldRect& surface, const WorldRect& foot, float allowError);
  static bool CheckRectInOppHorizontal(const WorldRect& surface, const WorldRect& foot, float allowError);

  void Describe(Fields& fields) override;

 private:
  enum class Role { Ignored, Candidate, Blocker };
  struct Look {
    Ref<SpriteRenderer> sprite;
    Color tint;
    bool isShown;
  };

  WorldRect Foot() const;
  std::vector<Ref<Collider>> Around(const WorldRect& rect) const;  // but for its own
  void Settle(Vec2 aim);
  void UpdatePlaceStatus();
  bool IsAllowedIn(const BaseScene& scene) const;
  bool CheckOnOwnedOutdoorLand(const BaseScene& scene) const;
  Role RoleOf(const PlaceItemCollider& other) const;
  bool Attach();
  void Snap();
  void MakeReal();
  void Raise(int order);
  int GetPlacedColliderLayer(const PlaceItemCollider& collider) const;

  Ref<SceneItem> _item;
  Ref<PlaceItemCollider> _root, _thisPCollider;
  std::vector<Ref<PlaceItemCollider>> _own;
  bool _isSeed = false;
  std::vector<Look> _looks;
  std::vector<Ref<Collider>> _switchedOff;
};

}  // namespace seaside
