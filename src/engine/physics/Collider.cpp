/*
 * Turns the shapes of colliders into convex pieces in the world and reports their changes to
 * Physics. Each kind of collider builds its pieces in Outline, relative to the object; Placed adds
 * the offset, applies the object's transform and caches the result with its bounds. The queries
 * for bounds, points and distances all go through Placed. Setters call Reshape, which marks the
 * outline as stale, so the pieces are rebuilt when they are next needed.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/Simulation.h"
#include "engine/scene/Fields.h"

#include <cstring>

namespace seaside {

namespace {

REGISTER_COMPONENT(BoxCollider);
REGISTER_COMPONENT(CircleCollider);
REGISTER_COMPONENT(PolygonCollider);
REGISTER_COMPONENT(EdgeCollider);

// Counts up with each new collider, so that a lower age means an earlier one. The first gets 1.
uint64_t lastAge = 0;

}  // namespace

Collider::Collider() : _state(new State) { _state->age = ++lastAge; }
Collider::~Collider() = default;

void Collider::SetTrigger(bool trigger) {
  if (_isTrigger == trigger) return;
  _isTrigger = trigger;
  // Passes true, as after a reshape, while a mere move of the object passes false.
  if (IsActive() && Physics::IsRunning()) Physics::instance()._state->Moved(*this, true);
}

void Collider::SetOffset(Vec2 offset) {
  _offset = offset;
  Reshape();
}

// Starts at the collider's own object and goes up. An inactive body is passed over, so a collider
// can belong to one further up.
Ref<Body> Collider::GetBody() const {
  for (const Object* object = &Host(); object; object = object->Parent().Get())
    if (const Ref<Body> body = object->Get<Body>(); body && body->IsActive()) return body;
  return nullptr;
}

// Writes to the cache although it is const. The reference stays the same, but its content changes
// when a later call rebuilds the pieces.
const std::vector<Convex>& Collider::Placed() const {
  State& state = *_state;
  const Affine& place = Host().ToWorld();
  // Compares the bytes of the transform. Any difference, however small, only costs a rebuild.
  if (!state.isOutlineStale && std::memcmp(&place, &state.place, sizeof place) == 0) return state.placed;
  if (state.isOutlineStale) {
    std::vector<Convex> outline = Outline();
    for (Convex& piece : outline)
      for (int i = 0; i < piece.count; ++i) piece.points[i] = piece.points[i] + _offset;
    // Setting the same shape again leaves `isReshaped` alone. The offset is already included, so a
    // new offset counts as a new shape.
    if (outline != state.outline) {
      state.outline = std::move(outline);
      state.isReshaped = true;
    }
    state.isOutlineStale = false;
  }
  state.place = place;
  state.placed.clear();
  for (const Convex& piece : state.outline) {
    const Convex placed = piece.Placed(place);
    // Pieces can be dropped here, so there may be fewer placed pieces than the outline has, or
    // none.
    if (!placed.IsSound()) continue;
    const Box bounds = placed.Bounds();
    // Starts from the first piece that is kept, so that the bounds of the previous place don't
    // remain.
    if (state.placed.empty()) state.bounds = bounds;
    state.bounds.Include(bounds.min);
    state.bounds.Include(bounds.max);
    state.placed.push_back(placed);
  }
  // Without pieces the bounds shrink to one point: with offset (1, 0) on an unturned, unscaled
  // object at (5, 2) that is (6, 2).
  if (state.placed.empty()) state.bounds = {place.Apply(_offset), place.Apply(_offset)};
  return state.placed;
}

Box Collider::Bounds() const {
  // Called for its effect, which is to bring the bounds up to date.
  Placed();
  return _state->bounds;
}

bool Collider::Contains(Vec2 point) const {
  const std::vector<Convex>& pieces = Placed();
  return std::any_of(pieces.begin(), pieces.end(),
                     [&](const Convex& piece) { return piece.Contains(point); });
}

// Falls back to the placed offset if there are no pieces. Of equally close pieces the first wins.
Vec2 Collider::ClosestPoint(Vec2 point) const {
  Vec2 closest = Host().ToWorld().Apply(_offset);
  float least = INFINITY;
  for (const Convex& piece : Placed()) {
    const Vec2 candidate = piece.ClosestPoint(point);
    if (const float distance = Length(candidate - point); distance < least) {
      least = distance;
      closest = candidate;
    }
  }
  return closest;
}

// An inactive collider only remembers that it is stale; OnEnable reports it later.
void Collider::Reshape() {
  _state->isOutlineStale = true;
  if (IsActive() && Physics::IsRunning()) Physics::instance()._state->Moved(*this, true);
}

void Collider::Describe(Fields& fields) {
  fields("isTrigger", _isTrigger);
  fields("isPlatform", _isPlatform);
  fields("offset", _offset);
  Reshape();
}

void Collider::OnEnable() {
  if (Physics::IsRunning()) Physics::instance()._state->Moved(*this, true);
}

void Collider::OnDisable() {
  if (Physics::IsRunning()) Physics::instance()._state->Leave(*this);
}

void Collider::OnDestroy() {
  if (Physics::IsRunning()) Physics::instance()._state->touches.Forget(*this);
}

void Collider::OnMoved() {
  if (IsActive() && Physics::IsRunning()) Physics::instance()._state->Moved(*this, false);
}

// Shapes

void BoxCollider::SetSize(Vec2 size) {
  _size = size;
  Reshape();
}

void BoxCollider::Describe(Fields& fields) {
  Collider::Describe(fields);
  fields("size", _size);
}

// A negative size gives the same box as a positive one, and the corners keep their order: (2, -4)
// reaches from (-1, -2) to (1, 2).
std::vector<Convex> BoxCollider::Outline() const {
  const float x = std::abs(_size.x) / 2, y = std::abs(_size.y) / 2;
  const Vec2 corners[] = {{-x, -y}, {x, -y}, {x, y}, {-x, y}};
  return {Convex::Of(corners)};
}

void CircleCollider::SetRadius(float radius) {
  _radius = radius;
  Reshape();
}

void CircleCollider::Describe(Fields& fields) {
  Collider::Describe(fields);
  fields("radius", _radius);
}

// Centred on the object, since Placed adds the offset.
std::vector<Convex> CircleCollider::Outline() const { return {Convex::Circle({}, _radius)}; }

void PolygonCollider::SetPoints(std::vector<Vec2> points) {
  _points = std::move(points);
  Reshape();
}

void PolygonCollider::Describe(Fields& fields) {
  Collider::Describe(fields);
  fields("points", _points);
}

std::vector<Convex> PolygonCollider::Outline() const { return SplitPolygon(_points); }

void EdgeCollider::SetPoints(std::vector<Vec2> points) {
  _points = std::move(points);
  Reshape();
}

void EdgeCollider::Describe(Fields& fields) {
  Collider::Describe(fields);
  fields("points", _points);
}

// Joins each point to the next, so 4 points give 3 lines. The last isn't joined to the first, and
// fewer than 2 points give nothing.
std::vector<Convex> EdgeCollider::Outline() const {
  std::vector<Convex> lines;
  for (size_t i = 1; i < _points.size(); ++i)
    lines.push_back(Convex::Of(std::span(_points).subspan(i - 1, 2)));
  return lines;
}

// Adds the offset before the transform, as Placed does, so that it turns and scales with the
// object.
std::vector<Vec2> EdgeCollider::WorldPoints() const {
  std::vector<Vec2> points;
  for (const Vec2 point : _points) points.push_back(Host().ToWorld(point + Offset()));
  return points;
}

}  // namespace seaside
