/*
 * Keeps fish and decorations in a tank: it gives them bodies in the scene, places them and saves
 * them. Fish are held in two parallel lists, items and swimming objects, where the same index
 * means the same fish. Ornaments and layers of stones are records that tie one bag item to the
 * objects made from it, placed by distance along the line of the tank's bottom. Loading empties
 * the tank first and then builds the objects again from the saved items.
 */
#include "homes/furniture/SII_FishTank.h"

#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/DataTranslateTool.h"
#include "core/save/LoadEach.h"
#include "engine/assets/Templates.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "farm/animals/WildAnimalPawn.h"
#include "homes/Uses.h"
#include "items/bags/BegItem.h"
#include "tables/FishConfigManager.h"
#include "ui/CommonUIUtils.h"
#include "world/AnimalActiveSpace.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_FishTank);
REGISTER_COMPONENT(FishTankPlaceableItem);

// The room taken by a fish that the size table doesn't list, so that it still uses up capacity.
constexpr int kRoomOfUnknownFish = 3;
constexpr const char* kLeftOut = "something in a saved fish tank is left out";

const FishConfigManager& Sizes() { return TotalGameManager::instance->GameDataMgr().FishConfigMgr(); }

}  // namespace

std::vector<const char*> NamesOf(PlaceType) { return {"LayerFillType", "FreePlaceType"}; }

Vec2 FishTankPlaceableItem::GetPlacementCenter() const { return circleCollider->Host().Position(); }
// The absolute value keeps the radius positive for a mirrored item: a radius of 0.5 at a scale of
// -2 gives 1.
float FishTankPlaceableItem::GetScaledRadius() const {
  return circleCollider->Radius() * std::abs(Host().Scale().x);
}
// Turns the collider's offset into world space as a direction, so the item's rotation and scale
// count but its position doesn't.
Vec2 FishTankPlaceableItem::FootOffset() const {
  return Host().ToWorld().ApplyDirection(circleCollider->Offset());
}

// Picks one of the bodies at random and hides the others. This happens at each enabling, so the
// look may change then. Without a list the item stays as it is.
void FishTankPlaceableItem::OnEnable() {
  if (_body_list.empty()) return;
  const Ref<Object> shown = Random::OneOf(_body_list);
  for (const Ref<Object>& body : _body_list) body->SetActive(body == shown);
}

void FishTankPlaceableItem::Describe(Fields& fields) { FIELDS(Type, circleCollider, _body_list); }

void SII_FishTank::InitFunc() {
  SceneInteractItem::InitFunc();
  // A tank whose template isn't in the table keeps the capacity from its own fields.
  if (const FishTankEntry* entry = Sizes().GetFishTankEntry(Host().TemplateId())) _capacity = entry->capacity;
  _sceneInteractOptionList = {
      CommonOption("放置鱼类", While(this, [this] { CommonUIUtils::ShowFishTankPanel(this); })),
      CommonOption("放置摆放物", While(this, [this] { CommonUIUtils::ShowFishTankPlacePanel(this); })),
      uses::Back()};
}

bool SII_FishTank::IsEmpty() const {
  return SceneInteractItem::IsEmpty() && _fishItemList.empty() && _allPlaceRecordList.empty();
}

// Fish

int SII_FishTank::RoomFor(const BegItem& fish) {
  const FishEntry* entry = Sizes().GetFishConfig(fish.itemId);
  return entry ? entry->capacity : kRoomOfUnknownFish;
}

// Summed anew at each call, so there is no counter to keep in step with the list. Two fish missing
// from the size table take 2 × 3 = 6.
int SII_FishTank::UseCapacity() const {
  int used = 0;
  for (const Item& fish : _fishItemList) used += RoomFor(*fish);
  return used;
}

void SII_FishTank::AddNewFish(const Item& fish) {
  if (!CanAddFish(fish)) return;
  // The tank keeps a copy. To remove the fish later, pass the item from the tank's own list, as
  // the one given here won't be found there.
  _fishItemList.push_back(fish->CreateOneCopy());
  _thisFishPawnList.push_back(GenerateOneFish(*fish));
}

