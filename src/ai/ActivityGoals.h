#pragma once
#include "ai/PeopleGoal.h"

// Small activities of townspeople, used as steps of other goals.
namespace seaside {

// Uses a free seat, bed or ride at the present position, until the next walk.
class PeopleUseHoldItem : public PeopleGoal {
 public:
  PeopleUseHoldItem(Ref<AIController> owner, Ref<SII_HoldPeople> seat)
      : PeopleGoal(owner, "people_use_hold_item"), _holdPeopleItem(seat) {}
  void OnEnter() override;

 private:
  Ref<SII_HoldPeople> _holdPeopleItem;
};

// Holds an object for some seconds.
class PeopleUseHandItem : public PeopleGoal {
 public:
  PeopleUseHandItem(Ref<AIController> owner, std::string handItemId, HandedItem::HandItemLocation location,
                    float seconds = 2);
  void Schedule() override;
  void OnExit() override { _hand_item.PutAway(); }

 private:
  HandProp _hand_item;
  float _use_time;
};

// Eats or drinks one item from the bag.
class PeopleEatItem : public PeopleGoal {
 public:
  PeopleEatItem(Ref<AIController> owner, std::string itemId)
      : PeopleGoal(owner, "people_eat_item"), _itemid(std::move(itemId)) {}
  void OnEnter() override;
  void Tick(float deltaTime) override;

 private:
  std::string _itemid;
};

// Has a meal at the restaurant.
class PeopleEatInHuangmenji : public PeopleGoal {
 public:
  explicit PeopleEatInHuangmenji(Ref<AIController> owner) : PeopleGoal(owner, "people_eat_in_huang_men_ji") {}
  void Schedule() override;
};

// Takes one item from a shop's shelf without paying.
class PeopleBuyItemInShop : public PeopleGoal {
 public:
  PeopleBuyItemInShop(Ref<AIController> owner, std::shared_ptr<TBeg> supply, std::string itemId)
      : PeopleGoal(owner, "people_buy_item_in_shop"),
        _supplyBeg(std::move(supply)),
        _itemid(std::move(itemId)) {}
  void OnEnter() override;

 private:
  std::shared_ptr<TBeg> _supplyBeg;
  std::string _itemid;
};

// Keeps a pose for some seconds.
class PeopleKeepState : public PeopleGoal {
 public:
  PeopleKeepState(Ref<AIController> owner, float seconds, PawnState state)
      : PeopleGoal(owner, "people_keep_state"), _set_time(seconds), _set_state(state) {}
  void Tick(float deltaTime) override;

 private:
  float _set_time, _acc_time = 0;
  PawnState _set_state;
};

// Walks about a landmark until cancelled, and sometimes rests on a seat.
class HangInLandMark : public PeopleGoal {
 public:
  HangInLandMark(Ref<AIController> owner, std::string landmarkId, bool hasSeat);
  void Schedule() override;
  void Tick(float deltaTime) override;

 private:
  bool WantsNearSeat() const;

  std::string _landmarkId;
  bool _hasSeat;
  int _lastSeatTimeStamp = 0;
};

}  // namespace seaside
