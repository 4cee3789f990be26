/*
 * Shows the region object whose key equals the given id and hides the others; an unknown id hides
 * them all.
 */
#include "ui/tooltips/MapFloatWindow.h"

#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(MapFloatWindow);

void MapFloatWindow::UpdateRegion(std::string_view regionId) {
  for (const auto& [id, region] : _regionDict) region->SetActive(id == regionId);
}

void MapFloatWindow::Describe(Fields& fields) { FIELDS(_regionDict); }

}  // namespace seaside
