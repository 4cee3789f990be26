/*
 * Ties the class SceneItem to the component name "SceneItem" during static initialisation.
 */
#include "world/SceneItem.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<SceneItem>("SceneItem");
}

}  // namespace seaside
