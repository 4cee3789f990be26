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

// Gives its object a rectangle within the parent's. Anchors are shares of the parent's rectangle; where they
// are apart on an axis the rectangle stretches with the parent. Everything settles at once: what is read is
// right.
class Rect final : public Component {
 public:
  // The one on this object, or none; faster than Object::Get.
  static Rect* Of(const Object& object);

  Vec2 AnchorMin() const { return _anchorMin; }
  Vec2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(Vec2 min, Vec2 max);
  Vec2 Pivot() const { return _pivot; }
  void SetPivot(Vec2 pivot);
  // Of the pivot, from its own share of the way between the anchors. Moving the object moves this too.
  Vec2 AnchoredPosition() const;
  void SetAnchoredPosition(Vec2 position);
  // Added to the distance between the anchors.
  Vec2 SizeDelta() const { return _sizeDelta; }
  void SetSizeDelta(Vec2 size);
  // The real size, however it comes about.
  Vec2 Size() const { return _size; }
  void SetSize(Vec2 size);
  // What its layout and widgets ask for; its own size where they ask for nothing.
  Vec2 PreferredSize() const;

  Box Local() const;  // around the object's own origin
  Box InParent() const;
  void SetInParent(const Box& box);
  Box World() const;  // in the interface's world units

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnMoved() override;

  // For the engine: what else on the object has to do with its rectangle.
  struct Parts {
    std::vector<Ref<Widget>> widgets;
    Ref<AlphaGroup> group;
    Ref<Mask> mask;
    Ref<Layout> layout;
    Ref<LayoutItem> item;
  };
  const Parts& GetParts() const;
  Vec2 Wish() const;  // 0 on an axis where nothing is asked for

 private:
  void Place(Vec2 position);
  void PlaceChildren();

  Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _sizeDelta{100, 100};
  Vec2 _position;  // anchored, when the object stood at _placed
  Vec2 _placed;
  Vec2 _size{100, 100};
  Vec2 _settledPivot{0.5f, 0.5f};
  const Object* _parent = nullptr;  // the one it was last placed in; only compared
  mutable Parts _parts;
  mutable const Component* _newest = nullptr;  // of the components that _parts was made from
  mutable size_t _count = 0;
};

}  // namespace seaside
