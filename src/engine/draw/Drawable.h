#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <memory>

namespace seaside {

class Painter;
struct Bloom;
class SceneLight;
class SortingGroup;

// The base of everything in the world that cameras draw. Sorted by sorting layer, order, z (far first) and
// age. Below a SortingGroup, these values only matter within the group. A sorting layer above 0 is for signs
// that tell the player something: they belong to no group.
class Drawable : public Component {
 public:
  int SortingLayer() const { return _sortingLayer; }
  void SetSortingLayer(int layer) { _sortingLayer = layer; }
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }
  Color Tint() const { return _tint; }
  void SetTint(Color tint) { _tint = tint; }

  virtual Box Bounds() const = 0;  // in the world; cameras skip what is outside their view
  virtual void Draw(Painter& painter, Color light) = 0;

  // Overrides must call these.
  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnMoved() override { _hasMoved = true; }

  // For cameras: the drawables on these layers that overlap the view, in drawing order. What is still
  // transparent is left out, unless the pictures are only prepared.
  static void DrawAll(Painter& painter, const Box& view, LayerMask seen, const Bloom& bloom,
                      bool transparentToo = false);

 private:
  friend class SortingGroup;
  friend class SceneLight;
  static uint32_t NextAge();
  void LookAbove();
  static void LookAgainBelow(const Object& object);

  Color _tint;
  int _sortingLayer = 0, _sortingOrder = 0;
  uint32_t _age = NextAge();
  uint32_t _slot = 0;  // the index in the list of active drawables
  bool _hasMoved = true;
  uint64_t _family = 0;  // identifies the chain of parents; 0 means that it must be found again
  Ref<SortingGroup> _group;
  Ref<SceneLight> _light;
};

// Draws its object and everything below it as one unit.
class SortingGroup : public Component {
 public:
  SortingGroup();
  ~SortingGroup() override;
  int SortingLayer() const { return _sortingLayer; }
  void SetSortingLayer(int layer) { _sortingLayer = layer; }
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }
  Color Tint() const { return _tint; }  // for the whole group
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

// The light of a place. It tints everything below its object that isn't unlit. On an object at the top of a
// scene, it also lights all objects without a light of their own.
class SceneLight : public Component {
 public:
  Color Tint() const { return _other ? _other->_tint : _tint; }
  void SetTint(Color tint) { _tint = tint; }
  // Uses the light of another place for the objects below this one, and for no others.
  void ShineLike(Ref<SceneLight> other) { _other = other; }
  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Color _tint;
  Ref<SceneLight> _other;
};

}  // namespace seaside
