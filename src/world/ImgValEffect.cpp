/*
 * Makes ImgValEffect known as a component type by its name.
 */
#include "world/ImgValEffect.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<ImgValEffect>("ImgValEffect");
}

}  // namespace seaside
