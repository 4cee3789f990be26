/*
 * Sets up the component type of BusDriverWorker under its name.
 */
#include "social/BusDriverWorker.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<BusDriverWorker>("BusDriverWorker");
}

}  // namespace seaside
