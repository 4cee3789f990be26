/*
 * Keeps a Box2D world and two trees of bounds in step with the scene's objects, and finds out what
 * touches. Moved bodies and colliders wait in queues until Update places them. Step simulates and
 * writes new positions back to the objects, which fills the queues again. Solid pairs come from
 * Box2D through the Listener, pairs with a trigger from the trees in FindOverlaps, and both go to
 * `touches`. Queries run Update and then search the same trees. Update changes fixtures, so it
 * must not run inside a Box2D step.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/Simulation.h"
#include "engine/time/Time.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <numbers>
#include <unordered_set>

// Box2D asks the system for the time several times for each moving body, for a profile that nobody reads.
// The program's own definitions take the place of the library's.
b2Timer::b2Timer() = default;
void b2Timer::Reset() {}
float b2Timer::GetMilliseconds() const { return 0; }

namespace seaside {

namespace {

// Unused things are kept beyond this distance, where nothing is simulated.
constexpr float kFarOut = 50000;
// Box2D keeps solid shapes this far apart while they touch.
constexpr float kSkin = 2 * b2_polygonRadius;
// A touch lasts until the gap is this much wider. So running downhill doesn't end it with each small hop, and
// triggers don't switch on and off all the time.
constexpr float kSolidHold = 0.05f;
constexpr float kTriggerHold = 0.005f;
// A body that is deeper in a platform than this, or beside it, passes through.
constexpr float kPlatformDepth = 0.1f, kPlatformSlope = 0.5f;
// Lets people stand on slopes up to 45 degrees. It doesn't slow walking, which sets the position directly.
constexpr float kFriction = 1.2f;
constexpr float kWorldDegrees = 180 / std::numbers::pi_v<float>;

b2Vec2 ToBox2D(Vec2 v) { return {v.x, v.y}; }
Vec2 FromBox2D(const b2Vec2& v) { return {v.x, v.y}; }
b2AABB ToBox2D(const Box& box) {
  b2AABB bounds;
  bounds.lowerBound = ToBox2D(box.min);
  bounds.upperBound = ToBox2D(box.max);
  return bounds;
}

bool IsNear(Vec2 place) {
  return std::abs(place.x) < kFarOut && std::abs(place.y) < kFarOut;
}  // also false for NaN

// The tree keeps room for the way that a walker will go on, and none for somebody who has jumped to another
// place.
Vec2 WayOn(Vec2 way) { return Length(way) < 1 ? way : Vec2(); }

// Stops simulating a body that is too far away or at an invalid position.
void Park(b2Body& body) {
  // Without this the body would go on at its old speed when Place enables it again.
  body.SetLinearVelocity({0, 0});
  body.SetAngularVelocity(0);
  body.SetEnabled(false);
}

Collider& OwnerOf(b2Fixture* fixture) { return *reinterpret_cast<Collider*>(fixture->GetUserData().pointer); }

// Returns the transformation from `part` to the body, which has only a position and a rotation.
Affine FitInBody(const Object& part, const Object& host) {
  // Goes up from `part` to `host`, which must be the same object or one above it. Otherwise the
  // loop would run past the root.
  Affine fit;
  for (const Object* object = &part; object != &host; object = object->Parent().Get())
    fit = Affine::Place(object->LocalPosition(), object->LocalRotation(), object->LocalScale()) * fit;
  // Takes the host's rotation out but leaves its scale in. For a host turned by 90 degrees and
  // scaled by 2, a part at (1, 0) goes to (0, 2) and then back to (2, 0).
  const Affine& place = host.ToWorld();
  const Affine scaled{place.a, place.b, place.c, place.d, 0, 0};
  return Affine::Place({}, -host.Rotation(), {1, 1}) * scaled * fit;
}

// Ignores rounding errors of a rotation, so that they don't rebuild the shape.
bool IsSame(const Affine& a, const Affine& b) {
  // Place compares with the fit of the last rebuild, so small changes can't add up unnoticed.
  constexpr float kTolerance = 1e-4f;
  const auto isClose = [](float x, float y) { return std::abs(x - y) < kTolerance; };
  return isClose(a.a, b.a) && isClose(a.b, b.b) && isClose(a.c, b.c) && isClose(a.d, b.d) &&
         isClose(a.e, b.e) && isClose(a.f, b.f);
}

// Fills the shape itself, because b2PolygonShape::Set refuses small ones.
b2PolygonShape ToPolygon(const Convex& piece) {
  b2PolygonShape shape;
  shape.m_count = piece.count;
  float area = 0;
  b2Vec2 center(0, 0);
  for (int i = 0; i < piece.count; ++i) {
    const b2Vec2 a = ToBox2D(piece.points[i]), b = ToBox2D(piece.points[(i + 1) % piece.count]);
    shape.m_vertices[i] = a;
    b2Vec2 normal = b2Cross(b - a, 1);
    normal.Normalize();
    shape.m_normals[i] = normal;
    const b2Vec2 origin = ToBox2D(piece.points[0]);
    // The centroid is the mean of the triangles' centers, weighted by area and measured from the
    // first point. A square from 0 to 2 gives (4, 4) / 4 = (1, 1). The area must not be 0, so
    // MakeFixtures sorts out unsound pieces before.
    const float part = b2Cross(a - origin, b - origin) / 2;
    area += part;
    center += part / 3 * (a - origin + b - origin);
  }
  shape.m_centroid = ToBox2D(piece.points[0]) + 1 / area * center;
  return shape;
}

}  // namespace

// Turns Box2D's contacts into touches. An ordinary contact counts from its begin to its end. One
// with a platform counts only while PreSolve finds it held, and `held` remembers this between
// steps.
struct Physics::State::Listener : b2ContactListener, b2ContactFilter {
  explicit Listener(Touches& touches) : touches(touches) {}

  void BeginContact(b2Contact* contact) override {
    if (!IsWithPlatform(*contact)) Press(*contact);
  }
  void EndContact(b2Contact* contact) override {
    // Erasing tells whether the platform contact was pressed, so a body that just passed through
    // causes no Release. It also removes the pointer before Box2D can free the contact.
    if (!IsWithPlatform(*contact) || held.erase(contact)) Release(*contact);
  }
  void PreSolve(b2Contact* contact, const b2Manifold*) override {
    if (!IsWithPlatform(*contact)) return;
    const bool isHeld = IsHeld(*contact);
    // Box2D enables the contact again at each step, so passing through has to be decided anew
    // every time.
    contact->SetEnabled(isHeld);
    if (isHeld && held.insert(contact).second) Press(*contact);
    if (!isHeld && held.erase(contact)) Release(*contact);
  }
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
    // Uses the layers from when the fixtures were made. Box2D asks when it pairs two fixtures, so
    // a new layer takes effect through Place, which rebuilds them.
    return Layers::Meet(OwnerOf(a)._state->layer, OwnerOf(b)._state->layer);
  }

  static bool IsWithPlatform(b2Contact& contact) {
    return OwnerOf(contact.GetFixtureA())._isPlatform || OwnerOf(contact.GetFixtureB())._isPlatform;
  }
  static bool IsHeld(b2Contact& contact) {
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    // Box2D's normal points from A to B, this one away from the platform. It must be within 60
    // degrees of straight up, whose cosine is 0.5.
    const float up = OwnerOf(contact.GetFixtureA())._isPlatform ? manifold.normal.y : -manifold.normal.y;
    // Entries beyond this number are unused. The deepest point decides: with separations of -0.02
    // and -0.15 the body passes through.
    const int points = contact.GetManifold()->pointCount;
    return up > kPlatformSlope &&
           *std::min_element(manifold.separations, manifold.separations + points) > -kPlatformDepth;
  }
  void Press(b2Contact& contact) {
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    touches.Press(OwnerOf(contact.GetFixtureA()), OwnerOf(contact.GetFixtureB()),
                  FromBox2D(manifold.points[0]));
  }
  void Release(b2Contact& contact) {
    touches.Release(OwnerOf(contact.GetFixtureA()), OwnerOf(contact.GetFixtureB()));
  }

  Touches& touches;
  std::unordered_set<b2Contact*> held;  // the contacts with platforms that carry a body now
};

Physics::State::State()
    : _listener(std::make_unique<Listener>(touches)),
      _world(std::make_unique<b2World>(b2Vec2(0, kGravity))),
      _solids(std::make_unique<b2DynamicTree>()),
      _triggers(std::make_unique<b2DynamicTree>()) {
  _world->SetContactListener(_listener.get());
  _world->SetContactFilter(_listener.get());
  // Forces have to last through both halves of a split step, so Step clears them itself.
  _world->SetAutoClearForces(false);
  // These are static bodies at the origin, so fixtures on them can use world coordinates. Their
  // empty user data makes ShowMoves skip them.
  const b2BodyDef ground;
  for (b2Body*& body : _grounds) body = _world->CreateBody(&ground);
}

Physics::State::~State() = default;

// Bodies

void Physics::State::Enter(Body& body) {
  Body*& entry = _bodies[&body.Host()];
  if (entry) return Leave(*entry);  // Leave then uses the newest body
  entry = &body;

  Body::State& state = *body._state;
  b2BodyDef definition;
  definition.type = b2_dynamicBody;
  definition.userData.pointer = reinterpret_cast<uintptr_t>(&body);
  state.simulated = _world->CreateBody(&definition);
  // Nothing equals NaN, so Place can't take the new body for one that is already in position.
  state.place = {NAN, NAN};
  body.Apply();
  Place(body);
  body.SetVelocity(state.velocity);
  body.SetAngularVelocity(state.turning * kWorldDegrees);
  // Colliders below may have belonged to the ground or to a body higher up. Place looks for their
  // nearest body again.
  for (const Ref<Collider>& part : body.Host().AllBelow<Collider>()) Moved(*part, true);
}

void Physics::State::Leave(Body& body) {
  Body::State& state = *body._state;
  if (!state.simulated) return;
  // Attach takes the part off the list, which ends the loop. It also drops the fixtures while the
  // b2Body exists; DestroyBody would free them and leave dead pointers in the colliders.
  while (!state.parts.empty()) {
    Collider& part = *state.parts.back();
    Attach(part, nullptr);
    Moved(part, true);
  }
  _world->DestroyBody(state.simulated);
  state.simulated = nullptr;
  state.velocity = {};
  state.turning = 0;
  // Must happen before Enter, which would otherwise find this body still in the map and only call
  // Leave again.
  _bodies.erase(&body.Host());
  Body* next = nullptr;
  for (Component* component : body.Host().Components())
    if (auto* other = dynamic_cast<Body*>(component); other && other != &body && other->IsActive())
      next = other;
  if (next) Enter(*next);
}

void Physics::State::Moved(Body& body) {
  if (_shown == &body) return;
  // A body that moves freely doesn't move with its parent's body, so its object is put back.
  if (_shown && !body._isKinematic && !body._isPositionFrozen) return _displaced.push_back(&body);
  if (body._state->isMoved) return;
  body._state->isMoved = true;
  _movedBodies.push_back(&body);
}

void Physics::State::Place(Body& body) {
  Body::State& state = *body._state;
  state.isMoved = false;
  if (!state.simulated) return;
  const Vec2 place = body.Host().Position();
  const float degrees = body.Host().Rotation();
  if (place == state.place && degrees == state.degrees) return;
  b2Body& simulated = *state.simulated;
  if (!IsNear(place)) {
    Park(simulated);
  } else {
    // Values that nobody has changed keep their simulated precision.
    b2Vec2 position = simulated.GetPosition();
    // After a move from (3, 1) to (5, 1) only x is written, and y stays as exact as Box2D had it.
    if (place.x != state.place.x) position.x = place.x;
    if (place.y != state.place.y) position.y = place.y;
    const float angle = degrees == state.degrees ? simulated.GetAngle() : degrees / kWorldDegrees;
    simulated.SetTransform(position, angle);
    simulated.SetEnabled(true);
    simulated.SetAwake(true);
    // ShowMoves measures from here, so it doesn't take this jump for simulated movement.
    state.simulatedPlace = FromBox2D(position);
    state.simulatedAngle = angle;
  }
  state.place = place;
  state.degrees = degrees;
}

void Physics::State::ShowMoves() {
  for (b2Body* simulated = _world->GetBodyList(); simulated; simulated = simulated->GetNext()) {
    if (!simulated->IsAwake() || !simulated->IsEnabled() || !simulated->GetUserData().pointer) continue;
    Body& body = *reinterpret_cast<Body*>(simulated->GetUserData().pointer);
    if (body._isPositionFrozen) continue;
    // Smaller movements aren't lost. `simulatedPlace` stays where the body was last shown, so a
    // drift of 0.000004 a step is shown in the third one.
    constexpr float kNoticed = 1e-5f;
    const Vec2 way = FromBox2D(simulated->GetPosition()) - body._state->simulatedPlace;
    if (std::abs(way.x) > kNoticed || std::abs(way.y) > kNoticed ||
        std::abs(simulated->GetAngle() - body._state->simulatedAngle) > kNoticed)
      Show(body);
  }
  // Uses an index, because showing one body can add others below it to the list.
  for (size_t i = 0; i < _displaced.size(); ++i)
    if (Body* body = _displaced[i].Get();
        body && body->_state->simulated && body->_state->simulated->IsEnabled())
      Show(*body);
  _displaced.clear();
}

void Physics::State::Show(Body& body) {
  Body::State& state = *body._state;
  Object& host = body.Host();
  state.simulatedPlace = FromBox2D(state.simulated->GetPosition());
  state.simulatedAngle = state.simulated->GetAngle();
  // Tells both Moved methods that the changes that follow come from the simulation.
  _shown = &body;
  host.SetPosition(state.simulatedPlace);
  if (!body._isRotationFrozen) host.SetRotation(state.simulatedAngle * kWorldDegrees);
  _shown = nullptr;
  // Read back instead of copied: the values may be rounded on the way through the object's
  // parents, and Place compares them exactly.
  state.place = host.Position();
  state.degrees = host.Rotation();
  if (!IsNear(state.place)) Park(*state.simulated);
}

// Colliders

void Physics::State::Moved(Collider& collider, bool isChanged) {
  Collider::State& state = *collider._state;
  // A collider that moves with its body keeps its position in the body.
  state.isChanged |= isChanged || !_shown || _shown != state.body;
  // Queued once; until Place runs, further calls can only add to `isChanged`.
  if (state.isMoved) return;
  state.isMoved = true;
  _moved.push_back(&collider);
}

void Physics::State::Leave(Collider& collider) {
  Collider::State& state = *collider._state;
  touches.EndAll(collider);
  Attach(collider, nullptr);
  // `isLeafTrigger` names the tree that holds the leaf, while `_isTrigger` may have changed since.
  if (state.leaf >= 0) (state.isLeafTrigger ? _triggers : _solids)->DestroyProxy(state.leaf);
  state.leaf = -1;
}

Body* Physics::State::BodyAbove(const Object& object) const {
  for (const Object* each = &object; each; each = each->Parent().Get())
    if (const auto found = _bodies.find(each); found != _bodies.end()) return found->second;
  return nullptr;
}

void Physics::State::Attach(Collider& collider, Body* body) {
  Collider::State& state = *collider._state;
  // Comes first, since DropFixtures needs the old body to update its mass. It runs even for the
  // same body, because Place relies on that before a rebuild.
  DropFixtures(collider);
  if (state.body == body) return;
  if (state.body) std::erase(state.body->_state->parts, &collider);
  if (body) body->_state->parts.push_back(&collider);
  state.body = body;
}

void Physics::State::Place(Collider& collider) {
  Collider::State& state = *collider._state;
  const bool isChanged = state.isChanged;
  state.isMoved = state.isChanged = false;
  if (!collider.IsActive()) return;
  const bool isHere = !collider.Placed().empty() && IsNear(state.bounds.min) && IsNear(state.bounds.max);

  if (isChanged) {
    const Object& host = collider.Host();
    Body* body = BodyAbove(host);
    const bool isSolid = isHere && !collider._isTrigger;
    // Triggers have no fixtures and get a constant fit, so moving one within its body causes no
    // rebuild.
    const Affine fit = !isSolid ? Affine() : body ? FitInBody(host, body->Host()) : host.ToWorld();
    // `isSolid == state.fixtures.empty()` is true for a solid collider without fixtures and for a
    // trigger that still has some.
    if (body != state.body || host.Layer() != state.layer || state.isReshaped ||
        isSolid == state.fixtures.empty() || !IsSame(fit, state.fit)) {
      Attach(collider, body);
      state.layer = host.Layer();
      state.fit = fit;
      state.isReshaped = false;
      if (isSolid) MakeFixtures(collider);
    }
  }

  if (state.leaf >= 0 && (!isHere || state.isLeafTrigger != collider._isTrigger)) {
    (state.isLeafTrigger ? _triggers : _solids)->DestroyProxy(state.leaf);
    state.leaf = -1;
  }
  if (isHere) {
    state.isLeafTrigger = collider._isTrigger;
    b2DynamicTree& tree = state.isLeafTrigger ? *_triggers : *_solids;
    if (state.leaf < 0)
      state.leaf = tree.CreateProxy(ToBox2D(state.bounds), &collider);
    else
      tree.MoveProxy(state.leaf, ToBox2D(state.bounds), ToBox2D(WayOn(state.bounds.min - state.leafCorner)));
    state.leafCorner = state.bounds.min;
  }
  // Colliders that are too far out are queued as well, so that FindOverlaps ends their touches.
  if (!state.isUntested) {
    state.isUntested = true;
    _untested.push_back(&collider);
  }
}

void Physics::State::MakeFixtures(Collider& collider) {
  Collider::State& state = *collider._state;
  // Spreads still colliders over several bodies, because Box2D checks all contacts of a body for each new
  // one.
  b2Body* simulated = state.body ? state.body->_state->simulated : _grounds[state.age % kGrounds];
  b2FixtureDef definition;
  definition.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
  definition.friction = kFriction;
  definition.density = 1;
  // CreateFixture copies the shape, so the local shapes below needn't outlive the call.
  const auto add = [&](const b2Shape& shape) {
    definition.shape = &shape;
    state.fixtures.push_back(simulated->CreateFixture(&definition));
  };

  // Gathers successive lines into one chain. After the first piece just the end points are added:
  // (0, 0) to (1, 0) and (1, 0) to (2, 1) make three points.
  std::vector<b2Vec2> line;
  for (const Convex& piece : state.outline) {
    const Convex placed = piece.Placed(state.fit);
    if (placed.count == 2) {
      for (int i = line.empty() ? 0 : 1; i < 2; ++i) {
        const b2Vec2 point = ToBox2D(placed.points[i]);
        if (point.IsValid() && (line.empty() || b2Distance(line.back(), point) > 2 * b2_linearSlop))
          line.push_back(point);
      }
    } else if (!placed.IsSound()) {
      continue;
    } else if (placed.count == 1) {
      b2CircleShape circle;
      circle.m_p = ToBox2D(placed.points[0]);
      circle.m_radius = placed.radius;
      add(circle);
    } else {
      add(ToPolygon(placed));
    }
  }
  // A chain is smooth but has only one side, so this makes two. They continue straight beyond their ends, so
  // that nobody stumbles where the next piece of ground begins.
  if (line.size() > 1) {
    for (int side = 0; side < 2; ++side) {
      // For the points (0, 0) and (1, 0), the neighbours beyond the ends are (-1, 0) and (2, 0).
      const size_t last = line.size() - 1;
      b2ChainShape chain;
      chain.CreateChain(line.data(), static_cast<int>(line.size()), 2 * line[0] - line[1],
                        2 * line[last] - line[last - 1]);
      add(chain);
      // The direction of the points decides which side is solid.
      std::reverse(line.begin(), line.end());
    }
  }

  if (state.body) {
    // Box2D recalculates the mass when a fixture with a density is added, so this has to come
    // after all of them.
    state.body->ApplyMass();
    simulated->SetAwake(true);
  } else {
    Search(state.bounds, /*solids=*/true, /*triggers=*/false, [](Collider& other) {
      if (const Body* body = other._state->body) body->_state->simulated->SetAwake(true);
    });
  }
}

