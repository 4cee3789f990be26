/*
 * Creates the component type under its name, and adds the seat flag to the fields that the base
 * class describes.
 */
#include "homes/SII_HoldPeople.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<SII_HoldPeople>("SII_HoldPeople");
}

void SII_HoldPeople::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  fields("_isSeat", _isSeat);
}

}  // namespace seaside
