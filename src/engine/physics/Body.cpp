/*
 * Keeps the properties of a body component and its Box2D body in step. Most setters store their
 * value and call Apply, which does nothing while there is no simulated body. A velocity set during
 * that time waits in the state instead. Enabling, disabling and moving the object are passed on to
 * Physics. Numbers are cleaned of NaN and infinity on their way to Box2D, not when they are
 * stored.
 */
#include "engine/physics/Body.h"

#include "engine/physics/Simulation.h"
#include "engine/scene/Fields.h"

#include <box2d/b2_body.h>

#include <numbers>

namespace seaside {

namespace {

REGISTER_COMPONENT(Body);

// Degrees per radian, about 57.3. Box2D wants radians, so 90 degrees become 90 / 57.3 = 1.57.
constexpr float kDegrees = 180 / std::numbers::pi_v<float>;
constexpr float kLeastMass = 0.0001f;

// Replaces NaN and infinity, which would spread in the simulation.
float Sound(float value) { return std::isfinite(value) ? value : 0; }
b2Vec2 Sound(Vec2 value) { return {Sound(value.x), Sound(value.y)}; }

}  // namespace

Body::Body() : _state(new State) {}
Body::~Body() = default;

void Body::SetKinematic(bool kinematic) {
  _isKinematic = kinematic;
  Apply();
}

void Body::Freeze(bool position, bool rotation) {
  _isPositionFrozen = position;
  _isRotationFrozen = rotation;
  Apply();
}

void Body::SetMass(float mass) {
  _mass = mass;
  ApplyMass();
}

void Body::SetGravityScale(float scale) {
  _gravityScale = scale;
  Apply();
}

void Body::SetDrag(float drag) {
  _drag = drag;
  Apply();
}

void Body::SetAngularDrag(float drag) {
  _angularDrag = drag;
  Apply();
}

Vec2 Body::Velocity() const {
  if (!_state->simulated) return _state->velocity;
  const b2Vec2& velocity = _state->simulated->GetLinearVelocity();
  return {velocity.x, velocity.y};
}

// Box2D moves a kinematic body by its velocity, so a frozen one must not get any.
void Body::SetVelocity(Vec2 velocity) {
  if (_isPositionFrozen) return;
  if (_state->simulated)
    _state->simulated->SetLinearVelocity(Sound(velocity));
  else
    _state->velocity = velocity;
}

void Body::SetAngularVelocity(float degrees) {
  if (_isPositionFrozen || _isRotationFrozen) return;
  if (_state->simulated)
    _state->simulated->SetAngularVelocity(Sound(degrees) / kDegrees);
  else
    _state->turning = degrees / kDegrees;
}

// Without a simulated body the force is lost, as there is no step it could act in. The `true`
// wakes a sleeping body.
void Body::Push(Vec2 force) {
  if (_state->simulated) _state->simulated->ApplyForceToCenter(Sound(force), true);
}

// Before the simulation the impulse is turned into velocity by hand: (4, 0) on a mass of 2 adds
// (2, 0). SetVelocity then still respects a frozen position.
void Body::Hit(Vec2 impulse) {
  if (_state->simulated)
    _state->simulated->ApplyLinearImpulseToCenter(Sound(impulse), true);
  else
    SetVelocity(_state->velocity + impulse * (1 / std::max(_mass, kLeastMass)));
}

// The order matters: SetType and SetFixedRotation make Box2D compute the mass anew from the
// colliders, so ApplyMass has to come last.
void Body::Apply() {
  b2Body* simulated = _state->simulated;
  if (!simulated) return;
  simulated->SetType(_isKinematic || _isPositionFrozen ? b2_kinematicBody : b2_dynamicBody);
  simulated->SetFixedRotation(_isRotationFrozen);
  if (_isPositionFrozen) simulated->SetLinearVelocity({0, 0});
  if (_isPositionFrozen || _isRotationFrozen) simulated->SetAngularVelocity(0);
  // Wakes the body only if the scale really changed. A sleeping body would otherwise ignore its
  // new gravity, and setting other properties would disturb its sleep.
  if (const float scale = Sound(_gravityScale); scale != simulated->GetGravityScale()) {
    simulated->SetGravityScale(scale);
    simulated->SetAwake(true);
  }
  // Negative damping would speed the body up, so it counts as 0.
  simulated->SetLinearDamping(std::max(Sound(_drag), 0.f));
  simulated->SetAngularDamping(std::max(Sound(_angularDrag), 0.f));
  if (simulated->IsSleepingAllowed() == _neverSleeps) simulated->SetSleepingAllowed(!_neverSleeps);
  ApplyMass();
}

// Sets the mass of the body. The solid colliders only decide how it is distributed.
void Body::ApplyMass() {
  b2Body* simulated = _state->simulated;
  if (!simulated || simulated->GetType() != b2_dynamicBody) return;
  simulated->ResetMassData();
  b2MassData data;
  simulated->GetMassData(&data);
  const float mass = std::max(Sound(_mass), kLeastMass);
  // Scales the inertia along with the mass: if the colliders give mass 4 and inertia 2, a mass of
  // 1 gets inertia 0.5. Without solid mass there is nothing to scale, and it stays 0.
  data.I = data.mass > 0 ? data.I * (mass / data.mass) : 0;
  data.mass = mass;
  simulated->SetMassData(&data);
}

void Body::Describe(Fields& fields) {
  fields("mass", _mass);
  fields("gravityScale", _gravityScale);
  fields("drag", _drag);
  fields("angularDrag", _angularDrag);
  fields("isKinematic", _isKinematic);
  fields("isPositionFrozen", _isPositionFrozen);
  fields("isRotationFrozen", _isRotationFrozen);
  fields("neverSleeps", _neverSleeps);
  fields.Read("velocity", [this] { return Velocity(); });
  // Comes after the fields, so that changed values reach the simulated body together.
  Apply();
}

void Body::OnEnable() {
  if (!Physics::IsRunning()) return;
  Physics::instance()._state->Enter(*this);
}

void Body::OnDisable() {
  if (Physics::IsRunning()) Physics::instance()._state->Leave(*this);
}

void Body::OnMoved() {
  if (_state->simulated && Physics::IsRunning()) Physics::instance()._state->Moved(*this);
}

}  // namespace seaside
