/*
 * Plans what a townsperson does in a house. PeopleInHome repeats HomeRound, and each round picks
 * one thing: a bath, the night, or a stay on a seat or at some spot. The house is looked up from
 * the person's present scene each time, so a plan follows wherever the person is. Sleep and bath
 * are goals of their own, which end by the game clock.
 */
#include "ai/HomeGoals.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/base/Random.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_Bath.h"
#include "homes/furniture/SII_Bed.h"
#include "homes/furniture/SII_Light.h"
#include "player/PlayerController.h"
#include "social/roles/Worker.h"
#include "ui/CommonUIUtils.h"
#include "world/AILandMark.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"

#include <limits>

namespace seaside {

namespace {

constexpr int kHour = 3600;

// Null if the person is in no scene or the scene belongs to no house.
Ref<HouseState> HouseAround(PawnController& person) {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetPawnScene(&person);
  return scene ? scene->ReleventHouseState() : nullptr;
}

template <class T>
std::vector<Ref<T>> Furniture(HouseState& house) {
  std::vector<Ref<T>> found;
  for (const Ref<SceneItem>& item : house.GetAllFurnitureList())
    if (const Ref<T> part = item ? item->Host().Get<T>() : nullptr) found.push_back(part);
  return found;
}

// Returns the bed that the person lies in, else the first free one, else the first. Families share a house.
Ref<SII_Bed> BedFor(const AIController& person, HouseState& house) {
  const auto beds = Furniture<SII_Bed>(house);
  for (const Ref<SII_Bed>& bed : beds)
    if (bed->HoldPawn().Get() == &person) return bed;
  for (const Ref<SII_Bed>& bed : beds)
    if (!bed->HoldPawn()) return bed;
  return beds.empty() ? nullptr : beds.front();
}

// The partner sleeps in the main home, which stays the same when the player moves. Told in the evening only,
// since whoever wakes early lies down again.
void TellIfApart(const PlayerState& person, const HouseState& house) {
  const Ref<HouseState> around = Player()->THouse();
  // For example, at 22 the player is told, but at 3 not. Nothing is said if the player is in the
  // same house.
  if (Clock().Hour() >= 12 && person.IsLover() && around && around->_isLivingHouse && around.Get() != &house)
    CommonUIUtils::AddQuickMsg(
        GText::GFormat("{0}在主房屋睡下了。想一起住在这里，就点上面的钥匙，选“设为主房屋”。",
                       {person.PeopleName()}),
        6);
}

}  // namespace

// One round

bool HomeRound::CanRun(AIController& owner) {
  const Ref<HouseState> house = HouseAround(owner);
  // Pottering needs a landmark to walk to, so a house without one doesn't count.
  return house && !house->HouseLandMarkList().empty();
}

void HomeRound::Schedule() {
  PeopleGoal::Schedule();
  if (!CanRun(*_ownerPawn)) return Fail();
  HouseState& house = *HouseAround(*_ownerPawn);
  // The bath is checked before sleep, so it wins when both times overlap. If it is taken, the
  // round goes on to the other choices.
  if (house.Bath() && !IsTaken(house.Bath()) && IsNow("shower_time"))
    return Add<InHomeBath>(_ownerPawn, house.Bath(), kHour);
  if (IsNow("sleep_time"))
    PlanNight(house);
  else
    PlanPottering(house);
}

void HomeRound::PlanNight(const HouseState& house) {
  const PlayerState& person = *_ownerPawn->Player();
  if (house.GetBed()) {
    TellIfApart(person, house);
    return Add<PeopleInHomeSleep>(_ownerPawn);
  }
  RideTo(person.FirstHousePos());
  CommonUIUtils::AddQuickMsg(GText::GFormat("由于您的家里没有床，{0}回自己家睡觉了", {person.PeopleName()}));
}

void HomeRound::PlanPottering(HouseState& house) {
  auto seats = Furniture<SII_HoldPeople>(house);
  // Beds hold people too, but only real seats are wanted here.
  std::erase_if(seats, [](const Ref<SII_HoldPeople>& seat) { return !seat->IsSeat(); });
  // A free seat is used only for a draw above 0.7; otherwise the person walks to a landmark.
  if (const Ref<SII_HoldPeople> free = FreeSeat(std::move(seats)); free && Random::Real() > 0.7f)
    TakeSeat(free);
  else
    WalkTo(PointOf(house.RandomHouseLandMark()));
  Wait(10, 20);
}

void HomeRound::checkNightAndOpenLight(PawnController& owner) {
  const Ref<HouseState> house = HouseAround(owner);
  if (!house || !ClockManager::instance->IsNight()) return;
  // In the house where the player is, only the player's own call switches a lamp on.
  if (!owner.IsPlayer() && house == HouseAround(Hero())) return;
  Ref<SII_Light> nearest;
  float best = std::numeric_limits<float>::max();
  for (const Ref<SII_Light>& lamp : Furniture<SII_Light>(*house)) {
    const float distance = Length(Vec2(lamp->Host().Position()) - Vec2(owner.Host().Position()));
    // With equal distances, the lamp found first stays chosen.
    if (distance >= best) continue;
    best = distance;
    nearest = lamp;
  }
  if (nearest) nearest->SetIsOn(true);
}

// Being at home

void PeopleInHome::OnEnter() {
  if (const Ref<Worker> role = Role<Worker>()) role->OnNightReturnHome();
}

void PeopleInHome::Tick(float deltaTime) {
  // Nothing is planned at the start, so the first tick already adds a round. While the house can't
  // be used, each tick tries again.
  if (!NeedsNextRound(deltaTime) || !HomeRound::CanRun(*_ownerPawn)) return;
  HomeRound::checkNightAndOpenLight(*_ownerPawn);
  Add<HomeRound>(_ownerPawn);
}

void PeopleInHomeSleep::Schedule() {
  constexpr int kRisingHour = 6;
  PeopleGoal::Schedule();
  const Ref<HouseState> house = HouseAround(*_ownerPawn);
  const Ref<SII_Bed> bed = house ? BedFor(*_ownerPawn, *house) : nullptr;
  if (!bed) return Fail();
  // Somebody already in this bed stays there instead of taking it anew.
  if (bed->HoldPawn() != Ref<PawnController>(_ownerPawn)) TakeSeat(bed);
  // Hours until 6: at 22 it is 32 % 24 = 8, at 3 it is 27 % 24 = 3, and at 6 it is 0. Minutes are
  // kept, so 22:30 leads to 6:30.
  const int hours = (kRisingHour + 24 - Clock().Hour()) % 24;
  Add<WaitToTimeStampGoal>(Now() + hours * kHour);
}

InHomeBath::InHomeBath(Ref<AIController> owner, Ref<SII_Bath> bath, int gameSeconds)
    : PeopleGoal(owner, "in_home_bath"), _bath(bath), _need_seconds(gameSeconds) {}

void InHomeBath::Schedule() {
  PeopleGoal::Schedule();
  if (!_bath) return Fail();
  WalkTo(_bath->GetScenePosPair());
  Add<DelegateGoal>([this](Ref<GoalAgent>, GoalBase&) {
    // Checked again on arrival, since somebody else may have got in during the walk.
    if (!_bath || _bath->HoldPawn()) return false;
    _bath->OnAIUseBath(_ownerPawn);
    // Added only now because the wait counts from its creation; planned earlier, the walk would
    // shorten the bath.
    Add<WaitGameSecondsGoal>(_need_seconds);
    return true;
  });
}

// Not called after a failure, so whoever finds the bath occupied doesn't end the other person's
// bath.
void InHomeBath::OnExit() {
  if (_bath) _bath->OnAIFinishUseBath(_ownerPawn);
}

}  // namespace seaside
