/*
 * Runs one strip of ground as a row of cells and keeps what stands on it. Init builds the cells
 * first, then the containers, because registering a plant needs a cell to count it in. Each hour
 * update dries, fades, grows and spreads in that order, and may add an animal. New plants, whether
 * planted, grown by themselves or loaded, go through OnNewLandItemPlacedFinished, and
 * OnLandItemDead is its counterpart, so the item list and the plant number of each cell change
 * together. Saving writes items, litter and the kinds of animals; loading clears the block and
 * rebuilds it from them.
 */
#include "farm/FarmLandBlock.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "core/save/DataTranslateTool.h"
#include "core/save/LoadEach.h"
#include "core/time/G_Time.h"
#include "engine/assets/Templates.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "farm/CropItem.h"
#include "farm/TreeItem.h"
#include "farm/WildKinds.h"
#include "farm/WildLandItems.h"
#include "farm/animals/AnimalPawn.h"
#include "player/tools/HandTools.h"
#include "tasks/quests/DivingTasks.h"
#include "world/GroundActiveSpace.h"
#include "world/sky/WeatherManager.h"

#include <algorithm>
#include <numeric>

namespace seaside {

namespace {

REGISTER_COMPONENT(FarmLandBlock);
REGISTER_COMPONENT(WindingFarmLandBlock);

// The length of the ground divided by this gives the number of cells: 10.1 units make 50 cells,
// and the rest is dropped.
constexpr float kCellWidth = 0.2f;
constexpr int kTreeRoom = 7;  // cells on each side of a tree
// Plowed ground is gone for certain after this many hour updates, and usually some time before.
constexpr float kPlowedHours = 168;

// Too many neighbours slow a plant down to a fifth. For a tree, another tree counts as 21 plants.
constexpr int kTreeAmongTrees = 21, kCrowdOfTree = 24, kCrowdOfPlant = 10;
constexpr float kCrowdedGrowth = 0.2f;

// For each cell, how many there can be of a kind that the diving club wants.
constexpr float kWantedForEachCell = 0.1f;

// One wanted kind in the table is enough. The hour update then tries to add an animal without
// leaving it to chance.
bool HasWanted(const std::vector<FarmLandBlock::NatureGenObjInfo>& table) {
  return std::ranges::any_of(table, [](const auto& row) { return DivingTask::Demand(row._obj_id) > 1; });
}

// Varies which one of two neighbours is drawn in front.
void ShiftOrder(const Object& item, int shift) {
  // The group and the parts below it move by the same amount, so the parts keep their order among
  // themselves.
  if (const Ref<SortingGroup> group = item.Get<SortingGroup>())
    group->SetSortingOrder(group->SortingOrder() + shift);
  for (const Ref<Drawable>& part : item.AllBelow<Drawable>())
    part->SetSortingOrder(part->SortingOrder() + shift);
}

}  // namespace

void FarmLandBlock::NatureGenObjInfo::Describe(Fields& fields) { FIELDS(_obj_id, _ratio, _needGapCellCount); }

void FarmLandBlock::Init() {
  // The container doubles as the mark that Init has run. A second run would register the same
  // items and the hour handler again.
  if (_container_landitem) return;
  ReInitCells();
  const std::vector<Ref<LandItem>> laidOut = Host().AllBelow<LandItem>();
  _container_texture = World::instance().Create("container_texture", Host());
  _container_landitem = World::instance().Create("container_landItem", Host());
  _container_animal = World::instance().Create("container_animal", Host());
  for (const Ref<LandItem>& item : laidOut) {
    // A block can stand inside another one, such as a pot on a field. Items whose nearest block is
    // a different one are left to that block.
    if (!_registerInitialLandItems || item->Host().GetAbove<FarmLandBlock>().Get() != this) continue;
    item->Host().SetParent(_container_landitem);
    item->Init();
    _allLandItemList.push_back(item);
    // Items must be counted after ReInitCells, since Count writes into the cell array.
    Count(*item, 1);
  }
  Clock().hourUpdate.Add(this, [this] { onHourUpdate(); });
  // A filled block gets plants and animals up to its limits. If a save is loaded later,
  // ArchiveLoad clears all this and decides anew whether to fill.
  if (_fillInitialPopulation)
    FillInitialPopulation(-1);
  else
    AddAnimals(std::min(_initialAnimalCount, Cap(_animalRatio)));
}

// Cells

void FarmLandBlock::ReInitCells() {
  _groundActiveSpace = Host().Get<GroundActiveSpace>();
  if (_groundActiveSpace)
    _groundActiveSpace->Init();
  else
    Log::Warning("groundActiveSpace is error : " + Host().Name());
  // Never changes their number: after a move, rounding could make the length a little different.
  if (!_cells.empty()) return;
  // There is at least one cell, even without a ground space or on ground shorter than one cell, so
  // clamping to the last index works.
  const int count = _groundActiveSpace ? Truncate(_groundActiveSpace->TotalEdgeLength() / kCellWidth) : 1;
  _cells.resize(static_cast<size_t>(std::max(count, 1)));
}

// Cell i stands at the ratio i / CellCount(). With 50 cells, a ratio of 0.5 gives cell 25, while a
// ratio of 1 gives 50 and is clamped to 49. Positions beyond an end thus belong to the end cell.
int FarmLandBlock::getMinDistCellIdx(Vec2 pos) const {
  if (!_groundActiveSpace) return 0;
  return std::clamp(RoundHalfEven(_groundActiveSpace->GetRatioByPos(pos) * static_cast<float>(CellCount())),
                    0, CellCount() - 1);
}

// The distance shows whether a position really lies at the cell, because getMinDistCellIdx clamps
// and also returns an end cell for something far away.
int FarmLandBlock::GetMinDistDellIdxAndDist(Vec2 pos, float& dist) const {
  const int cell = getMinDistCellIdx(pos);
  dist = Length(pos - Vec2(GetCellPos(cell)));
  return cell;
}

Vec3 FarmLandBlock::GetCellPos(int cellIndex, float randRange) const {
  if (!_groundActiveSpace) return Host().Position();
  // With 50 cells, cell 25 and a range of 0.5, the ratio falls between 0.49 and 0.51, which is
  // half a cell to each side.
  const float cell =
      static_cast<float>(cellIndex) + (randRange > 0 ? Random::Real(-randRange, randRange) : 0);
  return Vec3(_groundActiveSpace->GetPosByRatio(cell / static_cast<float>(CellCount())));
}

int FarmLandBlock::RandomCell() const { return Random::Int(0, CellCount()); }
Vec3 FarmLandBlock::GetRandomCellPos() const { return GetCellPos(RandomCell()); }

float FarmLandBlock::GetCellRotation(int cellIndex) const {
  return _groundActiveSpace ? _groundActiveSpace->GetRatioRotation(static_cast<float>(cellIndex) /
                                                                   static_cast<float>(CellCount()))
                            : 0;
}

int FarmLandBlock::GetCellPlantNumber(int cell_idx) const {
  // Counting the outside as planted makes the ends of the block look a little crowded to
  // SpreadPlants.
  return IsCell(cell_idx) ? CellAt(cell_idx).plantNumber : 1;
}

void FarmLandBlock::OnTriggerEnter(Collider&, Collider& other) {
  // The hoe remembers the block it touched last.
  if (const Ref<HI_Chutou> hoe = other.Host().Get<HI_Chutou>()) hoe->_ground = this;
}

void FarmLandBlock::OnResponse(Ref<Object> enterObj, Vec3) {
  const Ref<HI_Tool> hoe = enterObj->Get<HI_Chutou>();
  if (!hoe || _cells.empty()) return;
  // The cell is found from the detector of the hoe, not from the collision point, which goes
  // unused.
  Cell& cell = _cells[static_cast<size_t>(getMinDistCellIdx(hoe->DectorObj()->Position()))];
  hoe->OnHitItem();
  cell.isPlowed = true;
  // The hours also run on for unplowed cells, so without this reset a newly plowed cell could fade
  // at the next hour. Plowing a cell again renews it as well.
  cell.beenPlowedHour = 0;
  updatePlowObj();
}

// Brings the pictures in line with the isPlowed flags. Code that changes a flag calls this
// afterwards; cells that already match are left alone.
void FarmLandBlock::updatePlowObj() {
  for (int i = 0; i < CellCount(); ++i) {
    Cell& cell = _cells[static_cast<size_t>(i)];
    if (cell.isPlowed && !cell.plowObj) {
      cell.plowObj =
          Templates::instance().Create("plow_" + std::to_string(Random::Int(0, 3)), _container_texture);
      cell.plowObj->SetPosition(GetCellPos(i));
      cell.plowObj->SetRotation(GetCellRotation(i));
      if (!_plowed_sprite.empty()) cell.plowObj->Get<SpriteRenderer>()->SetSprite(_plowed_sprite);
    } else if (!cell.isPlowed && cell.plowObj) {
      // The reference is emptied before the picture is destroyed, so that the cell can get a new
      // one when it is plowed again.
      std::exchange(cell.plowObj, nullptr)->Destroy();
    }
  }
}

// What stands on it

bool FarmLandBlock::CanPlaceSeed(int cellIndex, int max_enable_count, bool is_tree) const {
  // With a limit of 1, only an empty cell will do.
  if (!IsCell(cellIndex) || CellAt(cellIndex).plantNumber >= max_enable_count) return false;
  // A tree needs all 15 cells from 7 before to 7 after it to exist, and none may hold 2 or more. A
  // small plant nearby counts 1 and is allowed, another tree counts 2 and isn't. In a block of 50
  // cells, trees therefore fit only in cells 7 to 42.
  for (int i = cellIndex - kTreeRoom; is_tree && i <= cellIndex + kTreeRoom; ++i)
    if (!IsCell(i) || CellAt(i).plantNumber >= 2) return false;
  return true;
}

int FarmLandBlock::GetMinDistCellIdxThatCanPlaceSeed(bool is_tree, float x, float y, bool is_left,
                                                     int max_idx_offset) const {
  const int nearest = getMinDistCellIdx({x, y});
  if (CanPlaceSeed(nearest, 1, is_tree)) return nearest;
  // Starts two cells behind and moves in the given direction, taking the first cell that fits. For
  // cell 20, is_left and a max_idx_offset of 5, it tries 22, 21, 20, 19, 18, 17 and 16.
  for (int offset = -2; offset < max_idx_offset; ++offset)
    if (const int cell = nearest + (is_left ? -offset : offset); CanPlaceSeed(cell, 1, is_tree)) return cell;
  return -1;
}

// Adds or takes away the weight of an item, 2 for a tree and 1 for others. The cell is looked up
// from the present position, so the item must stand in its final place before it is added, and in
// the same cell when it is removed.
void FarmLandBlock::Count(const LandItem& item, int sign) {
  _cells[static_cast<size_t>(getMinDistCellIdx(item.Host().Position()))].plantNumber +=
      sign * GetLandItemSetArrCount(item.ResId());
}

// Takes over an item that already stands in its place. The position has to be settled before Count
// runs, which is why the snapping comes before the registration.
bool FarmLandBlock::OnNewLandItemPlacedFinished(Ref<LandItem> item, bool needModifyPos,
                                                bool need_random_scale, bool) {
  Object& thing = item->Host();
  thing.SetParent(_container_landitem);
  ShiftOrder(thing, Random::Int(-4, 4));
  if (needModifyPos) {
    const int cell = getMinDistCellIdx(thing.Position());
    // Only the height is taken from the cell; x stays where the item was put.
    thing.SetPosition(Vec2{thing.Position().x, GetCellPos(cell).y});
    thing.SetRotation(GetCellRotation(cell));
  }
  if (need_random_scale) {
    // Half of the items are mirrored, and the size varies by up to a tenth in both directions.
    const float side = Random::Real() > 0.5f ? 1.f : -1.f;
    thing.SetLocalScale(thing.LocalScale() * Vec2{side, 1} * Random::Real(0.9f, 1.1f));
  }
  // An item that is handed over twice is not counted twice, though the message below is sent
  // again.
  if (Contains(_allLandItemList, item)) {
    Log::Warning("already has item " + thing.Name());
  } else {
    _allLandItemList.push_back(item);
    Count(*item, 1);
  }
  if (const Ref<PlantItem> plant = thing.Get<PlantItem>(); plant && _isMoistDirt) plant->SetMoistVal(1);
  Send(MESSAGE_TYPE::ON_CREATE_LANDITEM, {Ref<Object>(thing)});
  return true;
}

void FarmLandBlock::OnLandItemDead(Ref<LandItem> landitem) {
  // The number is lowered only if the item was in the list, so an unregistered or repeated death
  // can't make a cell negative.
  if (std::erase(_allLandItemList, landitem) > 0) Count(*landitem, -1);
}

// An hour

void FarmLandBlock::onHourUpdate() {
  // Must come first, because the steps below use the items in the list without checking for null.
  std::erase(_allLandItemList, nullptr);
  DryPlants();
  LetPlowingFade();
  // Growing uses the moisture that DryPlants has just set. Plants that SpreadPlants adds begin to
  // grow in the next hour.
  GrowPlants();
  SpreadPlants();
  // With a _naturePowerRatio of 0.1, an animal is tried in about one hour out of ten. The attempt
  // can still bring nothing if there is no room left.
  if (HasWanted(_allNatureGenAnimalInfoList) || Random::Real() < _naturePowerRatio) AddAnimals(1);
}

// A plant that was watered fully loses 1/24 each hour and is dry after about a day. Rain and moist
// dirt set it back to 1. Trees are left out.
void FarmLandBlock::DryPlants() {
  const bool isWet = _isMoistDirt || InGameManager::instance->WeatherMgr().TWeather() == WeatherType::RAIN_;
  for (const Ref<LandItem>& item : _allLandItemList)
    if (const Ref<PlantItem> plant = item->Host().Get<PlantItem>(); plant && !item->Host().Get<TreeItem>())
      plant->SetMoistVal(isWet ? 1 : plant->MoistVal() - 1.f / 24);
}

void FarmLandBlock::LetPlowingFade() {
  for (Cell& cell : _cells) {
    cell.beenPlowedHour += 1;
    // The chance rises with age: at 84 hours it is 0.5 / 60, or about 0.8% for that hour. At 168
    // hours the second condition ends it for certain.
    if (cell.isPlowed &&
        (Random::Real() * 60 < cell.beenPlowedHour / kPlowedHours || cell.beenPlowedHour >= kPlowedHours))
      cell.isPlowed = false;
  }
  updatePlowObj();
}

void FarmLandBlock::GrowPlants() {
  struct Grower {
    Ref<PlantItem> plant;
    float x;
    bool isTree;
  };
  // The loops below run on this separate list, so changes to _allLandItemList while plants grow
  // don't disturb them.
  std::vector<Grower> growers;
  for (const Ref<LandItem>& item : _allLandItemList)
    if (const Ref<PlantItem> plant = item->Host().Get<PlantItem>())
      growers.push_back({plant, item->Host().Position().x, static_cast<bool>(item->Host().Get<TreeItem>())});
  for (const Grower& one : growers) {
    // A plant can be gone or dead by the time its turn comes.
    if (!one.plant || one.plant->IsDead()) continue;
    int crowd = 0;
    // Only the distance along x counts, measured against the space that this plant needs, so
    // crowding needn't be mutual.
    for (const Grower& other : growers)
      if (&other != &one && std::abs(other.x - one.x) < one.plant->NeedSpaceRadius())
        crowd += one.isTree && other.isTree ? kTreeAmongTrees : 1;
    // A tree with one other tree nearby has a crowd of 21 and grows fully; three small plants more
    // make 24 and slow it down. A small plant bears 9 neighbours, but not 10. For it, a tree
    // counts as 1.
    const float room = crowd < (one.isTree ? kCrowdOfTree : kCrowdOfPlant) ? 1 : kCrowdedGrowth;
    // Dryness and crowding multiply, so a dry plant in a crowd is slowed by both.
    one.plant->AddRipe(one.plant->MoistVal() > 0 ? room : room * one.plant->NotMoistRatio());
  }
}

void FarmLandBlock::SpreadPlants() {
  // If the draw has nothing to offer, the block is full and the walk over the cells can be
  // skipped.
  if (!DrawPlant()) return;
  for (int cell = 0; cell < CellCount(); ++cell) {
    const auto beside = [&](int away) {
      return static_cast<float>(GetCellPlantNumber(cell - away) + GetCellPlantNumber(cell + away));
    };
    // Neighbours weigh less the farther away they are. In empty surroundings the sum is 1, so a
    // _naturePowerRatio of 0.1 gives a chance of 10%. One plant in the cell and in each direct
    // neighbour make 3.6, or about 2.8%. An empty cell 0 has 2.8, since the three cells outside
    // count as planted.
    const float crowd = static_cast<float>(GetCellPlantNumber(cell)) + 1 + 0.8f * beside(1) +
                        0.6f * beside(2) + 0.4f * beside(3);
    // Each success draws a kind again, so the limits also hold for plants added earlier in this
    // loop.
    if (Random::Real() < _naturePowerRatio / crowd)
      NatureGenerateOneLandItem(cell, /*initiallyMature=*/false);
  }
}

// What comes by itself

int FarmLandBlock::Cap(float ratio) const { return Truncate(ratio * static_cast<float>(CellCount())); }
// Counts the children of the container, so there is no separate number to keep up to date.
int FarmLandBlock::AnimalCount() const { return static_cast<int>(_container_animal->Children().size()); }

// The room grows with the length of the block: 50 cells and a _natureRatio of 0.2 leave room for
// 10 things.
const FarmLandBlock::NatureGenObjInfo* FarmLandBlock::DrawPlant() const {
  return DrawKind(_allNatureGenPlantInfoList, &NatureGenObjInfo::_obj_id, *_container_landitem,
                  _natureRatio * static_cast<float>(CellCount()), Cap(kWantedForEachCell));
}

// Of two things, the one that needs less room decides how near they stand. Else no tree would come to a
// meadow.
bool FarmLandBlock::CheckNearbyCellIsEmpty(int cellIndex, const NatureGenObjInfo& newcomer) const {
  return std::ranges::none_of(_allLandItemList, [&](const Ref<LandItem>& item) {
    // Items destroyed since the last hour update can still be in the list as null.
    if (!item) return false;
    const auto row = std::ranges::find(_allNatureGenPlantInfoList, item->ResId(), &NatureGenObjInfo::_obj_id);
    // A tree with a gap of 20 may come as near to grass with a gap of 2 as two cells. Items that
    // aren't in the table, such as planted crops, keep the whole gap of the newcomer.
    const int gap = row == _allNatureGenPlantInfoList.end()
                        ? newcomer._needGapCellCount
                        : std::min(newcomer._needGapCellCount, row->_needGapCellCount);
    // A gap of 1 blocks only the same cell, and a gap of 0 blocks nothing.
    return std::abs(getMinDistCellIdx(item->Host().Position()) - cellIndex) < gap;
  });
}

// Returns false and leaves the block unchanged if no kind has room, something stands too near or
// the object can't be made.
bool FarmLandBlock::NatureGenerateOneLandItem(int cell_idx, bool initiallyMature) {
  const NatureGenObjInfo* row = DrawPlant();
  if (!row || !CheckNearbyCellIsEmpty(cell_idx, *row)) return false;
  const Ref<Object> thing = Resources().InstanceObj(row->_obj_id, _container_landitem);
  if (!thing) return false;
  if (Random::Real() > 0.5f) thing->SetLocalScale(thing->LocalScale() * Vec2{-1, 1});
  // Has to come before the registration, which counts the item in the cell of its position.
  thing->SetPosition(GetCellPos(cell_idx, 0.5f));
  const Ref<LandItem> item = thing->Get<LandItem>();
  if (item && item->PlaceNeedRotation()) thing->SetRotation(GetCellRotation(cell_idx));
  if (const Ref<SceneItem> any = thing->Get<SceneItem>()) any->Init();
  // Objects without a LandItem stay in the container unregistered. They take up room there, but no
  // cell counts them.
  if (item)
    OnNewLandItemPlacedFinished(item, /*needModifyPos=*/false, /*need_random_scale=*/true,
                                /*fromPlayerPlace=*/false);
  if (const Ref<PlantItem> plant = thing->Get<PlantItem>(); plant && initiallyMature) plant->SetRipe(1);
  return true;
}

void FarmLandBlock::NatureGenAnimal(int cell_idx) {
  if (const NatureGenObjInfo* row =
          DrawKind(_allNatureGenAnimalInfoList, &NatureGenObjInfo::_obj_id, *_container_animal,
                   _animalRatio * static_cast<float>(CellCount()), Cap(kWantedForEachCell)))
    AddAnimal(row->_obj_id, cell_idx);
}

// Checks no limit itself; the callers do so before they choose an id.
void FarmLandBlock::AddAnimal(const std::string& id, int cell) {
  const Ref<AnimalPawn> animal = AnimalPawn::Create(id, _container_animal, GetCellPos(cell, 0.5f));
  if (!animal) return Log::Warning("GG NatureGenAnimal null : " + id);
  animal->SetTActiveSpace(_groundActiveSpace);
}

// A number of 0 or less adds nothing. Each attempt draws a kind anew, so fewer animals than asked
// for may come.
void FarmLandBlock::AddAnimals(int number) {
  for (int i = 0; i < number; ++i) NatureGenAnimal(RandomCell());
}

void FarmLandBlock::FillInitialPopulation(int restoredAnimalCount) {
  // Leaves out the first and the last cell: 50 cells give the indices 1 to 48, and a block of up
  // to two cells gets no plants.
  std::vector<int> cells(static_cast<size_t>(std::max(CellCount() - 2, 0)));
  std::iota(cells.begin(), cells.end(), 1);
  // The loop stops when the room is used up. Without shuffling, the plants would crowd at the
  // start of the block.
  Random::Shuffle(cells);
  for (const int cell : cells) {
    if (std::ssize(_container_landitem->Children()) >= Cap(_natureRatio)) break;
    if (CellAt(cell).plantNumber == 0) NatureGenerateOneLandItem(cell, /*initiallyMature=*/true);
  }
  // Adds only what is lacking: with room for 5 animals and 3 restored ones, it tries 2 more.
  AddAnimals(Cap(_animalRatio) - (restoredAnimalCount < 0 ? AnimalCount() : restoredAnimalCount));
  // Saved with the block, so that a later load doesn't fill up again what the player has cleared.
  _initialPopulationApplied = true;
}

std::vector<std::string> FarmLandBlock::NatureIds() const {
  std::vector<std::string> ids;
  for (const auto* table : {&_allNatureGenPlantInfoList, &_allNatureGenAnimalInfoList})
    for (const NatureGenObjInfo& row : *table) ids.push_back(row._obj_id);
  return ids;
}

// Saving. Of its animals it knows only the kinds.

Json FarmLandBlock::ArchiveSave() {
  Json record = Json::MakeObject();
  if (!OfflineUUID().empty()) record["offline_uuid"] = OfflineUUID();
  if (_isPlayerFarmblock) {
    record["moist_val_arr"] = Json::MakeArray();
    for (const Cell& cell : _cells) {
      // Both arrays are in cell order, and ArchiveLoad matches them by index.
      record["plow_val_arr"].Push(cell.isPlowed);
      record["been_plow_hour_arr"].Push(cell.beenPlowedHour);
    }
  }
  record["all_land_items"] = Json::MakeArray();
  for (const Ref<LandItem>& item : _allLandItemList) {
    if (!item || item->IsDead()) continue;
    const Object& thing = item->Host();
    // Crops and trees save their full state. For the rest, a short entry marked is_simple is
    // enough, to which place, size and ripeness are added below.
    Json entry =
        thing.Get<CropItem>() || thing.Get<TreeItem>()
            ? item->ArchiveSave()
            : Json::MakeObject({{"item_id", item->_OwnBegItemId}, {"res_id", ""}, {"is_simple", true}});
    if (const Ref<PlantItem> plant = thing.Get<PlantItem>()) entry["ripe"] = plant->Ripe();
    entry["res_id"] = item->ResId();
    entry["local_pos"] = DataTranslateTool::VecToJson(thing.LocalPosition());
    entry["local_scale"] = DataTranslateTool::VecToJson(Vec3(thing.LocalScale(), 1));
    // Brings the angle into the range from 0 to 360, so -10 is saved as 350.
    entry["local_rot"] = DataTranslateTool::VecToJson({0, 0, std::fmod(thing.LocalRotation() + 360, 360.f)});
    record["all_land_items"].Push(std::move(entry));
  }
  // Written even when empty, because ArchiveLoad takes a missing list to mean that the litter
  // should stay as it is.
  record["litter"] = Json::MakeArray();
  for (const Ref<TrashItem>& piece : _container_landitem->AllBelow<TrashItem>())
    record["litter"].Push(
        Json::MakeObject({{"res_id", piece->Host().Get<ResourceTag>()->RES_ID},
                          {"local_pos", DataTranslateTool::VecToJson(piece->Host().LocalPosition())},
                          {"is_mirrored", piece->Host().LocalScale().x < 0}}));
  // Without animals the list below isn't created, and loading then relies on this number.
  record["animal_count"] = AnimalCount();
  for (const Object* animal : _container_animal->Children())
    record["animals"].Push(animal->Get<ResourceTag>()->RES_ID);
  if (_fillInitialPopulation) record["initial_population_applied"] = _initialPopulationApplied;
  if (_placeSceneItem) record["place_sceneitem"] = _placeSceneItem->ArchiveSave();
  return record;
}

// Keeps litter, which older saves lack.
void FarmLandBlock::Clear() {
  // The list is emptied first, so an item that reports its death while being destroyed is no
  // longer found and can't lower the numbers.
  _allLandItemList.clear();
  for (Cell& cell : _cells) cell.plantNumber = 0;
  for (const Ref<LandItem>& item : _container_landitem->AllBelow<LandItem>(Inactive::Include))
    item->Host().DestroyNow();
  while (!_container_animal->Children().empty()) _container_animal->Children().back()->DestroyNow();
}

void FarmLandBlock::ArchiveLoad(const Json& json) {
  // The order matters: plants, animals and litter are restored before FillInitialPopulation, which
  // looks at what is already there and adds only to that.
  Clear();
  LoadEach(json["all_land_items"].Items(), "a saved plant or rock can't be read",
           [this](const Json& entry) { LoadLandItem(entry); });
  const int oldCount = json.Get("other_obj_num", json.Get("animal_count", 0));  // sic
  // Limits a number from a damaged or older save to the room there is now.
  int animals = std::clamp(oldCount, 0, Cap(_animalRatio));
  if (json.Has("animals")) {
    // Kinds that are no longer in the tables are dropped, and so are animals beyond the limit for
    // their kind. The places weren't saved, so each one gets a random cell.
    const std::vector<std::string> known = NatureIds();
    for (const Json& id : json["animals"].Items())
      if (CountKind(*_container_animal, id.AsText()) < Cap(_animalRatio + kWantedForEachCell) &&
          Contains(known, id.AsText()))
        AddAnimal(id.AsText(), RandomCell());
    // Counted again, since some entries may have been skipped.
    animals = AnimalCount();
  } else {
    AddAnimals(animals);
  }

  const Json &plowed = json["plow_val_arr"], &hours = json["been_plow_hour_arr"];
  for (size_t i = 0; i < _cells.size(); ++i) {
    // The arrays may be missing or shorter than the block. Cells beyond their end keep their
    // present state.
    if (i < plowed.Size()) _cells[i].isPlowed = plowed[i].AsBool();
    if (i < hours.Size()) _cells[i].beenPlowedHour = hours[i].AsFloat();
  }
  updatePlowObj();
  if (json.Has("litter")) LoadLitter(json["litter"]);
  if (_placeSceneItem && json.Has("place_sceneitem")) _placeSceneItem->ArchiveLoad(json["place_sceneitem"]);
  _initialPopulationApplied = json.Get("initial_population_applied", false);
  // A save without the mark counts as not yet filled, so the block is filled once on top of what
  // was loaded.
  if (_fillInitialPopulation && !_initialPopulationApplied) FillInitialPopulation(animals);
}

void FarmLandBlock::LoadLandItem(const Json& entry) {
  const std::string id = entry.At("res_id").AsText();
  const Vec3 pos = DataTranslateTool::JsonToVec(entry.At("local_pos"));
  const float degrees = DataTranslateTool::JsonToVec(entry.At("local_rot")).z;
  const Vec3 scale =
      entry.Has("local_scale") ? DataTranslateTool::JsonToVec(entry["local_scale"]) : Vec3(1, 1);
  // All needed values are read before the object is created, so a bad entry throws without leaving
  // a half-made plant behind.
  if (!Templates::instance().Has(id)) throw std::runtime_error("there is no " + id);
  const Ref<Object> thing = Resources().InstanceObj(id, _container_landitem);
  const Ref<LandItem> item = thing->Get<LandItem>();
  // Init comes before the saved state, so that LoadGuarded overwrites the starting values and not
  // the other way round.
  if (item) item->Init();
  const bool isSimple = entry.Has("is_simple");
  const Ref<SortingGroup> group = thing->Get<SortingGroup>();
  const int order = group ? group->SortingOrder() : 0;
  if (!item || (!isSimple && !SceneItem::LoadGuarded(*item, entry))) return thing->DestroyNow();
  if (const Ref<PlantItem> plant = thing->Get<PlantItem>(); plant && isSimple)
    plant->SetRipe(entry.Get("ripe", 0.f));
  // Undoes the shift that was saved, because OnNewLandItemPlacedFinished adds another one.
  if (group) group->SetSortingOrder(order);

  thing->SetLocalPosition(pos);
  thing->SetLocalRotation(degrees);
  float distance = 0;
  const int cell = GetMinDistDellIdxAndDist(thing->Position(), distance);
  // Something saved more than 1 unit beyond either end, for instance because the ground is now
  // shorter, is brought back to the end cell.
  if ((cell == 0 || cell == CellCount() - 1) && distance > 1) thing->SetPosition(GetCellPos(cell));
  // Keeps the size between 0.5 and 2 and the sign of x, which means mirrored: an x of -3 becomes
  // -2.
  thing->SetLocalScale(
      {std::copysign(std::clamp(std::abs(scale.x), 0.5f, 2.f), scale.x), std::clamp(scale.y, 0.5f, 2.f)});
  // Place, angle and size come from the save, so nothing is snapped or varied again.
  OnNewLandItemPlacedFinished(item, /*needModifyPos=*/false, /*need_random_scale=*/false,
                              /*fromPlayerPlace=*/false);
}

void FarmLandBlock::LoadLitter(const Json& litter) {
  // The saved list replaces all litter, including pieces that were laid out with the block.
  for (const Ref<TrashItem>& piece : _container_landitem->AllBelow<TrashItem>(Inactive::Include))
    piece->Host().DestroyNow();
  LoadEach(litter, "saved litter can't be read", [this](const Json& entry) {
    const std::string id = entry.At("res_id").AsText();
    const Vec3 pos = DataTranslateTool::JsonToVec(entry.At("local_pos"));
    if (!Templates::instance().Has(id)) throw std::runtime_error("there is no " + id);
    if (CountKind(*_container_landitem, id) >= CellCount()) return;  // the save is damaged
    const Ref<Object> piece = Resources().InstanceObj(id, _container_landitem);
    // An id can name an existing template that isn't litter; such an object is removed again.
    if (!piece->Get<TrashItem>()) return piece->DestroyNow();
    piece->SetLocalPosition(pos);
    if (entry.Get("is_mirrored", false)) piece->SetLocalScale(piece->LocalScale() * Vec2{-1, 1});
  });
}

void FarmLandBlock::Describe(Fields& fields) {
  FIELDS(_isPlayerFarmblock, _isMoistDirt, _registerInitialLandItems, _fillInitialPopulation,
         _initialAnimalCount, _naturePowerRatio, _natureRatio, _animalRatio, _allNatureGenPlantInfoList,
         _allNatureGenAnimalInfoList, _placeSceneItem, _plowed_sprite);
  fields.Read("land_item_count", [this] { return _allLandItemList.size(); });
  fields.Call("Clear", [this] { Clear(); });
  // Counted from the cells whenever it is read.
  fields.Read("plowed", [this] {
    return std::count_if(_cells.begin(), _cells.end(), [](const Cell& cell) { return cell.isPlowed; });
  });
}

}  // namespace seaside
