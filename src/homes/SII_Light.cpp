/*
 * Creates the component type under its name, and adds a lamp's switch state and brightness to the
 * base class's fields.
 */
#include "homes/SII_Light.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<SII_Light>("SII_Light");
}

void SII_Light::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  fields("_isOn", _isOn);
  fields("_lightContribution", _lightContribution);
}

}  // namespace seaside
