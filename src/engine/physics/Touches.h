#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

#include <functional>
#include <memory>
#include <vector>

namespace seaside {

class Collider;
class Object;

// Two colliders that touch each other: two solid ones, or a trigger and another collider.
struct Touch {
  enum Kind { Solid, Trigger };
  struct Side {
    Collider* collider;
    Ref<Object> carrier;  // the object of its body at the beginning of the contact
    bool isTold = false;
  };
  Side sides[2];  // the older collider first
  Kind kind;
  Vec2 point;        // the first point of contact
  int contacts = 0;  // for solid ones: the number of parts that touch
  bool isOver = false;

  Collider& Other(const Collider& collider) const {
    return *sides[sides[0].collider == &collider ? 1 : 0].collider;
  }
};

// Keeps all contacts and reports changes to the components: first the contacts that ended, then the new ones,
// each sorted by the age of the colliders. A component that was told of a beginning is always told of the
// end.
class Touches {
 public:
  // Called by the simulation for each pair of parts of solid colliders.
  void Press(Collider& a, Collider& b, Vec2 point);
  void Release(Collider& a, Collider& b);
  // Ends the solid contacts that have no touching parts left.
  void EndReleased(const std::function<bool(Collider&, Collider&)>& isHolding);

  void Begin(Collider& a, Collider& b, Touch::Kind kind, Vec2 point = {});
  void End(Touch& touch);
  void EndAll(Collider& collider);
  // Call it before a collider is destroyed: it reports the ends of its contacts while everything still
  // exists.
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
