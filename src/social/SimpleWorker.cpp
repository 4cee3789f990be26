/*
 * Registers SimpleWorker as a component type under the name "SimpleWorker".
 */
#include "social/SimpleWorker.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<SimpleWorker>("SimpleWorker");
}

}  // namespace seaside
