#include "farm/PlantItem.h"

namespace seaside {
namespace {
const ComponentType type = ComponentType::Of<PlantItem>("PlantItem");
}  // namespace
}  // namespace seaside