void SII_FishTank::RemoveFish(const Item& fish) {
  // For an item that isn't in the list, the index equals the size of the list, which the other
  // overload rejects.
  RemoveFish(static_cast<int>(std::ranges::find(_fishItemList, fish) - _fishItemList.begin()));
}

void SII_FishTank::RemoveFish(int index) {
  if (index < 0 || index >= std::ssize(_fishItemList)) return;
  // The object is null for a fish without a template, but its place in the list still exists. Both
  // lists must therefore lose the same index.
  if (const Ref<Object> swimmer = _thisFishPawnList[static_cast<size_t>(index)])
    Resources().DestoryInstanceObj(swimmer, /*canPool=*/false);
  _fishItemList.erase(_fishItemList.begin() + index);
  _thisFishPawnList.erase(_thisFishPawnList.begin() + index);
}

// Returns null if there is no template for the fish, and an object without WildAnimalPawn just as
// it was made. Only real swimmers get a place, size, colour and speed.
Ref<Object> SII_FishTank::GenerateOneFish(const BegItem& fish) {
  const Ref<Object> object = Templates::instance().Has(fish.itemId)
                                 ? Resources().InstanceObj(fish.itemId, Host(), /*canUsePool=*/false)
                                 : nullptr;
  const Ref<WildAnimalPawn> animal = object ? object->Get<WildAnimalPawn>() : nullptr;
  if (!animal) return object;
  const Ref<AnimalActiveSpace> water = Host().Get<AnimalActiveSpace>();
  // The tank itself must carry an AnimalActiveSpace, as the fish gets its starting point and its
  // limits from it.
  object->SetPosition(Vec3(water->GetRandomPosInSpace()));
  animal->Init();
  animal->SetTActiveSpace(water);
  const float size = Lerp(fish_size_range.x, fish_size_range.y, Random::Real());
  animal->SetColor(fish_color_gradient.At(Random::Real()));
  object->SetLocalScale({size, size});
  // The random number is a factor on the animal's own speed, so fast kinds stay faster on average
  // than slow ones.
  animal->SetSpeed(Random::Real(_speed_range.x, _speed_range.y) * animal->Speed());
  animal->stopMovement();
  animal->SetOwningSceneIsShow(true);
  animal->SetIsInTank(true);
  return object;
}

// The bottom

float SII_FishTank::BottomLength() const {
  // Measured between world points, so the tank's scale is included. A single point gives 0.
  const std::vector<Vec2> points = edgeCollider->WorldPoints();
  float length = 0;
  for (size_t i = 1; i < points.size(); ++i) length += Length(points[i] - points[i - 1]);
  return length;
}

// Walks along the segments and uses up the distance on the way. With segments of 3 and 4, a
// distance of 5 leaves 2 after the first, which is the middle of the second.
Vec2 SII_FishTank::PointAlongBottom(float distance) const {
  const std::vector<Vec2> points = edgeCollider->WorldPoints();
  for (size_t i = 1; i < points.size(); ++i) {
    const float length = Length(points[i] - points[i - 1]);
    // Two points that coincide would mean a division by zero, so their first point is taken.
    if (distance <= length) return Lerp(points[i - 1], points[i], length < 1e-5f ? 0 : distance / length);
    distance -= length;
  }
  // Reached when the distance exceeds the whole length, be it only by rounding.
  return points.back();
}

// Divides the bottom into count parts, and both ends are valid, so there are count + 1 points. On
// a bottom 8 long with a count of 4, index 0 lies at 0, index 1 at 2 and index 4 at 8.
Vec2 SII_FishTank::GetEvenlyDividedPoint(int count, int index) const {
  if (count < 1) throw std::invalid_argument("count 必须大于 0");
  if (index < 0 || index > count) throw std::out_of_range("index 越界");
  return PointAlongBottom(static_cast<float>(index) / static_cast<float>(count) * BottomLength());
}