void Physics::State::DropFixtures(Collider& collider) {
  Collider::State& state = *collider._state;
  if (state.fixtures.empty()) return;
  // Destroying a fixture ends its contacts, so EndContact is called from here and releases the
  // touches.
  for (b2Fixture* fixture : state.fixtures) fixture->GetBody()->DestroyFixture(fixture);
  state.fixtures.clear();
  if (state.body) state.body->ApplyMass();
}

// The step

void Physics::State::Update() {
  // Bodies come first, so that new fixtures are made on a b2Body that is already in its new place.
  for (size_t i = 0; i < _movedBodies.size(); ++i)
    if (Body* body = _movedBodies[i].Get()) Place(*body);
  _movedBodies.clear();
  for (size_t i = 0; i < _moved.size(); ++i)
    if (Collider* collider = _moved[i].Get()) Place(*collider);
  _moved.clear();
}

float Physics::State::FastestSquared() const {
  float fastest = 0;
  for (const b2Body* body = _world->GetBodyList(); body; body = body->GetNext())
    if (body->IsAwake()) fastest = std::max(fastest, body->GetLinearVelocity().LengthSquared());
  return fastest;
}

void Physics::State::Step() {
  // Box2D limits the movement in a step, which would limit falls to 100 units a second. So falls have two
  // shorter steps; for those who stand or walk, one will do.
  constexpr float kFall = 0.5f;
  // Only fast bodies can pass through thin ground, and preventing that is slow.
  constexpr float kFast = 3;
  const int steps = FastestSquared() > kFall * kFall ? 2 : 1;
  for (int i = 0; i < steps; ++i) {
    _world->SetContinuousPhysics(FastestSquared() > kFast * kFast);
    // The position iterations are shared out: 4 for a single step, 2 for each of two.
    _world->Step(Time::kStep / static_cast<float>(steps), 4, 4 / steps);
  }
  _world->ClearForces();
  ShowMoves();
}

