#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <memory>

namespace seaside {

// Moves its object by forces, or carries its colliders along while others move the object. Writing the
// object's place moves the body there, wakes it and keeps its velocity.
class Body : public Component {
 public:
  Body();
  ~Body() override;

  bool IsKinematic() const { return _isKinematic; }
  void SetKinematic(bool kinematic);
  // A body whose position is frozen does not turn either, and goes where its parent goes.
  void Freeze(bool position, bool rotation);
  bool IsPositionFrozen() const { return _isPositionFrozen; }
  bool IsRotationFrozen() const { return _isRotationFrozen; }
  float Mass() const { return _mass; }
  void SetMass(float mass);
  float GravityScale() const { return _gravityScale; }
  void SetGravityScale(float scale);
  float Drag() const { return _drag; }
  void SetDrag(float drag);
  float AngularDrag() const { return _angularDrag; }
  void SetAngularDrag(float drag);
  // One at rest usually sleeps until something touches or moves it.
  void SetNeverSleeps(bool neverSleeps);

  Vec2 Velocity() const;
  void SetVelocity(Vec2 velocity);
  float AngularVelocity() const;  // degrees a second
  void SetAngularVelocity(float degrees);
  void Push(Vec2 force);   // over the coming step
  void Hit(Vec2 impulse);  // at once

  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnMoved() override;

 private:
  friend class Collider;
  friend class Physics;
  struct State;
  void Apply();  // the properties to the simulated body
  void ApplyMass();

  std::unique_ptr<State> _state;
  float _mass = 1, _gravityScale = 1, _drag = 0, _angularDrag = 0.05f;
  bool _isKinematic = false, _isPositionFrozen = false, _isRotationFrozen = false, _neverSleeps = false;
};

}  // namespace seaside
