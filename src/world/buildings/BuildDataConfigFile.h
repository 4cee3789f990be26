#pragma once
#include "core/IntVector.h"
#include "core/save/ArchiveInterface.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

enum class BuildCellType { RECT };

struct BuildingCell {
  BuildCellType _cellType = BuildCellType::RECT;
  Vec2Int _relativePos;
};

// The shape of a building, on a grid.
struct BuildingData {
  std::string _building_id;
  std::vector<BuildingCell> _buildingCellList;
};

// A piece of a building's shape. It can be turned.
class BuildingBrickData : public ArchiveInterface {
 public:
  std::string _build_brick_id;
  std::vector<BuildingCell> _buildingCellList;
  int _inbuildingIdx = -1;  // the piece's index in the building, or -1

  int RotateIdx() const { return _rotateIdx; }
  void SetRotateIdx(int step);  // each step up is a quarter turn clockwise

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  int _rotateIdx = 0;
};

struct BuildDataConfigFile {
  std::vector<BuildingData> _buildingDataList;
  std::vector<BuildingBrickData> _buildingBrickDataList;

  const BuildingData* GetBuildingData(std::string_view id) const;
  std::optional<BuildingBrickData> GetBuildingBrickData(std::string_view id) const;
};

}  // namespace seaside
