#pragma once
#include "engine/draw/Curve.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class CircleCollider;
class EdgeCollider;

// A row of stones along the whole bottom, or one ornament at one of its places.
enum class PlaceType { LayerFillType, FreePlaceType };
std::vector<const char*> NamesOf(PlaceType);

// A stone or an ornament in a tank. Its template is called like its item.
class FishTankPlaceableItem : public Component {
 public:
  PlaceType Type = PlaceType::FreePlaceType;

  Vec2 GetPlacementCenter() const;
  float GetScaledRadius() const;
  Vec2 FootOffset() const;  // from its origin to where it touches the bottom
  void Describe(Fields& fields) override;
  void OnEnable() override;

 private:
  Ref<CircleCollider> circleCollider;
  std::vector<Ref<Object>> _body_list;  // one of these is seen
};

// An aquarium: live fish as far as there is room, stones and ornaments. Its fish swim in the animal space on
// its own object.
class SII_FishTank : public SceneInteractItem {
 public:
  using Item = std::shared_ptr<BegItem>;
  struct PlaceRecord {
    std::vector<Ref<FishTankPlaceableItem>> _allPlaceItemList;
    Item _ownBegItem;  // the whole stack, which comes back as it is
    PlaceType _placeType = PlaceType::FreePlaceType;
    int _placeIndex = -1;
  };

  // ---- Fish. The caller takes them from the bag, and gives them back.
  static int RoomFor(const BegItem& fish);
  int Capacity() const { return _capacity; }
  int UseCapacity() const;
  const std::vector<Item>& FishItemList() const { return _fishItemList; }
  bool CanAddFish(const Item& fish) const { return UseCapacity() + RoomFor(*fish) <= _capacity; }
  void AddNewFish(const Item& fish);  // a copy of one
  void RemoveFish(int index);
  void RemoveFish(const Item& fish);

  // ---- The bottom, and what lies on it
  int PlaceCapacity() const { return _placeCapacity; }
  Vec2 GetEvenlyDividedPoint(int count, int index) const;  // throws for an index that count doesn't have
  Vec2 NearestBottomPoint(Vec2 point) const;
  bool Contains(Vec2 point) const;
  void FillBottomWithStones(const Item& stones);
  void AddOnePlaceItem(const Item& ornament, int index);
  std::vector<PlaceRecord> GetPlaceRecordList(PlaceType type) const;
  // None when there is no such record; they hold until the next change.
  const PlaceRecord* GetFishTankRecordByBegItem(const Item& item) const;
  const PlaceRecord* GetFishTankRecordByIdx(int index) const;
  void RemovePlaceRecordByBegItem(const Item& item);

  bool CanGet(Ref<PawnController> pawn) override;
  bool CanMove(Ref<PawnController> pawn) override { return SceneInteractItem::CanGet(pawn); }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  Ref<Object> GenerateOneFish(const BegItem& fish);
  Ref<FishTankPlaceableItem> MakePlaceable(const BegItem& item) const;  // none for an item that is none
  float BottomLength() const;
  Vec2 PointAlongBottom(float distance) const;
  void LoadPlaceRecord(const Json& json);

  std::vector<Item> _fishItemList;
  std::vector<Ref<Object>> _thisFishPawnList;  // one for each
  int _capacity = 10, _placeCapacity = 8;
  Gradient fish_color_gradient;
  Vec2 fish_size_range{1, 1}, _speed_range{1, 1};
  Ref<Object> _root_placeItem;
  Ref<EdgeCollider> edgeCollider;    // the bottom
  Ref<Collider> areaBoundsCollider;  // the water
  std::vector<PlaceRecord> _allPlaceRecordList;
};

}  // namespace seaside
