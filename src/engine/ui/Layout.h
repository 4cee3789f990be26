#pragma once
#include "engine/base/Json.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Rect.h"

#include <vector>

namespace seaside {

// The free space along the edges. In templates: [left, bottom, right, top], or one number for all.
struct Edges {
  float left = 0, bottom = 0, right = 0, top = 0;
};
Json Write(const Edges& edges);
void Read(Edges& to, const Json& from, Object*);

// The settings of a child for the layout above it. Without this component, the child uses its own or its
// preferred size.
class LayoutItem : public Component {
 public:
  bool IsFree() const { return _isFree; }
  float Grow() const { return _grow; }
  void Describe(Fields& fields) override;

 private:
  bool _isFree = false;  // the layout ignores it, for example a background
  float _grow = 0;       // the share of the remaining space that it gets
};

// Arranges the active children of its object, each frame and after each change of its size. Children with a
// preferred size (texts, other layouts) get it; others keep their own.
class Layout : public Component {
 public:
  // The present size of all children with spacing and padding.
  virtual Vec2 PreferredSize() const = 0;
  // Arranges the children now. Only necessary before reading the position of a child that was added in this
  // frame.
  void Arrange();
  // Gives the layout's own rectangle the preferred size on these axes.
  void Fit(bool width, bool height);

  void Describe(Fields& fields) override;
  void OnWake() override { _isReady = true; }
  void OnEnable() override { Arrange(); }
  void OnDisable() override { Rect::NoteChange(); }
  void OnLateFrame() override;

 protected:
  struct Item {
    Rect* rect;
    float grow;
    float length = 0;  // in its line
  };
  std::vector<Item> Items() const;
  virtual void Place(const Box& room) = 0;

  Edges _padding;
  AlignX _alignX = AlignX::Left;
  AlignY _alignY = AlignY::Top;

 private:
  uint64_t Digest(uint64_t changes) const;

  uint64_t _arranged = 0;  // the digest after the last arrangement
  bool _fitsWidth = false, _fitsHeight = false;
  bool _isReady = false;  // until this is set, the children's fields may be missing
  bool _isArranging = false;
};

// Arranges the children in a column or a row.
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
  // Sets the widths first, because the height of a text depends on its width.
  void FillAcross(const std::vector<Item>& items, float room) const;
  float LengthOf(const Item& item) const;

  float _spacing = 0;
  bool _isVertical;
  bool _fills = false;  // the children get the width of the column, or the height of the row
};

class VerticalLayout : public LineLayout {
 public:
  VerticalLayout() : LineLayout(true) {}
};

class HorizontalLayout : public LineLayout {
 public:
  HorizontalLayout() : LineLayout(false) {}
};

// Arranges cells of the same size in rows, from the upper left corner.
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
