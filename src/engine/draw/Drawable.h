#pragma once
#include <string>

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

class Painter;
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

  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Color _tint;
  int _sortingLayer = 0, _sortingOrder = 0;
};

// Its object and everything below draw as one unit.
class SortingGroup : public Component {
 public:
  int SortingLayer() const { return _sortingLayer; }
  void SetSortingLayer(int layer) { _sortingLayer = layer; }
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }
  void Describe(Fields& fields) override;

 private:
  int _sortingLayer = 0, _sortingOrder = 0;
};

}  // namespace seaside