namespace {

// Colliders of the same body, or of the same object without a body, don't touch each other.
bool AreOne(const Collider& a, const Body* bodyA, const Collider& b, const Body* bodyB) {
  return bodyA == bodyB && (bodyA || &a.Host() == &b.Host());
}

bool AreCloser(const std::vector<Convex>& a, const std::vector<Convex>& b, float reach) {
  // Contains includes the border, while a gap of 0 isn't below a reach of 0. So this quick test is
  // left out for 0, and shapes that just meet don't count as overlapping.
  for (const Convex& one : a)
    for (const Convex& other : b)
      if ((reach > 0 && one.Contains(other.points[0])) || one.GapTo(other, reach) < reach) return true;
  return false;
}

}  // namespace

template <class Found>
void Physics::State::Search(const Box& box, bool solids, bool triggers, Found found) const {
  struct Callback {
    bool QueryCallback(int leaf) {
      Collider& collider = *static_cast<Collider*>(tree->GetUserData(leaf));
      // The tree stores enlarged boxes, so the real bounds are tested again.
      if (collider._state->bounds.Overlaps(box)) found(collider);
      return true;
    }
    const b2DynamicTree* tree;
    Box box;
    Found& found;
  };
  // This is the widest reach in FindOverlaps for triggers, so a touch that lasts through
  // kTriggerHold is still found.
  const Vec2 skin{kSkin + kTriggerHold, kSkin + kTriggerHold};
  Callback callback{_solids.get(), {box.min - skin, box.max + skin}, found};
  if (solids) _solids->Query(&callback, ToBox2D(callback.box));
  callback.tree = _triggers.get();
  if (triggers) _triggers->Query(&callback, ToBox2D(callback.box));
}

