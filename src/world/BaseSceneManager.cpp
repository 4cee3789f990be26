#include "world/BaseSceneManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<BaseSceneManager>("BaseSceneManager");
}

}  // namespace seaside
