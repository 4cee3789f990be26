/*
 * Turns a brick's data and its cell together, in quarter turns.
 */
#include "ui/cells/BuildingBrickCell.h"

#include "engine/scene/Object.h"
#include "world/buildings/BuildDataConfigFile.h"

namespace seaside {

REGISTER_COMPONENT(BuildingBrickCell);

void BuildingBrickCell::SetRotateIdx(int step) {
  // Step 5 becomes 1, which turns the cell by -90 degrees.
  _rotateIdx = step % 4;
  if (_buildingBrickData) _buildingBrickData->SetRotateIdx(_rotateIdx);
  Host().SetLocalRotation(-90 * static_cast<float>(_rotateIdx));
}

}  // namespace seaside
