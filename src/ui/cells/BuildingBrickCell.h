#pragma once
#include "ui/widgets/GButton.h"

#include <memory>

namespace seaside {

class BuildingBrickData;

// Shows one brick of a building, turned like the brick.
class BuildingBrickCell : public GButton {
 public:
  std::shared_ptr<BuildingBrickData> _buildingBrickData;
  int _cell_pos_idx = -1;

  int RotateIdx() const { return _rotateIdx; }
  void SetRotateIdx(int step);

 private:
  int _rotateIdx = 0;
};

}  // namespace seaside
