#pragma once
#include "core/GSceneBehaviour.h"
#include "core/save/ArchiveInterface.h"
#include "engine/base/Vector.h"

#include <string_view>
#include <vector>

namespace seaside {

class GroundActiveSpace;
class LandItem;
class PlantItem;
class SceneItem;

// A field, a meadow, a beach or the soil of a pot. The GroundActiveSpace on the same object is divided into
// cells of 0.2 units. The block owns the plants and rocks on it, and lets them grow and spread each hour.
class FarmLandBlock : public GSceneBehaviour, public ArchiveInterface {
 public:
  // A plant, rock or animal that appears by itself.
  struct NatureGenObjInfo {
    std::string _obj_id;
    float _ratio = 1;           // its share of the room, and its weight in the draw
    int _needGapCellCount = 0;  // empty cells to each side, counting its own; 0: none
    void Describe(Fields& fields);
  };

  void Init();  // call it once

  // ---- Cells
  void ReInitCells();  // call it after the block was moved
  int CellCount() const { return static_cast<int>(_cells.size()); }
  int getMinDistCellIdx(Vec2 pos) const;
  int GetMinDistDellIdxAndDist(Vec2 pos, float& dist) const;
  Vec3 GetCellPos(int cellIndex, float randRange = 0) const;  // `randRange` is a random offset in cells
  Vec3 GetRandomCellPos() const;
  float GetCellRotation(int cellIndex) const;
  int GetCellPlantNumber(int cell_idx) const;  // 1 outside the block
  // Called when something hits the ground; a hoe plows it.
  void OnResponse(Ref<Object> enterObj, Vec3 collision_point);

  // ---- Plants and rocks
  static int GetLandItemSetArrCount(std::string_view itemid) { return itemid.starts_with("tree") ? 2 : 1; }
  const std::vector<Ref<LandItem>>& AllLandItemList() const { return _allLandItemList; }
  bool CanPlaceSeed(int cellIndex, int max_enable_count, bool is_tree) const;
  // The nearest free cell for a seed, close to the given one, or -1.
  int GetMinDistCellIdxThatCanPlaceSeed(bool is_tree, float x, float y, bool is_left,
                                        int max_idx_offset) const;
  bool OnNewLandItemPlacedFinished(Ref<LandItem> item, bool needModifyPos, bool need_random_scale,
                                   bool fromPlayerPlace);
  void OnLandItemDead(Ref<LandItem> landitem);

  // ---- What appears by itself
  void onHourUpdate();
  bool CheckNearbyCellIsEmpty(int cellIndex, const NatureGenObjInfo& newcomer) const;
  bool NatureGenerateOneLandItem(int cell_idx, bool initiallyMature);
  void NatureGenAnimal(int cell_idx);
  void FillInitialPopulation(int restoredAnimalCount);  // below 0: uses the number of present animals
  std::vector<std::string> NatureIds() const;           // the templates in both tables

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;

 private:
  struct Cell {
    int plantNumber = 0;
    bool isPlowed = false;
    float beenPlowedHour = 0;
    Ref<Object> plowObj;
  };
  bool IsCell(int index) const { return index >= 0 && index < CellCount(); }
  const Cell& CellAt(int index) const { return _cells[static_cast<size_t>(index)]; }
  void Count(const LandItem& item, int sign);
  int RandomCell() const;
  int Cap(float ratio) const;
  const NatureGenObjInfo* DrawPlant() const;  // null while there are enough of all kinds
  int AnimalCount() const;
  void AddAnimals(int number);
  void AddAnimal(const std::string& id, int cell);
  void updatePlowObj();

  // The parts of an hour
  void DryPlants();
  void LetPlowingFade();
  void GrowPlants();
  void SpreadPlants();

  void Clear();
  void LoadLandItem(const Json& entry);
  void LoadLitter(const Json& litter);

  bool _isPlayerFarmblock = false;  // saves which cells are plowed
  bool _isMoistDirt = false;        // never dries
  bool _registerInitialLandItems = false, _fillInitialPopulation = false, _initialPopulationApplied = false;
  int _initialAnimalCount = 0;
  float _naturePowerRatio = 0.1f;                  // how often something appears
  float _natureRatio = 0.1f, _animalRatio = 0.1f;  // the room for all kinds together, for each cell
  std::vector<NatureGenObjInfo> _allNatureGenPlantInfoList, _allNatureGenAnimalInfoList;
  std::string _plowed_sprite;      // where the ground isn't brown
  Ref<SceneItem> _placeSceneItem;  // the thing that the block belongs to; they are saved together

  Ref<GroundActiveSpace> _groundActiveSpace;
  std::vector<Cell> _cells;
  Ref<Object> _container_texture, _container_landitem, _container_animal;
  std::vector<Ref<LandItem>> _allLandItemList;
};

// A farmland on winding ground.
class WindingFarmLandBlock : public FarmLandBlock {};

}  // namespace seaside
