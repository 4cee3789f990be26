#pragma once
#include "engine/base/Vector.h"
#include "world/objects/SceneItem.h"

namespace seaside {

class SpriteRenderer;

// A wall that keeps its painted colour.
class SII_Wall : public SceneItem {
 public:
  Ref<SpriteRenderer> SpriteWall() const { return _sprite_wall; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  Ref<SpriteRenderer> _sprite_wall;
};

// Paints a wall when it is placed on one.
class SII_PaintBucket : public SceneItem {
 public:
  void OnPaint(Ref<SII_Wall> wall) const;
  void Describe(Fields& fields) override;

 private:
  Color _set_color;
};

}  // namespace seaside
