#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <memory>

namespace seaside {

// Moves its object by forces, or moves the colliders along with the object. Setting the object's position
// moves the body, wakes it and keeps its velocity.
class Body : public Component {
 public:
  Body();
  ~Body() override;

  void SetKinematic(bool kinematic);
  // With a frozen position the body doesn't turn either, and moves with its parent.
  void Freeze(bool position, bool rotation);
  bool IsPositionFrozen() const { return _isPositionFrozen; }
  void SetMass(float mass);
  float GravityScale() const { return _gravityScale; }
  void SetGravityScale(float scale);
  float Drag() const { return _drag; }
  void SetDrag(float drag);
  void SetAngularDrag(float drag);

  Vec2 Velocity() const;
  void SetVelocity(Vec2 velocity);
  void SetAngularVelocity(float degrees);
  void Push(Vec2 force);   // during the next step
  void Hit(Vec2 impulse);  // changes the velocity at once

  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnMoved() override;

 private:
  friend class Collider;
  friend class Physics;
  struct State;
  void Apply();  // passes the properties on to the simulated body
  void ApplyMass();

  std::unique_ptr<State> _state;
  float _mass = 1, _gravityScale = 1, _drag = 0, _angularDrag = 0.05f;
  bool _isKinematic = false, _isPositionFrozen = false, _isRotationFrozen = false, _neverSleeps = false;
};

}  // namespace seaside
