#pragma once
#include "engine/base/Json.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/text/TextLayout.h"

#include <vector>

namespace seaside {

class Object;
class Rect;

// Room left free along the edges; [left, bottom, right, top] or one number for all in templates.
struct Edges {
  float left = 0, bottom = 0, right = 0, top = 0;
};
Json Write(const Edges& edges);
void Read(Edges& to, const Json& from, Object*);

// How a child takes part in the layout above it. Without one it takes part with the size it has or asks for.
class LayoutItem : public Component {
 public:
  bool IsFree() const { return _isFree; }
  float Grow() const { return _grow; }
  void Describe(Fields& fields) override;

 private:
  bool _isFree = false;  // keeps its own place, like a background
  float _grow = 0;       // its share of the room that is left
};

// Puts the active children of its object in order, each frame and whenever its size changes. Children that
// ask for a size (texts, other layouts) get it, others keep theirs.
class Layout : public Component {
 public:
  // Of all children with spacing and padding, as of now.
  virtual Vec2 PreferredSize() const = 0;
  // Not needed before reading PreferredSize; before reading the place of a child that was added in this
  // frame.
  void Arrange();
  // From now on its own rectangle takes the preferred size on these axes.
  void Fit(bool width, bool height);

  void Describe(Fields& fields) override;
  void OnWake() override { _isReady = true; }
  void OnEnable() override { Arrange(); }
  void OnLateFrame() override { Arrange(); }

 protected:
  struct Item {
    Rect* rect;
    float grow;
  };
  std::vector<Item> Items() const;
  virtual void Place(const Box& room) = 0;

  Edges _padding;
  AlignX _alignX = AlignX::Left;
  AlignY _alignY = AlignY::Top;

 private:
  bool _fitsWidth = false, _fitsHeight = false;
  bool _isReady = false;  // until then its children may still be without their fields
  bool _isArranging = false;
};

// One after another.
class LineLayout : public Layout {
 public:
  Vec2 PreferredSize() const override;
  void Describe(Fields& fields) override;

 protected:
  explicit LineLayout(bool isVertical) : _isVertical(isVertical) {}
  void Place(const Box& room) override;

 private:
  float Along(Vec2 size) const { return _isVertical ? size.y : size.x; }
  float Across(Vec2 size) const { return _isVertical ? size.x : size.y; }
  Vec2 SizeOf(float along, float across) const {
    return _isVertical ? Vec2{across, along} : Vec2{along, across};
  }
  // Texts need their width before they know their height.
  void FillAcross(const std::vector<Item>& items, float room) const;
  float LengthOf(const Item& item) const;

  float _spacing = 0;
  bool _isVertical;
  bool _fills = false;  // children are as wide as the column, or as high as the row
};

class VerticalLayout : public LineLayout {
 public:
  VerticalLayout() : LineLayout(true) {}
};

class HorizontalLayout : public LineLayout {
 public:
  HorizontalLayout() : LineLayout(false) {}
};

// Cells of one size, row by row from the upper left.
class GridLayout : public Layout {
 public:
  Vec2 PreferredSize() const override;
  void Describe(Fields& fields) override;

 protected:
  void Place(const Box& room) override;

 private:
  int Columns() const;

  Vec2 _cellSize{100, 100}, _spacing;
  int _columns = 0;  // 0: as many as fit
};

}  // namespace seaside
