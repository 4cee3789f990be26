/*
 * Registers the component for fish water and makes its container ID a described field.
 */
#include "farm/FishContainer.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<FishContainer>("FishContainer");
}

void FishContainer::Describe(Fields& fields) { fields("_containerID", _containerID); }

}  // namespace seaside
