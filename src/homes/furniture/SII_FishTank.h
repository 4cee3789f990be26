#pragma once
#include "engine/draw/Curve.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class CircleCollider;
class EdgeCollider;

// A row of stones along the whole bottom, or one ornament in one of its slots.
enum class PlaceType { LayerFillType, FreePlaceType };
std::vector<const char*> NamesOf(PlaceType);

// A stone or an ornament in a tank. Its template has the item's id.
class FishTankPlaceableItem : public Component {
 public:
  PlaceType Type = PlaceType::FreePlaceType;

  Vec2 GetPlacementCenter() const;
  float GetScaledRadius() const;
  Vec2 FootOffset() const;  // from the origin to the point that touches the bottom
  void Describe(Fields& fields) override;
  void OnEnable() override;

 private:
  Ref<CircleCollider> circleCollider;
  std::vector<Ref<Object>> _body_list;  // one of these is shown
};

// An aquarium with live fish, up to its capacity, and with stones and ornaments. The fish swim in the
// AnimalActiveSpace on the same object.
class SII_FishTank : public SceneInteractItem {
 public:
  using Item = std::shared_ptr<BegItem>;
  struct PlaceRecord {
    std::vector<Ref<FishTankPlaceableItem>> _allPlaceItemList;
    Item _ownBegItem;  // the whole stack, which is returned unchanged
    PlaceType _placeType = PlaceType::FreePlaceType;
    int _placeIndex = -1;
  };

  // ---- Fish. The caller takes them out of the bag, and puts them back into it.
  static int RoomFor(const BegItem& fish);
  int Capacity() const { return _capacity; }
  int UseCapacity() const;
  const std::vector<Item>& FishItemList() const { return _fishItemList; }
  bool CanAddFish(const Item& fish) const { return UseCapacity() + RoomFor(*fish) <= _capacity; }
  void AddNewFish(const Item& fish);  // adds a copy of one unit
  void RemoveFish(int index);
  void RemoveFish(const Item& fish);

  // ---- The bottom, and what lies on it
  int PlaceCapacity() const { return _placeCapacity; }
  Vec2 GetEvenlyDividedPoint(int count, int index) const;  // throws if `index` isn't below `count`
  Vec2 NearestBottomPoint(Vec2 point) const;
  bool Contains(Vec2 point) const;
  void FillBottomWithStones(const Item& stones);
  void AddOnePlaceItem(const Item& ornament, int index);
  std::vector<PlaceRecord> GetPlaceRecordList(PlaceType type) const;
  // These return null if there is no such record. The pointers are valid until the next change.
  const PlaceRecord* GetFishTankRecordByBegItem(const Item& item) const;
  const PlaceRecord* GetFishTankRecordByIdx(int index) const;
  void RemovePlaceRecordByBegItem(const Item& item);

  bool IsEmpty() const override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  Ref<Object> GenerateOneFish(const BegItem& fish);
  // None if the item can't be placed in a tank.
  Ref<FishTankPlaceableItem> MakePlaceable(const BegItem& item) const;
  float BottomLength() const;
  Vec2 PointAlongBottom(float distance) const;
  void LoadPlaceRecord(const Json& json);

  std::vector<Item> _fishItemList;
  std::vector<Ref<Object>> _thisFishPawnList;  // one object for each fish
  int _capacity = 10, _placeCapacity = 8;
  Gradient fish_color_gradient;
  Vec2 fish_size_range{1, 1}, _speed_range{1, 1};
  Ref<Object> _root_placeItem;
  Ref<EdgeCollider> edgeCollider;    // the bottom
  Ref<Collider> areaBoundsCollider;  // the water
  std::vector<PlaceRecord> _allPlaceRecordList;
};

}  // namespace seaside
