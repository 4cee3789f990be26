#include "world/SceneEntrance.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<SceneEntrance>("SceneEntrance");
}

void SceneEntrance::Describe(Fields& fields) {
  fields("entrance_id", entrance_id);
  fields("to_entrance_id", to_entrance_id);
}

}  // namespace seaside
