/*
 * Registers two components that mark points in the world, each with one id as its described field.
 */
#include "world/SceneLandMark.h"

#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(SceneLandMark);
REGISTER_COMPONENT(MapSceneRecordCell);

void SceneLandMark::Describe(Fields& fields) { FIELDS(_landMarkId); }
void MapSceneRecordCell::Describe(Fields& fields) { FIELDS(_recordId); }

}  // namespace seaside
