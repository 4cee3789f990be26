/*
 * Short steps that a townsperson's bigger goals string together, plus one that lingers at a place.
 * Steps that act in OnEnter fail, finish at once or leave the ending to Tick, while those that
 * plan in Schedule leave the work to their children. Lingering repeats a wait and a walk, and
 * breaks off for a rest when a free seat is near.
 */
#include "ai/ActivityGoals.h"

#include "characters/state/PlayerState.h"
#include "core/MathTool.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/TBeg.h"

namespace seaside {

void PeopleUseHoldItem::OnEnter() {
  if (!_holdPeopleItem || _holdPeopleItem->HoldPawn() ||
      !MathTool::IsNear(Position(), _holdPeopleItem->Host().Position(), 0))
    return Fail();
  _holdPeopleItem->ToHoldPawn(_ownerPawn);
  Finish();
}

PeopleUseHandItem::PeopleUseHandItem(Ref<AIController> owner, std::string handItemId,
                                     HandedItem::HandItemLocation location, float seconds)
    : PeopleGoal(owner, "people_use_hand_item"),
      _hand_item(std::move(handItemId), location),
      _use_time(seconds) {}

// If Take fails, the goal fails without its exit step, so PutAway isn't called.
void PeopleUseHandItem::Schedule() {
  PeopleGoal::Schedule();
  if (_hand_item.Take(_ownerPawn))
    Wait(_use_time);
  else
    Fail();
}

void PeopleEatItem::OnEnter() {
  TBeg& bag = *_ownerPawn->Player()->MainBeg();
  const TBeg::Place food = bag.GetBIBItem(_itemid);
  if (!food || _ownerPawn->IsInEating()) return Fail();
  TBeg::UseItemFunc(bag, food->index);
}

// No child is planned here, so this check is what ends the goal.
void PeopleEatItem::Tick(float) {
  if (!_ownerPawn->IsInEating()) Finish();
}

void PeopleEatInHuangmenji::Schedule() {
  PeopleGoal::Schedule();
  EatNew("huang_men_ji", 8);
}

void PeopleBuyItemInShop::OnEnter() {
  if (!_ownerPawn->BuyItem(*_supplyBeg, _itemid)) return Fail();
  // The shelf loses the item only once BuyItem has succeeded.
  _supplyBeg->DeleteItem(_itemid);
  Finish();
}

void PeopleKeepState::Tick(float deltaTime) {
  _acc_time += deltaTime;
  if (_acc_time >= _set_time)
    Finish();
  else
    _ownerPawn->SetPState(_set_state);
}

// Lingering

HangInLandMark::HangInLandMark(Ref<AIController> owner, std::string landmarkId, bool hasSeat)
    : PeopleGoal(owner, "hang_in_landmark"), _landmarkId(std::move(landmarkId)), _hasSeat(hasSeat) {}

void HangInLandMark::Schedule() {
  PeopleGoal::Schedule();
  _ownerPawn->CheckAndDownVehicle();
  _ownerPawn->CheckAndUnHoldItem();
  WalkTo(PointOf(_landmarkId));
}

bool HangInLandMark::WantsNearSeat() const {
  constexpr int kSecondsBetweenRests = 1800;
  constexpr float kWidth = 0.6f;  // of somebody who has just stood up from the seat
  const Ref<SII_HoldPeople> seat = _ownerPawn->NearSeat();
  return _hasSeat && seat && !_ownerPawn->TVehicle() && !_ownerPawn->HoldPeopleItem() &&
         Now() - _lastSeatTimeStamp > kSecondsBetweenRests &&
         Length(Vec2(PlayerPosition() - seat->Host().Position())) > kWidth && FreeSeat({seat});
}

void HangInLandMark::Tick(float deltaTime) {
  constexpr float kSeatTime = 600;
  if (NeedsNextRound(deltaTime)) {
    Wait(2, 5);
    WalkTo(PointOf(_landmarkId));
  }
  if (!IsRunning() || !WantsNearSeat()) return;
  // Children run in order, so without this the seat would come after the rest of the walk.
  ForceCancelChildGoal();
  TakeSeat(_ownerPawn->NearSeat());
  // From 480 to 1200 game seconds, counted from now, so the way to the seat uses up a part.
  Add<WaitGameSecondsGoal>(static_cast<int>(Random::Real(0.8f, 2) * kSeatTime));
  // Stamped at the start. The rest is shorter than the 1800 seconds between rests, so later ticks
  // don't break it off for another.
  _lastSeatTimeStamp = Now();
}

}  // namespace seaside
