/*
 * Keeps the tint of a wall's sprite in the save and lets a paint bucket change it. OnPaint sets
 * the tint on the sprite itself, and ArchiveSave reads it from there, so there is no separate
 * field.
 */
#include "homes/furniture/SII_Wall.h"

#include "core/save/DataTranslateTool.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Wall);
REGISTER_COMPONENT(SII_PaintBucket);

}  // namespace

Json SII_Wall::ArchiveSave() {
  Json record = SceneItem::ArchiveSave();
  if (_sprite_wall) record["wall_col"] = DataTranslateTool::ColorToJson(_sprite_wall->Tint());
  return record;
}

void SII_Wall::ArchiveLoad(const Json& json) {
  SceneItem::ArchiveLoad(json);
  // A record without a colour leaves the sprite's own tint.
  if (_sprite_wall && json.Has("wall_col"))
    _sprite_wall->SetTint(DataTranslateTool::JsonToColor(json["wall_col"]));
}

void SII_Wall::Describe(Fields& fields) {
  SceneItem::Describe(fields);
  FIELDS(_sprite_wall);
}

void SII_PaintBucket::OnPaint(Ref<SII_Wall> wall) const {
  if (wall && wall->SpriteWall()) wall->SpriteWall()->SetTint(_set_color);
}

void SII_PaintBucket::Describe(Fields& fields) {
  SceneItem::Describe(fields);
  FIELDS(_set_color);
}

}  // namespace seaside
