#pragma once
#include "engine/scene/Object.h"
#include "world/WorldRect.h"

#include <vector>

namespace seaside {

class BaseScene;
class PlaceItemCollider;
class SceneItem;
class SpriteRenderer;

// Exists on a thing while the player places or moves it. It draws the thing green where it may stand, and red
// elsewhere.
class UsePlaceItem : public Component {
 public:
  void BeginPlace(bool isSeed);
  // Moves the thing to the point, or onto the surface there, and checks whether it may stand there.
  void Follow(Vec2 aim);
  bool CanPlace() const { return static_cast<bool>(_thisPCollider); }
  const char* Refusal() const;  // tells the player why it can't stand there
  Ref<PlaceItemCollider> ThisAvailblaePCollider() const { return _thisPCollider; }

  bool ConfirmPlace();
  void CancelPlace();  // destroys the thing
  void CancelMove();   // keeps the thing and makes it solid again

  // Whether the footprint lies inside an area, stands on a surface, or hangs below one.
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
  // The colliders there, except the thing's own.
  std::vector<Ref<Collider>> Around(const WorldRect& rect) const;
  void Settle(Vec2 aim);
  void UpdatePlaceStatus();
  bool IsOnlyForLand() const;  // such as a shed, which also may not stand before a door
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
  Ref<Object> _obstacle;  // what keeps it from standing there
  std::vector<Ref<PlaceItemCollider>> _own;
  std::vector<int> _layers;  // of those, when it stands
  bool _isSeed = false;
  std::vector<Look> _looks;
  std::vector<Ref<Collider>> _switchedOff;
};

}  // namespace seaside
