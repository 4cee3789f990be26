/*
 * Arranges the children of an object in a column, a row or a grid. Each late frame, a digest of
 * the children and of the interface's change counter decides whether Arrange has to run. Arrange
 * first fits the layout's own rectangle if asked to, then hands the space inside the padding to
 * Place, where lines and grids set the rectangles of their children. Measuring and placing both
 * start from Items, so they agree on which children count.
 */
#include "engine/ui/Layout.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Rect.h"

#include <bit>

namespace seaside {

namespace {
REGISTER_COMPONENT(LayoutItem);
REGISTER_COMPONENT(VerticalLayout);
REGISTER_COMPONENT(HorizontalLayout);
REGISTER_COMPONENT(GridLayout);

// Returns the part of the free space before the content: none, half or all of it.
template <class Align>
float Before(Align align, float left) {
  // Relies on the numbers of the enumerators: 0, 1 and 2 turn 40 of free space into 0, 20 and 40.
  // Negative space works too: centred content then sticks out equally on both sides.
  return left * 0.5f * static_cast<float>(align);
}
}  // namespace

Json Write(const Edges& edges) { return Json::Array{edges.left, edges.bottom, edges.right, edges.top}; }

void Read(Edges& to, const Json& from, Object*) {
  if (from.IsNumber())
    to = {from.AsFloat(), from.AsFloat(), from.AsFloat(), from.AsFloat()};
  else if (from.Size() == 4)
    to = {from[0].AsFloat(), from[1].AsFloat(), from[2].AsFloat(), from[3].AsFloat()};
  else
    throw std::runtime_error("must be one number, or left, bottom, right and top");
}

void LayoutItem::Describe(Fields& fields) {
  fields("isFree", _isFree);
  fields("grow", _grow);
  Rect::NoteChange();
}

void Layout::Describe(Fields& fields) {
  fields("padding", _padding);
  fields("alignX", _alignX);
  fields("alignY", _alignY);
  fields("fitsWidth", _fitsWidth);
  fields("fitsHeight", _fitsHeight);
  fields.Read("preferredSize", [this] { return PreferredSize(); });
  Rect::NoteChange();
}

void Layout::Arrange() {
  Rect* rect = Rect::Of(Host());
  // Setting sizes below can lead back here, and _isArranging ends that recursion. Before OnWake,
  // the children may not have their fields yet.
  if (!_isReady || !IsEnabled() || !rect || _isArranging) return;
  _isArranging = true;
  // The width goes first, because the height of wrapped texts and the number of grid columns
  // depend on it.
  if (_fitsWidth) rect->SetSize({PreferredSize().x, rect->Size().y});
  if (_fitsHeight) rect->SetSize({rect->Size().x, PreferredSize().y});
  const Box box = rect->Local();
  Place({{box.min.x + _padding.left, box.min.y + _padding.bottom},
         {box.max.x - _padding.right, box.max.y - _padding.top}});
  _isArranging = false;
}

// Of the children, their order and places, and of everything that has changed so far.
uint64_t Layout::Digest(uint64_t changes) const {
  uint64_t digest = changes;
  const auto mix = [&digest](uint64_t value) { digest = (digest ^ value) * 0x9E3779B97F4A7C15; };
  for (const Object* child : Host().Children()) {
    const Vec3 at = child->LocalPosition();
    // Objects are aligned in memory, so the lowest bit of the address is free to tell active
    // children from inactive ones.
    mix(reinterpret_cast<uintptr_t>(child) | (child->IsActiveSelf() ? 1 : 0));
    mix(uint64_t{std::bit_cast<uint32_t>(at.x)} << 32 | std::bit_cast<uint32_t>(at.y));
    // Multiplying carries changes only towards the higher bits; this brings them back down before
    // the next value is mixed in.
    digest ^= digest >> 32;
  }
  return digest;
}

void Layout::OnLateFrame() {
  const uint64_t changes = Rect::Changes();
  if (Digest(changes) == _arranged) return;
  Arrange();
  _arranged = Digest(changes);  // if it has changed anything itself, the next frame looks again
}

void Layout::Fit(bool width, bool height) {
  _fitsWidth |= width;
  _fitsHeight |= height;
  Arrange();
}

std::vector<Layout::Item> Layout::Items() const {
  std::vector<Item> items;
  for (const Object* child : Host().Children()) {
    Rect* rect = child->IsActiveSelf() ? Rect::Of(*child) : nullptr;
    if (!rect) continue;
    const Ref<LayoutItem>& item = rect->GetParts().item;
    if (!item || !item->IsFree()) items.push_back({rect, item ? item->Grow() : 0});
  }
  return items;
}

// Lines

void LineLayout::Describe(Fields& fields) {
  Layout::Describe(fields);
  fields("spacing", _spacing);
  fields("fills", _fills);
}

void LineLayout::FillAcross(const std::vector<Item>& items, float room) const {
  if (!_fills) return;
  for (const Item& item : items) item.rect->SetSize(SizeOf(Along(item.rect->Size()), room));
}

// What grows begins without its present length, which it got before.
float LineLayout::LengthOf(const Item& item) const {
  return Along(item.grow > 0 ? item.rect->Wish() : item.rect->PreferredSize());
}

Vec2 LineLayout::PreferredSize() const {
  const std::vector<Item> items = Items();
  const Vec2 edges{_padding.left + _padding.right, _padding.bottom + _padding.top};
  // Measuring also resizes the children here, since their lengths may depend on the size across.
  if (const Rect* rect = Rect::Of(Host())) FillAcross(items, Across(rect->Size() - edges));
  float along = items.empty() ? 0 : _spacing * (static_cast<float>(items.size()) - 1), across = 0;
  for (const Item& item : items) {
    along += LengthOf(item);
    // Filled children already have the size of the room, so their own wish counts; otherwise the
    // layout would only measure itself.
    across = std::max(across, Across(_fills ? item.rect->Wish() : item.rect->Size()));
  }
  return SizeOf(along, across) + edges;
}

void LineLayout::Place(const Box& room) {
  std::vector<Item> items = Items();
  FillAcross(items, Across(room.Size()));
  float left = Along(room.Size()) - _spacing * (static_cast<float>(items.size()) - 1), grow = 0;
  for (Item& item : items) {
    item.length = LengthOf(item);
    left -= item.length;
    grow += item.grow;
  }
  // With 300 of room, a spacing of 10 and lengths of 50, 50 and 60, 120 is left. Grow values of 1,
  // 3 and 0 make a share of 30, so the children gain 30, 90 and 0.
  const float perShare = grow > 0 ? std::max(left, 0.f) / grow : 0;
  float at = grow > 0 ? 0 : _isVertical ? Before(_alignY, left) : Before(_alignX, left);
  for (const Item& item : items) {
    const float length = item.length + perShare * item.grow;
    const Vec2 size = SizeOf(length, Across(item.rect->Size()));
    const Vec2 spare = room.Size() - size;
    const Vec2 offset = _isVertical ? Vec2{Before(_alignX, spare.x), at} : Vec2{at, Before(_alignY, spare.y)};
    // Offsets count downwards from the top, but y points up, so the vertical one is subtracted.
    const Vec2 corner{room.min.x + offset.x, room.max.y - offset.y};  // upper left
    item.rect->SetInParent({{corner.x, corner.y - size.y}, {corner.x + size.x, corner.y}});
    at += length + _spacing;
  }
}

// Grids

void GridLayout::Describe(Fields& fields) {
  Layout::Describe(fields);
  fields("cellSize", _cellSize);
  fields("spacing", _spacing);
  fields("columns", _columns);
}

int GridLayout::Columns() const {
  if (_columns > 0) return _columns;
  const Rect* rect = Rect::Of(Host());
  // Adds one spacing, because the last column has none after it: 320 inside the padding, with
  // cells of 100 and gaps of 10, gives 330 / 110 = 3 columns. The 0.01 below absorbs rounding
  // errors, and at least 1 column keeps the divisions by it valid.
  const float room = (rect ? rect->Size().x : 0) - _padding.left - _padding.right + _spacing.x;
  return std::max(1, static_cast<int>((room + 0.01f) / std::max(_cellSize.x + _spacing.x, 1.f)));
}

Vec2 GridLayout::PreferredSize() const {
  const int count = static_cast<int>(Items().size()), columns = Columns();
  // Rounds up: 7 children in 3 columns need (7 + 2) / 3 = 3 rows.
  const int rows = (count + columns - 1) / columns;
  const Vec2 cells{static_cast<float>(_columns > 0 ? columns : std::min(columns, count)),
                   static_cast<float>(rows)};
  const Vec2 step = _cellSize + _spacing;
  return {std::max(cells.x * step.x - _spacing.x, 0.f) + _padding.left + _padding.right,
          std::max(cells.y * step.y - _spacing.y, 0.f) + _padding.bottom + _padding.top};
}

void GridLayout::Place(const Box& room) {
  const int columns = Columns();
  const Vec2 edges{_padding.left + _padding.right, _padding.bottom + _padding.top};
  // The room already excludes the padding, so it is taken off the preferred size as well.
  const Vec2 spare = room.Size() - (PreferredSize() - edges);
  const Vec2 start{room.min.x + Before(_alignX, spare.x), room.max.y - Before(_alignY, spare.y)};
  int index = 0;
  for (const Item& item : Items()) {
    // In 3 columns, index 7 lands in column 1 of row 2, both counted from 0.
    const float x = start.x + static_cast<float>(index % columns) * (_cellSize.x + _spacing.x);
    const float y = start.y - static_cast<float>(index / columns) * (_cellSize.y + _spacing.y);
    item.rect->SetInParent({{x, y - _cellSize.y}, {x + _cellSize.x, y}});
    ++index;
  }
}

}  // namespace seaside
