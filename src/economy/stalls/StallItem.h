/*
 * Holds the state of a stall: its bag of goods, its size, its owner and the rows that say what it
 * gets each day. The rows and the size are set up through Describe, while the save carries the
 * size, the bargaining flag and the owner.
 */
#pragma once
#include "core/save/ArchiveInterface.h"
#include "economy/Offers.h"
#include "engine/scene/Component.h"

namespace seaside {

class PawnController;
class TBeg;

// One kind of goods for the daily refill, with its price ratio and its amount.
struct StallSupplyItemInfo {
  std::string _itemId;
  float _price_ratio = 1.1f;
  int number = 0;
  void Describe(Fields& fields);
};

// A stall in a shop. Its goods are new each day. No shop has one.
class StallItem : public Component, public ArchiveInterface {
 public:
  void Init();  // called by the shop
  void DaySuppleItems();
  void ClearAllItems();
  void RemoveItemFromBeg(const std::shared_ptr<BegItem>& item);

  bool IsInStall() const { return _isInStall; }
  void SetIsInStall(bool isInStall) { _isInStall = isInStall; }
  // Null until Init has made the bag.
  std::shared_ptr<TBeg> StallBeg() const { return _stallBeg; }
  int StallCapacity() const { return _stall_capacity; }
  bool CanBargin() const { return _canBargin; }
  void SetCanBargin(bool can) { _canBargin = can; }
  Ref<PawnController> OwnPlayer() const { return _ownPlayer; }
  void SetOwnPlayer(Ref<PawnController> owner) { _ownPlayer = owner; }

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  bool _isInStall = false, _canBargin = false;
  std::shared_ptr<TBeg> _stallBeg;
  // A default that Describe or a save can replace. It takes effect when Init makes the bag.
  int _stall_capacity = 40;
  Ref<PawnController> _ownPlayer;
  // Read again at each refill, and not part of the save.
  std::vector<StallSupplyItemInfo> _dayStallSupplyItemList;
};

}  // namespace seaside
