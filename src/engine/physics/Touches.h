#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

#include <functional>
#include <memory>
#include <vector>

namespace seaside {

class Collider;
class Object;

// Two colliders that touch: solid against solid, or noticed by a trigger.
struct Touch {
  enum Kind { Solid, Trigger };
  struct Side {
    Collider* collider;
    Ref<Object> carrier;  // the object of its body when the touch began
    bool isTold = false;
  };
  Side sides[2];  // the older collider first
  Kind kind;
  Vec2 point;        // the first point of contact
  int contacts = 0;  // solid: how many of their parts press on each other
  bool isOver = false;

  Collider& Other(const Collider& collider) const {
    return *sides[sides[0].collider == &collider ? 1 : 0].collider;
  }
};

// Keeps who touches whom, and tells their components how that changed: first what ended, then what began,
// each by the age of the colliders. Who heard of a beginning also hears of its end.
class Touches {
 public:
  // Solid ones, as the simulation reports them for each pair of parts.
  void Press(Collider& a, Collider& b, Vec2 point);
  void Release(Collider& a, Collider& b);
  // Ends those without a contact, unless they still hold.
  void EndReleased(const std::function<bool(Collider&, Collider&)>& isHolding);

  void Begin(Collider& a, Collider& b, Touch::Kind kind, Vec2 point = {});
  void End(Touch& touch);
  void EndAll(Collider& collider);
  // The collider's memory ends with this frame: what ended is told now, while everything is still there.
  void Forget(Collider& collider);
  void Tell();

 private:
  using List = std::vector<std::shared_ptr<Touch>>;
  static std::shared_ptr<Touch> FindSolid(const Collider& a, const Collider& b);
  static void Sort(List& list);
  void TellEnded();

  List _begun, _ended, _released;
};

}  // namespace seaside
