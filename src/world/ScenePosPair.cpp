#include "world/ScenePosPair.h"

#include "engine/scene/Fields.h"

namespace seaside {

void ScenePosPair::Describe(Fields& fields) {
  fields("scene_id", scene_id);
  fields("pos", pos);
}

}  // namespace seaside
