#include "world/SceneLandMark.h"

#include "engine/scene/Fields.h"

namespace seaside {

namespace {
const ComponentType types[] = {ComponentType::Of<SceneLandMark>("SceneLandMark"),
                               ComponentType::Of<MapSceneRecordCell>("MapSceneRecordCell")};
}

void SceneLandMark::Describe(Fields& fields) { fields("_landMarkId", _landMarkId); }
void MapSceneRecordCell::Describe(Fields& fields) { fields("_recordId", _recordId); }

}  // namespace seaside
