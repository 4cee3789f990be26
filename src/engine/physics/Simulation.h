#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Convex.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Touches.h"
#include "engine/scene/Object.h"

#include <memory>
#include <unordered_map>
#include <vector>

class b2Body;
class b2DynamicTree;
class b2Fixture;
class b2World;

namespace seaside {

// The data that Physics, bodies and colliders share.

struct Body::State {
  b2Body* simulated = nullptr;  // while active
  std::vector<Collider*> parts;
  // The positions of object and simulation after the last synchronisation
  Vec2 place;
  float degrees = 0;
  Vec2 simulatedPlace;
  float simulatedAngle = 0;
  // For a body that is not active yet
  Vec2 velocity;
  float turning = 0;
  bool isMoved = false;  // other code has moved the object
};

struct Collider::State {
  uint64_t age = 0;             // lower is older
  std::vector<Convex> outline;  // in the object's own space
  std::vector<Convex> placed;   // in the world
  Box bounds;
  Affine place;  // the placement for which `placed` was calculated
  bool isOutlineStale = true;
  bool isReshaped = false;  // the simulated shapes are older than the outline

  // While active
  Body* body = nullptr;
  std::vector<b2Fixture*> fixtures;  // of a solid one
  Affine fit;                        // of the outline in the simulated body
  int layer = 0;
  int leaf = -1;  // the index in the tree of its kind; -1 if it isn't in the tree
  Vec2 leafCorner;
  bool isLeafTrigger = false;
  std::vector<std::shared_ptr<Touch>> touches;
  uint32_t mark = 0;

  bool isMoved = false;     // its position must be updated
  bool isChanged = false;   // its shape, layer, kind or body must be updated
  bool isUntested = false;  // the next overlap pass must check it
};

struct Physics::State {
  State();
  ~State();

  // Bodies
  void Enter(Body& body);
  void Leave(Body& body);
  void Moved(Body& body);

  // Colliders
  void Moved(Collider& collider, bool isChanged);
  void Leave(Collider& collider);

  // Updates the simulation with the changes of the objects.
  void Update();
  void Step();
  void FindOverlaps();
  // Calls `found` for each collider whose bounds may meet the box.
  template <class Found>
  void Search(const Box& box, bool solid, bool triggers, Found found) const;
  template <class Test>
  std::vector<Ref<Collider>> Collect(const Box& box, LayerMask layers, Test test);

  Touches touches;

 private:
  struct Listener;

  Body* BodyAbove(const Object& object) const;
  void Place(Body& body);
  void Place(Collider& collider);
  void Attach(Collider& collider, Body* body);
  void MakeFixtures(Collider& collider);
  void DropFixtures(Collider& collider);
  float FastestSquared() const;
  void ShowMoves();
  void Show(Body& body);

  static constexpr int kGrounds = 64;

  std::unique_ptr<Listener> _listener;
  std::unique_ptr<b2World> _world;
  std::unique_ptr<b2DynamicTree> _solids, _triggers;
  b2Body* _grounds[kGrounds];
  std::unordered_map<const Object*, Body*> _bodies;
  std::vector<Ref<Body>> _movedBodies, _displaced;
  std::vector<Ref<Collider>> _moved, _untested;
  const Body* _shown = nullptr;  // the body whose object is being moved by the simulation
  uint32_t _mark = 0;
};

}  // namespace seaside
