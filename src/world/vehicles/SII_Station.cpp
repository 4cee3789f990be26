/*
 * A stop that cannot be used like other items and shows given hours, if it has a sign.
 */
#include "world/vehicles/SII_Station.h"

#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(SII_Station);

void SII_Station::ShowHours(const std::string& hours) {
  if (_hoursSign) _hoursSign->SetText(hours);
}

void SII_Station::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_hoursSign);
}

}  // namespace seaside
