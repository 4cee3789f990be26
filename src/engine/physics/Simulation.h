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

// What Physics, bodies and colliders share behind their headers.

struct Body::State {
  b2Body* simulated = nullptr;  // while active
  std::vector<Collider*> parts;
  // Where object and simulation were when they last agreed
  Vec2 place;
  float degrees = 0;
  Vec2 simulatedPlace;
  float simulatedAngle = 0;
  // For a body that is not active yet
  Vec2 velocity;
  float turning = 0;
  bool isMoved = false;  // its object was, by others
};

struct Collider::State {
  uint64_t age = 0;             // lower is older
  std::vector<Convex> outline;  // in the object's own space
  std::vector<Convex> placed;   // in the world
  Box bounds;
  Affine place;  // that `placed` was made with
  bool isOutlineStale = true;
  bool isReshaped = false;  // the fixtures don't follow the outline yet

  // While active
  Body* body = nullptr;
  std::vector<b2Fixture*> fixtures;  // of a solid one
  Affine fit;                        // of the outline in the simulated body
  int layer = 0;
  int leaf = -1;  // in the tree of its kind; -1 is not here
  bool isLeafTrigger = false;
  std::vector<std::shared_ptr<Touch>> touches;
  uint32_t mark = 0;

  bool isMoved = false;     // waits to be placed anew
  bool isChanged = false;   // and so does its shape, layer, kind or body
  bool isUntested = false;  // waits for the overlap pass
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

  // Brings the simulation up to date with the objects.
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
  bool IsAnyFast() const;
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
  const Body* _shown = nullptr;  // the body whose object is being moved to it
  uint32_t _mark = 0;
};

}  // namespace seaside
