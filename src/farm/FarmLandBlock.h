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

// A field, a meadow, a beach or the soil of a pot: the GroundActiveSpace on its object, cut into cells of 0.2
// units. It owns what stands on it, and lets that grow and spread hour by hour.
class FarmLandBlock : public GSceneBehaviour, public ArchiveInterface {
 public:
  // Something that comes by itself.
  struct NatureGenObjInfo {
    std::string _obj_id;
    float _ratio = 1;           // its weight among the others
    int _needGapCellCount = 0;  // empty cells that it needs to both sides
    void Describe(Fields& fields);
  };

  void Init();  // once

  // ---- Cells
  void ReInitCells();  // after it was carried elsewhere
  int CellCount() const { return static_cast<int>(_cells.size()); }
  int getMinDistCellIdx(Vec2 pos) const;
  int GetMinDistDellIdxAndDist(Vec2 pos, float& dist) const;
  Vec3 GetCellPos(int cellIndex, float randRange = 0) const;  // off by up to so many cells
  Vec3 GetRandomCellPos() const;
  float GetCellRotation(int cellIndex) const;
  int GetCellPlantNumber(int cell_idx) const;  // 1 beyond the ends
  bool IsPlowed(int cellIndex) const { return IsCell(cellIndex) && CellAt(cellIndex).isPlowed; }
  void OnResponse(Ref<Object> enterObj, Vec3 collision_point);  // a hoe plows

  // ---- What stands on it
  static int GetLandItemSetArrCount(std::string_view itemid) { return itemid.starts_with("tree") ? 2 : 1; }
  const std::vector<Ref<LandItem>>& AllLandItemList() const { return _allLandItemList; }
  bool CanPlaceSeed(int cellIndex, int max_enable_count, bool is_tree) const;
  // The nearest cell, or one close to it, that takes a seed; -1: none does.
  int GetMinDistCellIdxThatCanPlaceSeed(bool is_tree, float x, float y, bool is_left,
                                        int max_idx_offset) const;
  bool OnNewLandItemPlacedFinished(Ref<LandItem> item, bool needModifyPos, bool need_random_scale,
                                   bool fromPlayerPlace);
  void OnLandItemDead(Ref<LandItem> landitem);

  // ---- What comes by itself
  void onHourUpdate();
  bool CheckNearbyCellIsEmpty(int cellIndex, int radius, int enable_number) const;
  bool NatureGenerateOneLandItem(int cell_idx, bool initiallyMature);
  void NatureGenAnimal(int cell_idx);
  void FillInitialPopulation(int restoredAnimalCount);  // below 0: those that are there
  std::vector<std::string> NatureIds() const;           // the templates of both tables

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
  int AnimalCount() const;
  void AddAnimals(int number);
  void updatePlowObj();

  // The parts of an hour
  void DryPlants();
  void LetPlowingFade();
  void GrowPlants();
  void SpreadPlants();

  void Clear();
  void LoadLandItem(const Json& entry);

  bool _isPlayerFarmblock = false;  // remembers where it is plowed
  bool _isMoistDirt = false;        // never dries
  bool _registerInitialLandItems = false, _fillInitialPopulation = false, _initialPopulationApplied = false;
  int _initialAnimalCount = 0;
  float _naturePowerRatio = 0.1f;                  // how often something comes
  float _natureRatio = 0.1f, _animalRatio = 0.1f;  // how many at most, for each cell
  std::vector<NatureGenObjInfo> _allNatureGenPlantInfoList, _allNatureGenAnimalInfoList;
  Ref<SceneItem> _placeSceneItem;  // saved with it

  Ref<GroundActiveSpace> _groundActiveSpace;
  std::vector<Cell> _cells;
  Ref<Object> _container_texture, _container_landitem, _container_animal;
  std::vector<Ref<LandItem>> _allLandItemList;
};

// One on winding ground.
class WindingFarmLandBlock : public FarmLandBlock {};

}  // namespace seaside