Vec2 SII_FishTank::NearestBottomPoint(Vec2 point) const {
  const std::vector<Vec2> points = edgeCollider->WorldPoints();
  Vec2 nearest = points.front();
  for (size_t i = 1; i < points.size(); ++i) {
    const Vec2 along = points[i] - points[i - 1], from = point - points[i - 1];
    // The share of the segment at which the perpendicular from the point meets it. For a segment
    // from (0,0) to (4,0) and the point (6,3) it is 24 / 16 = 1.5; clamped to 1, it gives the end
    // (4,0) instead of a spot beyond the bottom.
    const float share = (from.x * along.x + from.y * along.y) / (along.x * along.x + along.y * along.y);
    const Vec2 foot = points[i - 1] + along * Clamp01(share);
    if (Length(foot - point) < Length(nearest - point)) nearest = foot;
  }
  return nearest;
}

bool SII_FishTank::Contains(Vec2 point) const { return areaBoundsCollider->Contains(point); }

// Returns a usable placeable or throws, so the callers don't test for null. An object of the wrong
// kind is destroyed before the throw and doesn't stay behind in the tank.
Ref<FishTankPlaceableItem> SII_FishTank::MakePlaceable(const BegItem& item) const {
  const Ref<Object> object = Templates::instance().Has(item.itemId)
                                 ? Resources().InstanceObj(item.itemId, _root_placeItem)
                                 : nullptr;
  if (const Ref<FishTankPlaceableItem> placeable = object ? object->Get<FishTankPlaceableItem>() : nullptr)
    return placeable;
  if (object) object->Destroy();
  throw std::runtime_error(item.itemId + " does not go into a fish tank");
}

void SII_FishTank::AddOnePlaceItem(const Item& ornament, int index) {
  // Worked out before the object is made, so a wrong index throws without leaving anything in the
  // scene.
  const Vec2 point = GetEvenlyDividedPoint(_placeCapacity, index);
  const Ref<FishTankPlaceableItem> placed = MakePlaceable(*ornament);
  // Moves the object back by its collider's offset, so that the collider rather than the object's
  // origin sits on the bottom.
  placed->Host().SetPosition(Vec3(point - placed->FootOffset()));
  _allPlaceRecordList.push_back({{placed}, ornament, PlaceType::FreePlaceType, index});
}

// Lays stones from one end of the bottom to the other and keeps them in one record, so they are
// removed together.
void SII_FishTank::FillBottomWithStones(const Item& stones) {
  PlaceRecord record{{}, stones, PlaceType::LayerFillType};
  for (float distance = 0; distance < BottomLength();) {
    const Ref<FishTankPlaceableItem> stone = MakePlaceable(*stones);
    stone->Host().SetPosition(Vec3(PointAlongBottom(distance)));
    record._allPlaceItemList.push_back(stone);
    // One diameter per stone. The minimum keeps the loop moving, and so ending, even with a radius
    // of 0.
    const float step = std::max(2 * stone->GetScaledRadius(), 0.01f);
    // Varies the gap by up to 15 percent either way, so the row looks less regular: a step of 0.4
    // becomes 0.34 to 0.46.
    distance += step + Random::Real(-0.15f * step, 0.15f * step);
  }
  _allPlaceRecordList.push_back(std::move(record));
}

// Returns copies of the records, so changing the returned list doesn't change the tank's.
std::vector<SII_FishTank::PlaceRecord> SII_FishTank::GetPlaceRecordList(PlaceType type) const {
  std::vector<PlaceRecord> records = _allPlaceRecordList;
  std::erase_if(records, [type](const PlaceRecord& record) { return record._placeType != type; });
  return records;
}

// Points into the record list, so the result holds only until a record is added or removed. Null
// if the item has no record.
const SII_FishTank::PlaceRecord* SII_FishTank::GetFishTankRecordByBegItem(const Item& item) const {
  const auto record = std::ranges::find(_allPlaceRecordList, item, &PlaceRecord::_ownBegItem);
  return record == _allPlaceRecordList.end() ? nullptr : &*record;
}

const SII_FishTank::PlaceRecord* SII_FishTank::GetFishTankRecordByIdx(int index) const {
  const auto record = std::ranges::find(_allPlaceRecordList, index, &PlaceRecord::_placeIndex);
  return record == _allPlaceRecordList.end() ? nullptr : &*record;
}

