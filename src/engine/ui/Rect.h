#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class AlphaGroup;
class Layout;
class LayoutItem;
class Mask;
class Widget;

// Gives its object a rectangle inside the parent's. Anchors are shares of the parent's rectangle; if they
// differ on an axis, the rectangle stretches with the parent. All values are up to date whenever they are
// read.
class Rect final : public Component {
 public:
  // The Rect of this object, or none. Faster than Object::Get.
  static Rect* Of(const Object& object);

  Vec2 AnchorMin() const { return _anchorMin; }
  Vec2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(Vec2 min, Vec2 max);
  Vec2 Pivot() const { return _pivot; }
  void SetPivot(Vec2 pivot);
  // The pivot's position relative to its place between the anchors. Moving the object changes this, too.
  Vec2 AnchoredPosition() const;
  void SetAnchoredPosition(Vec2 position);
  // Added to the distance between the anchors.
  Vec2 SizeDelta() const { return _sizeDelta; }
  void SetSizeDelta(Vec2 size);
  // The resulting size.
  Vec2 Size() const { return _size; }
  void SetSize(Vec2 size);
  // The size that its layout and widgets need. Axes without such a need use the present size.
  Vec2 PreferredSize() const;

  Box Local() const;  // relative to the object's origin
  Box InParent() const;
  void SetInParent(const Box& box);
  Box World() const;  // in the interface's world units

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnEnable() override { NoteChange(); }
  void OnDisable() override { NoteChange(); }
  void OnMoved() override;

  // Used by the engine: the other components that influence the rectangle.
  struct Parts {
    std::vector<Ref<Widget>> widgets;
    Ref<AlphaGroup> group;
    Ref<Mask> mask;
    Ref<Layout> layout;
    Ref<LayoutItem> item;
  };
  const Parts& GetParts() const;
  Vec2 Wish() const;  // 0 on an axis without a need
  // Counts what can change the arrangement of a layout: sizes, texts, and what is shown.
  static uint64_t Changes() { return _changes; }
  static void NoteChange() { ++_changes; }

 private:
  void Place(Vec2 position);
  void PlaceChildren();

  static inline uint64_t _changes = 0;
  Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _sizeDelta{100, 100};
  Vec2 _position;  // anchored, when the object stood at _placed
  Vec2 _placed;
  Vec2 _size{100, 100};
  Vec2 _settledPivot{0.5f, 0.5f};
  const Object* _parent = nullptr;  // the parent at the last placement; only for comparing
  mutable Parts _parts;
  mutable const Component* _newest = nullptr;  // of the components that _parts was made from
  mutable size_t _count = 0;
};

}  // namespace seaside
