#include "ui/cells/MapTag.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

namespace seaside {

REGISTER_COMPONENT(MapTag);

void MapTag::Describe(Fields& fields) {
  fields("_mapTagId", _mapTagId);
  fields("_scenePosPair", _scenePosPair);
  fields("_sprite", _sprite);
}

void MapTag::OnWake() {
  const Ref<Object> icon = _sprite ? nullptr : Host().Child("img_icon");
  if (icon) _sprite = icon->Get<Image>();
}

}  // namespace seaside