void Physics::State::FindOverlaps() {
  // Decides whether a solid touch that Box2D has let go still lasts. With Box2D's usual settings
  // kSkin is 0.02, so it ends at a gap of 0.07.
  touches.EndReleased([&](Collider& a, Collider& b) {
    const Collider::State &stateA = *a._state, &stateB = *b._state;
    return !stateA.fixtures.empty() && !stateB.fixtures.empty() && Layers::Meet(stateA.layer, stateB.layer) &&
           !AreOne(a, stateA.body, b, stateB.body) &&
           AreCloser(stateA.placed, stateB.placed, kSkin + kSolidHold);
  });
  for (size_t i = 0; i < _untested.size(); ++i) {
    Collider* collider = _untested[i].Get();
    if (!collider) continue;
    Collider::State& state = *collider->_state;
    state.isUntested = false;
    // `_mark` marks the colliders that it touched before, `_mark` + 1 those that it still touches.
    _mark += 2;
    // If `_mark` is 10, former partners get 10 and become 11 when the search finds them again.
    // Those still at 10 afterwards are ended.
    for (const std::shared_ptr<Touch>& touch : state.touches)
      if (touch->kind == Touch::Trigger) touch->Other(*collider)._state->mark = _mark;
    // Without a leaf nothing is found, and all trigger touches end. A solid collider searches just
    // the triggers, because Box2D handles solid pairs.
    if (state.leaf >= 0)
      Search(state.bounds, state.isLeafTrigger, /*triggers=*/true, [&](Collider& other) {
        Collider::State& otherState = *other._state;
        if (&other == collider || !Layers::Meet(state.layer, otherState.layer)) return;
        if (AreOne(*collider, state.body, other, otherState.body)) return;
        const bool isOld = otherState.mark == _mark;
        // Two triggers must overlap to begin a touch; with a solid collider a gap below kSkin is
        // enough. An old touch lasts 0.005 longer in both cases.
        const float reach =
            (state.isLeafTrigger && otherState.isLeafTrigger ? 0 : kSkin) + (isOld ? kTriggerHold : 0);
        if (!AreCloser(state.placed, otherState.placed, reach)) return;
        if (isOld)
          otherState.mark = _mark + 1;
        else
          touches.Begin(*collider, other, Touch::Trigger);
      });
    // Goes backwards because End may remove the entry from this list.
    for (size_t k = state.touches.size(); k-- > 0;) {
      Touch& touch = *state.touches[k];
      if (touch.kind == Touch::Trigger && touch.Other(*collider)._state->mark == _mark) touches.End(touch);
    }
  }
  _untested.clear();
}

