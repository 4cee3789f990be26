#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

// Gives its object a rectangle within the parent's. Anchors are shares of the parent's rectangle; where they are
// apart on an axis the rectangle stretches with the parent. Everything settles at once: what is read is right.
class Rect : public Component {
 public:
  Vec2 AnchorMin() const { return _anchorMin; }
  Vec2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(Vec2 min, Vec2 max);
  Vec2 Pivot() const { return _pivot; }
  void SetPivot(Vec2 pivot);
  // Of the pivot, from the middle of the anchors.
  Vec2 AnchoredPosition() const { return _position; }
  void SetAnchoredPosition(Vec2 position);
  // Added to the distance between the anchors.
  Vec2 SizeDelta() const { return _sizeDelta; }
  void SetSizeDelta(Vec2 size);
  // The real size, however it comes about.
  Vec2 Size() const;
  void SetSize(Vec2 size);

  Box Local() const;  // around the object's own origin
  Box World() const;  // in the interface's world units

  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _position, _sizeDelta{100, 100};
};

}  // namespace seaside
