#include "ui/UIManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<UIManager>("UIManager");
}

}  // namespace seaside