// What callers use

Physics::Physics() : _state(std::make_unique<State>()) {}
Physics::~Physics() = default;

void Physics::RunStep() {
  _state->Update();
  _state->Step();
  // ShowMoves has moved objects, so the trees must follow before FindOverlaps searches them.
  _state->Update();
  _state->FindOverlaps();
  _state->touches.Tell();
}

template <class Test>
std::vector<Ref<Collider>> Physics::State::Collect(const Box& box, LayerMask layers, Test test) {
  Update();
  std::vector<Collider*> found;
  Search(box, /*solids=*/true, /*triggers=*/true, [&](Collider& collider) {
    if (layers >> collider._state->layer & 1 && test(collider)) found.push_back(&collider);
  });
  // The order of a tree search depends on how the tree has grown, so it can't serve as the stable
  // one.
  std::sort(found.begin(), found.end(),
            [](const Collider* a, const Collider* b) { return a->_state->age < b->_state->age; });
  return {found.begin(), found.end()};
}

std::vector<Ref<Collider>> Physics::At(Vec2 point, LayerMask layers) const {
  return _state->Collect({point, point}, layers,
                         [&](const Collider& collider) { return collider.Contains(point); });
}

std::vector<Ref<Collider>> Physics::InBox(Vec2 center, Vec2 size, float degrees, LayerMask layers) const {
  const Vec2 half = size * 0.5f;
  // Counter-clockwise for a positive size. If just one of width and height is negative they run
  // clockwise, and IsSound turns the box down, as it does for a size of 0.
  const Vec2 corners[] = {-half, {half.x, -half.y}, half, {-half.x, half.y}};
  const std::vector<Convex> area{Convex::Of(corners).Placed(Affine::Place(center, degrees, {1, 1}))};
  if (!area[0].IsSound()) return {};
  return _state->Collect(area[0].Bounds(), layers,
                         [&](const Collider& collider) { return AreCloser(area, collider.Placed(), 0); });
}

std::vector<Ref<Collider>> Physics::InCircle(Vec2 center, float radius, LayerMask layers) const {
  const std::vector<Convex> area{Convex::Circle(center, radius)};
  if (!area[0].IsSound()) return {};
  return _state->Collect(area[0].Bounds(), layers,
                         [&](const Collider& collider) { return AreCloser(area, collider.Placed(), 0); });
}

std::vector<Ref<Collider>> Physics::Touching(const Collider& collider, size_t most) const {
  const std::vector<Convex>& area = collider.Placed();
  if (area.empty()) return {};
  const Body* body = collider.GetBody().Get();
  auto found = _state->Collect(collider.Bounds(), kAllLayers, [&](const Collider& other) {
    // Box2D keeps resting solids a little apart, so here touching means within kSkin, not
    // overlapping.
    return &other != &collider && !AreOne(collider, body, other, other._state->body) &&
           AreCloser(area, other.Placed(), kSkin);
  });
  // Cuts after sorting, so the colliders with the lowest `age` stay.
  if (found.size() > most) found.resize(most);
  return found;
}

}  // namespace seaside
