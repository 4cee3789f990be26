/*
 * Loads a map tag's fields, then looks for its image on waking if none was set. Without the child,
 * Sprite() stays null.
 */
#include "ui/cells/MapTag.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

namespace seaside {

REGISTER_COMPONENT(MapTag);

void MapTag::Describe(Fields& fields) { FIELDS(_mapTagId, _scenePosPair, _sprite); }

void MapTag::OnWake() {
  const Ref<Object> icon = _sprite ? nullptr : Host().Child("img_icon");
  if (icon) _sprite = icon->Get<Image>();
}

}  // namespace seaside
