#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <memory>

namespace seaside {

class Painter;
class SceneLight;
class SortingGroup;

// Something of the world that cameras see. Drawn by sorting layer, then order, then z (far first), then age;
// below a SortingGroup all that counts only within the group.
class Drawable : public Component {
 public:
  int SortingLayer() const { return _sortingLayer; }
  void SetSortingLayer(int layer) { _sortingLayer = layer; }
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }
  Color Tint() const { return _tint; }
  void SetTint(Color tint) { _tint = tint; }

  virtual Box Bounds() const = 0;  // in the world, for what a camera can leave out
  virtual void Draw(Painter& painter, Color light) = 0;

  // A class that overrides one of these calls this one too.
  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnMoved() override { _hasMoved = true; }

  // For cameras: everything on these layers that reaches into the view, in its order.
  static void DrawAll(Painter& painter, const Box& view, LayerMask seen);

 private:
  friend class SortingGroup;
  friend class SceneLight;
  static uint32_t NextAge();
  void LookAbove();
  static void LookAgainBelow(const Object& object);

  Color _tint;
  int _sortingLayer = 0, _sortingOrder = 0;
  uint32_t _age = NextAge();
  uint32_t _slot = 0;  // in the list of active ones
  bool _hasMoved = true;
  uint64_t _family = 0;  // stands for all objects above; 0 looks again
  Ref<SortingGroup> _group;
  Ref<SceneLight> _light;
};

// Its object and everything below draw as one unit.
class SortingGroup : public Component {
 public:
  SortingGroup();
  ~SortingGroup() override;
  int SortingLayer() const { return _sortingLayer; }
  void SetSortingLayer(int layer) { _sortingLayer = layer; }
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }
  Color Tint() const { return _tint; }  // of all that is in it
  void SetTint(Color tint) { _tint = tint; }
  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Drawable;
  struct Members;

  Color _tint;
  int _sortingLayer = 0, _sortingOrder = 0;
  uint32_t _age;
  Ref<SortingGroup> _above;
  std::unique_ptr<Members> _members;
};

// The light of a place: tints all that is lit below its object. On an object at the top of a scene it also
// lights everything that has no light of its own above it.
class SceneLight : public Component {
 public:
  Color Tint() const { return _other ? _other->_tint : _tint; }
  void SetTint(Color tint) { _tint = tint; }
  // From now on what is below it is lit as in another place, and nothing else is.
  void ShineLike(Ref<SceneLight> other) { _other = other; }
  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Color _tint;
  Ref<SceneLight> _other;
};

}  // namespace seaside
