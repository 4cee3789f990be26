/*
 * Turns anchors, pivot, size delta and anchored position into the object's size and local
 * position. The setters of these values go through Place, which works against the parent's
 * rectangle, writes the object's position and, if size or pivot changed, places the children and
 * has a layout arrange them. Moves made directly on the object are not intercepted;
 * AnchoredPosition derives them from the last placement. GetParts caches the other components that
 * the preferred size comes from.
 */
#include "engine/ui/Rect.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Widget.h"

#include <typeinfo>

namespace seaside {

REGISTER_COMPONENT(Rect);

Rect* Rect::Of(const Object& object) {
  // The program has one type_info of each class, so there is no need to compare their names.
  for (Component* component : object.Components())
    if (&typeid(*component) == &typeid(Rect)) return static_cast<Rect*>(component);
  return nullptr;
}

void Rect::SetAnchors(Vec2 min, Vec2 max) {
  const Vec2 position = AnchoredPosition();
  _anchorMin = min;
  _anchorMax = max;
  Place(position);
}

void Rect::SetPivot(Vec2 pivot) {
  const Vec2 position = AnchoredPosition();
  _pivot = pivot;
  Place(position);
}

// Place keeps the local position it wrote in _placed. If the object has since moved from 10 to 15,
// the difference of 5 is added to the stored position.
Vec2 Rect::AnchoredPosition() const {
  const Vec2 now = Host().LocalPosition();
  return now == _placed ? _position : _position + now - _placed;
}

void Rect::SetAnchoredPosition(Vec2 position) { Place(position); }

void Rect::SetSizeDelta(Vec2 size) {
  if (size == _sizeDelta) return;
  const Vec2 position = AnchoredPosition();
  _sizeDelta = size;
  Place(position);
}

// The size is the distance between the anchors plus the delta. With a distance of 300 and a delta
// of -20, asking for 200 instead of 280 makes the delta -100.
void Rect::SetSize(Vec2 size) { SetSizeDelta(_sizeDelta + size - _size); }

Vec2 Rect::Wish() const {
  const Parts& parts = GetParts();
  Vec2 wish;
  const auto include = [&wish](Vec2 other) { wish = {std::max(wish.x, other.x), std::max(wish.y, other.y)}; };
  if (parts.layout && parts.layout->IsEnabled()) include(parts.layout->PreferredSize());
  if (parts.mask && parts.mask->IsEnabled()) include(parts.mask->PreferredSize());
  for (const Ref<Widget>& widget : parts.widgets)
    if (widget->IsEnabled()) include(widget->PreferredSize());
  return wish;
}

Vec2 Rect::PreferredSize() const {
  const Vec2 wish = Wish();
  return {wish.x > 0 ? wish.x : _size.x, wish.y > 0 ? wish.y : _size.y};
}

Box Rect::Local() const {
  const Vec2 min = -(_pivot * _size);
  return {min, min + _size};
}

Box Rect::InParent() const {
  const Vec2 origin = Host().LocalPosition();
  const Box local = Local();
  return {origin + local.min, origin + local.max};
}

void Rect::SetInParent(const Box& box) {
  // Must come first, since the origin below needs the new _size and placing moves the object. The
  // position set afterwards reaches AnchoredPosition as a move.
  SetSize(box.Size());
  const Vec2 origin = box.min + _pivot * _size;
  Host().SetLocalPosition(Vec3(origin, Host().LocalPosition().z));
}

Box Rect::World() const {
  const Affine& place = Host().ToWorld();
  const Box local = Local();
  const Vec2 corner = place.Apply(local.min);
  Box world{corner, corner};
  world.Include(place.Apply(local.max));
  world.Include(place.Apply({local.min.x, local.max.y}));
  world.Include(place.Apply({local.max.x, local.min.y}));
  return world;
}

void Rect::Describe(Fields& fields) {
  Vec2 position = AnchoredPosition();
  fields("anchorMin", _anchorMin);
  fields("anchorMax", _anchorMax);
  fields("pivot", _pivot);
  fields("anchoredPosition", position);
  fields("sizeDelta", _sizeDelta);
  fields.Read("size", [this] { return _size; });
  Place(position);
}

void Rect::OnWake() {
  // Place returns early while size and pivot have their defaults, so the children need their own
  // call.
  Place(AnchoredPosition());
  PlaceChildren();  // children can be older than this component
}

void Rect::OnMoved() {
  if (Host().Parent().Get() == _parent) return;
  NoteChange();
  Place(AnchoredPosition());
}

void Rect::Place(Vec2 position) {
  _parent = Host().Parent().Get();
  const Rect* above = _parent ? Of(*_parent) : nullptr;
  const Box frame = above ? above->Local() : Box();
  // With a frame from -200 to 200, anchors 0.25 and 0.75, delta -20, pivot 0.5 and position 10,
  // low is -100, high 100, the size 180 and _placed 10.
  const Vec2 low = frame.min + frame.Size() * _anchorMin, high = frame.min + frame.Size() * _anchorMax;
  const Vec2 size = high - low + _sizeDelta;
  _position = position;
  _placed = low + (high - low) * _pivot + position;
  Host().SetLocalPosition(Vec3(_placed, Host().LocalPosition().z));
  // The children depend only on Local(), thus on size and pivot. This also ends the walk down the
  // tree.
  if (size == _size && _pivot == _settledPivot) return;
  _size = size;
  _settledPivot = _pivot;
  NoteChange();
  PlaceChildren();
  if (const Ref<Layout>& layout = GetParts().layout) layout->Arrange();
}

void Rect::PlaceChildren() {
  for (const Object* child : Host().Children())
    if (Rect* rect = Of(*child)) rect->Place(rect->AnchoredPosition());
}

const Rect::Parts& Rect::GetParts() const {
  const std::vector<Component*>& components = Host().Components();
  if (components.size() == _count && components.back() == _newest) return _parts;
  _parts = {};
  // There can be several widgets; of each other kind, the last one counts. A ScrollView is found
  // as a Mask.
  for (Component* component : components) {
    if (auto* widget = dynamic_cast<Widget*>(component))
      _parts.widgets.push_back(widget);
    else if (auto* group = dynamic_cast<AlphaGroup*>(component))
      _parts.group = group;
    else if (auto* mask = dynamic_cast<Mask*>(component))
      _parts.mask = mask;
    else if (auto* layout = dynamic_cast<Layout*>(component))
      _parts.layout = layout;
    else if (auto* item = dynamic_cast<LayoutItem*>(component))
      _parts.item = item;
  }
  _count = components.size();
  _newest = components.back();
  return _parts;
}

}  // namespace seaside
