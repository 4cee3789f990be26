#include "tasks/PlayerTaskManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<PlayerTaskManager>("PlayerTaskManager");
}

}  // namespace seaside
