#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <memory>
#include <vector>

namespace seaside {

class Body;
struct Convex;

// A shape that blocks others (solid) or notices them (trigger). It belongs to the nearest Body above it, or
// doesn't move. A platform only blocks what is above it. Enabling, moving, changing the layer and destroying
// it all cause the enter and exit events that follow from the change.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  bool IsTrigger() const { return _isTrigger; }
  void SetTrigger(bool trigger);  // also works during a contact
  bool IsPlatform() const { return _isPlatform; }
  Vec2 Offset() const { return _offset; }
  void SetOffset(Vec2 offset);
  Ref<Body> GetBody() const;

  Box Bounds() const;               // in the world
  bool Contains(Vec2 point) const;  // in world coordinates
  Vec2 ClosestPoint(Vec2 point) const;

  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnMoved() override;

 protected:
  // The shape relative to the object, without the offset.
  virtual std::vector<Convex> Outline() const = 0;
  void Reshape();  // call it after the shape has changed

 private:
  friend class Body;
  friend class Physics;
  friend class Touches;
  struct State;
  const std::vector<Convex>& Placed() const;

  std::unique_ptr<State> _state;
  Vec2 _offset;
  bool _isTrigger = false, _isPlatform = false;
};

class BoxCollider : public Collider {
 public:
  Vec2 Size() const { return _size; }
  void SetSize(Vec2 size);
  void Describe(Fields& fields) override;

 private:
  std::vector<Convex> Outline() const override;

  Vec2 _size{1, 1};
};

class CircleCollider : public Collider {
 public:
  float Radius() const { return _radius; }
  void SetRadius(float radius);
  void Describe(Fields& fields) override;

 private:
  std::vector<Convex> Outline() const override;

  float _radius = 0.5f;
};

// A filled shape.
class PolygonCollider : public Collider {
 public:
  const std::vector<Vec2>& Points() const { return _points; }
  void SetPoints(std::vector<Vec2> points);
  void Describe(Fields& fields) override;

 private:
  std::vector<Convex> Outline() const override;

  std::vector<Vec2> _points;
};

// An open line of ground.
class EdgeCollider : public Collider {
 public:
  const std::vector<Vec2>& Points() const { return _points; }
  void SetPoints(std::vector<Vec2> points);
  std::vector<Vec2> WorldPoints() const;
  void Describe(Fields& fields) override;

 private:
  std::vector<Convex> Outline() const override;

  std::vector<Vec2> _points;
};

}  // namespace seaside
