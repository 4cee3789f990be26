/*
 * Lists the camera settings of a place and of its cells as fields; only the cell is a component.
 */
#include "world/SceneCamData.h"

#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(SceneCamDataCell);

void SceneCamData::Describe(Fields& fields) {
  FIELDS(size, relativePos, moveRange, shakeRange, FightSlotXRange);
}

void SceneCamDataCell::Describe(Fields& fields) { FIELDS(_targetCamSize, _offset); }

}  // namespace seaside
