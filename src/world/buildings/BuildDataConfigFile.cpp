/*
 * Turns, saves and looks up pieces of buildings. Cells are stored already turned and saved along
 * with the rotation index, so loading sets that index directly; SetRotateIdx would turn them
 * again.
 */
#include "world/buildings/BuildDataConfigFile.h"

#include "core/save/DataTranslateTool.h"

#include <utility>

namespace seaside {

void BuildingBrickData::SetRotateIdx(int step) {
  // Only the difference from the old index turns the cells. From 3 to 0 it is -3, whose remainder
  // stays negative in C++; adding 4 makes it one turn.
  const int turns = ((step - std::exchange(_rotateIdx, step)) % 4 + 4) % 4;
  for (BuildingCell& cell : _buildingCellList)
    for (int i = 0; i < turns; ++i) cell._relativePos = {cell._relativePos.y, -cell._relativePos.x};
}

Json BuildingBrickData::ArchiveSave() {
  Json cells = Json::MakeArray();
  for (const BuildingCell& cell : _buildingCellList)
    cells.Push(Json::MakeObject({{"cell_type", static_cast<int>(cell._cellType)},
                                 {"relative_pos", DataTranslateTool::Vec2IntToJson(cell._relativePos)}}));
  return Json::MakeObject({{"build_brick_id", _build_brick_id},
                           {"rotate_idx", _rotateIdx},
                           {"inbuilding_idx", _inbuildingIdx},
                           {"building_cell_list", std::move(cells)}});
}

void BuildingBrickData::ArchiveLoad(const Json& json) {
  _build_brick_id = json.Get("build_brick_id", "");
  _rotateIdx = json.Get("rotate_idx", 0);
  _inbuildingIdx = json.Get("inbuilding_idx", -1);
  _buildingCellList.clear();
  for (const Json& entry : json["building_cell_list"].Items()) {
    BuildingCell& cell = _buildingCellList.emplace_back();
    if (entry.Has("relative_pos"))
      cell._relativePos = DataTranslateTool::JsonToVec2Int(entry["relative_pos"]);
  }
}

// The pointer leads into _buildingDataList and is valid only until that list changes.
const BuildingData* BuildDataConfigFile::GetBuildingData(std::string_view id) const {
  for (const BuildingData& building : _buildingDataList)
    if (building._building_id == id) return &building;
  return nullptr;
}

// Returns a copy, so a caller can turn its piece without changing the one in the list.
std::optional<BuildingBrickData> BuildDataConfigFile::GetBuildingBrickData(std::string_view id) const {
  for (const BuildingBrickData& brick : _buildingBrickDataList)
    if (brick._build_brick_id == id) return brick;
  return std::nullopt;
}

}  // namespace seaside
