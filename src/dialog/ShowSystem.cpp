#include "dialog/ShowSystem.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<ShowSystem>("ShowSystem");
}

}  // namespace seaside
