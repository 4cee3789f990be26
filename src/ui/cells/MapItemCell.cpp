/*
 * Fills a map list entry from its data and dims it while it isn't selected.
 */
#include "ui/cells/MapItemCell.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "ui/cells/CellParts.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(MapItemCell);
constexpr float kUnselectedMapAlpha = 0.6f;
}  // namespace

void MapItemCell::Describe(Fields& fields) {
  TitleToggleCell::Describe(fields);
  FIELDS(_icon_sprite, _txt_name);
}

void MapItemCell::SetTMapItemData(std::shared_ptr<MapItemData> data) {
  _mapItemData = std::move(data);
  // Null data is stored, but the old picture and name stay on the cell.
  if (!_mapItemData) return;
  SetSprite(_icon_sprite, _mapItemData->_sprite);
  SetText(_txt_name, GText::GetLocalizeText(_mapItemData->_nameTxt));
}

void MapItemCell::updateSelectStatus() {
  TitleToggleCell::updateSelectStatus();
  // The base class updates its own look first. A template without an AlphaGroup just isn't dimmed.
  if (const Ref<AlphaGroup> group = Host().Get<AlphaGroup>())
    group->SetAlpha(IsSelect() ? 1 : kUnselectedMapAlpha);
}

}  // namespace seaside