void SII_FishTank::RemovePlaceRecordByBegItem(const Item& item) {
  const PlaceRecord* record = GetFishTankRecordByBegItem(item);
  if (!record) return;
  for (const Ref<FishTankPlaceableItem>& placed : record->_allPlaceItemList)
    Resources().DestoryInstanceObj(placed);
  // The pointer's distance from the start of the vector is the record's index. The erase comes
  // last, because the record is still read while its objects are destroyed.
  _allPlaceRecordList.erase(_allPlaceRecordList.begin() + (record - _allPlaceRecordList.data()));
}

// Saving

Json SII_FishTank::ArchiveSave() {
  // Of a fish only its item is saved; size, colour, speed and place are drawn anew on loading.
  // Placed things keep their positions, relative to their parent, so a random row of stones comes
  // back as it was.
  Json fishes = Json::MakeArray(), records = Json::MakeArray();
  for (const Item& fish : _fishItemList) fishes.Push(fish->ToJson());
  for (const PlaceRecord& record : _allPlaceRecordList) {
    Json places = Json::MakeArray();
    for (const Ref<FishTankPlaceableItem>& placed : record._allPlaceItemList)
      places.Push(Json::MakeObject({{"pos", DataTranslateTool::VecToJson(placed->Host().LocalPosition())}}));
    records.Push(Json::MakeObject({{"own_begitem", record._ownBegItem->ToJson()},
                                   {"all_placeitem_list", std::move(places)},
                                   {"place_type", static_cast<int>(record._placeType)},
                                   {"place_index", record._placeIndex}}));
  }
  Json json = SceneInteractItem::ArchiveSave();
  json["fish_list"] = std::move(fishes);
  json["place_record_list"] = std::move(records);
  return json;
}

void SII_FishTank::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  // Data without a fish list leaves the present content alone. Otherwise the tank is emptied
  // first, or the loaded things would join the old ones.
  if (!json.Has("fish_list")) return;
  while (!_fishItemList.empty()) RemoveFish(0);
  while (!_allPlaceRecordList.empty()) RemovePlaceRecordByBegItem(_allPlaceRecordList.back()._ownBegItem);
  LoadEach(json["fish_list"].Items(), kLeftOut, [this](const Json& entry) {
    const Item fish = BegItem::CreateBegItemFromJson(entry);
    // The object is made before either list grows, so an exception while making it leaves both
    // lists the same length. The capacity isn't checked here.
    _thisFishPawnList.push_back(GenerateOneFish(*fish));
    _fishItemList.push_back(fish);
  });
  LoadEach(json["place_record_list"].Items(), kLeftOut,
           [this](const Json& entry) { LoadPlaceRecord(entry); });
}

// Builds one object for each saved position instead of laying the bottom again. A type of 0 is a
// layer; any other or a missing one is a single ornament, and a missing index becomes -1.
void SII_FishTank::LoadPlaceRecord(const Json& json) {
  PlaceRecord record{{},
                     BegItem::CreateBegItemFromJson(json.At("own_begitem")),
                     json.Get("place_type", 1) == 0 ? PlaceType::LayerFillType : PlaceType::FreePlaceType,
                     json.Get("place_index", -1)};
  for (const Json& place : json["all_placeitem_list"].Items()) {
    // Read before the object is made, so that a bad entry fails before it can leave an unplaced
    // object.
    const Vec3 at = DataTranslateTool::JsonToVec(place.At("pos"));
    record._allPlaceItemList.push_back(MakePlaceable(*record._ownBegItem));
    record._allPlaceItemList.back()->Host().SetLocalPosition(at);
  }
  _allPlaceRecordList.push_back(std::move(record));
}

void SII_FishTank::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_capacity, _placeCapacity, fish_color_gradient, fish_size_range, _speed_range, _root_placeItem,
         edgeCollider, areaBoundsCollider);
  // Computed when read, as there is no field behind it.
  fields.Read("_use_capacity", [this] { return UseCapacity(); });
}

}  // namespace seaside
