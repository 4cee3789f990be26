/*
 * Lists a ScenePosPair's place id and position as its described fields.
 */
#include "world/ScenePosPair.h"

#include "engine/scene/Fields.h"

namespace seaside {

void ScenePosPair::Describe(Fields& fields) { FIELDS(scene_id, pos); }

}  // namespace seaside
