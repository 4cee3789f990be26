#include "world/SceneCamData.h"

#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(SceneCamDataCell);

void SceneCamData::Describe(Fields& fields) {
  fields("size", size);
  fields("relativePos", relativePos);
  fields("moveRange", moveRange);
  fields("shakeRange", shakeRange);
  fields("FightSlotXRange", FightSlotXRange);
}

void SceneCamDataCell::Describe(Fields& fields) {
  fields("_targetCamSize", _targetCamSize);
  fields("_offset", _offset);
}

}  // namespace seaside
