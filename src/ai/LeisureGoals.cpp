// What townspeople without a schedule may do with their day. Their goal lists name these.
#include "ai/ActivityGoals.h"
#include "ai/HomeGoals.h"
#include "ai/InterruptGoals.h"
#include "ai/MusicGoals.h"
#include "ai/PeopleGoalKind.h"
#include "ai/WalkingGoals.h"
#include "characters/state/PlayerState.h"
#include "core/time/ClockManager.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "social/roles/Worker.h"
#include "tasks/events/TownActivityManager.h"
#include "world/AILandMark.h"

namespace seaside {

namespace {

using Person = Ref<AIController>;

// Goes by the running flag of the worker role, not by the hours. A person without that role counts
// as free.
bool IsAtWork(const AIController& person) {
  const Ref<Worker> role = person.Host().Get<Worker>();
  return role && role->Running();
}

// About town

class PeopleSitdown : public PeopleGoal {
 public:
  explicit PeopleSitdown(Person owner) : PeopleGoal(owner, "people_sit_down") {}

  float GetTrendVal() override {
    constexpr float kSecondsBetween = 600;
    const Ref<SII_HoldPeople> seat = _ownerPawn->NearSeat();
    if (!seat || seat->HoldPawn() || _ownerPawn->TVehicle()) return -1;
    const float* last = _ownerPawn->TGoalAgent()->GetBlackBoardVal<float>(kLastTime);
    // With a last stamp of 1000 the person refuses seats up to 1599 and may sit again from 1600
    // on. Without a stamp there is nothing to wait for.
    return last && Stamp() - *last < kSecondsBetween ? -1 : Random::Real(0, 0.5f);
  }
  void Schedule() override {
    PeopleGoal::Schedule();
    TakeSeat(_ownerPawn->NearSeat());
    Wait(6, 12);
    // Written after the wait, so the pause counts from the end of the rest. If the rest is broken
    // off before this step, no stamp is left and another seat may be taken at once.
    Do([owner = _ownerPawn] { owner->TGoalAgent()->SetBlackBoard(kLastTime, Stamp()); });
  }

 private:
  static constexpr const char* kLastTime = "last_exit_sit_time";
  // Cast to float because GetTrendVal reads the entry back as a float.
  static float Stamp() { return static_cast<float>(ClockManager::instance->R_Time().SecondTimeStamp()); }
};

class PeopleHangOut : public PeopleGoal {
 public:
  explicit PeopleHangOut(Person owner) : PeopleGoal(owner, "people_hang_out") {}

  // A low constant, which leaves strolling as the choice when little else is due.
  float GetTrendVal() override { return 0.1f; }
  void Schedule() override {
    PeopleGoal::Schedule();
    // Without a favourite landmark there is nowhere to go, so this is settled before one is
    // picked.
    if (_ownerPawn->LoveLandMarks().empty()) return Fail();
    if (_ownerPawn->TVehicle())
      Add<PeopleUpOrDownVehicle>(_ownerPawn, _ownerPawn->TVehicle(), /*isUp=*/false);
    WalkTo(_ownerPawn->GetRandomLoveLandMarkPos());
    Wait(5, 10);
  }
  void Tick(float deltaTime) override {
    PeopleGoal::Tick(deltaTime);
    // Has the goals weighed again beside a seat, which gives PeopleSitdown its opening: it rates
    // up to 0.5 against the 0.1 here.
    if (_ownerPawn->NearSeat()) _ownerPawn->TGoalAgent()->TickChangeBigGoal();
  }
};

class PeopleChatWithOthers : public PeopleGoal {
 public:
  explicit PeopleChatWithOthers(Person owner) : PeopleGoal(owner, "people_chat_with_others") {}
  // Adds no steps of its own; it just withholds itself while a talk with another townsperson is
  // going on.
  float GetTrendVal() override { return _ownerPawn->IsInDialogWithOtherAI() ? -1 : Random::Real(0.2f, 0.5f); }
};

class PeopleDiaoyu : public PeopleGoal {
 public:
  PeopleDiaoyu(Person owner, const Json& entry) : PeopleGoal(owner, "people_diao_yu") {
    for (const Json& id : entry.At("land_mark_list").Items()) _landMarkList.push_back(id.AsText());
  }

  // Hard to start but steady once begun: 0.6 while running lies above the random offers of up to
  // 0.5 from sitting and chatting, so they can't end the fishing early.
  float GetTrendVal() override { return IsRunning() ? 0.6f : Random::Real(0.05f, 0.2f); }
  void Schedule() override {
    PeopleGoal::Schedule();
    // Must come before the random pick, which needs at least one entry.
    if (_landMarkList.empty()) return Fail();
    RideTo(PointOf(Random::OneOf(_landMarkList)));
    Add<PeopleUseHandItem>(_ownerPawn, "hand_yu_gan", HandedItem::BODY_HAND_, Random::Real(20, 30));
  }

 private:
  std::vector<std::string> _landMarkList;
};

class PeopleGoHome : public PeopleGoal {
 public:
  explicit PeopleGoHome(Person owner) : PeopleGoal(owner, "people_go_home") {}

  float GetTrendVal() override {
    // The player's lover keeps separate hours under a key of their own.
    return IsNow(_ownerPawn->Player()->IsLover() ? "go_home_time_lover" : "go_home_time") ? 0.8f : -1;
  }
  void Schedule() override {
    PeopleGoal::Schedule();
    GoHome(/*mayRide=*/true);
    // PeopleInHome repeats until it is cancelled, so this goal does not end by itself. The rating
    // of -1 outside the hours is what lets other goals take over.
    Add<PeopleInHome>(_ownerPawn);
  }
};

// In the shops

class ReadBookInAtlas : public PeopleGoal {
 public:
  explicit ReadBookInAtlas(Person owner) : PeopleGoal(owner, "read_book_in_atlas") {}

  float GetTrendVal() override { return Random::Real(0.08f, 0.15f); }
  void Schedule() override {
    PeopleGoal::Schedule();
    const Ref<SII_HoldPeople> seat = EmptyShopSeat("scene_atlas");
    if (!seat) return Fail();
    TakeSeat(seat, /*mayRide=*/true);
    // Queued between sitting down and taking up the book, so nobody walks through town in the
    // reading pose.
    Pose(SecondPawnState::Reading);
    Add<PeopleUseHandItem>(_ownerPawn, "hand_fiction", HandedItem::RIGHT_HAND_, Random::Real(60, 120));
  }
  // Clears the pose however the goal is left, or a reader called away early would keep it.
  void OnExit() override { _ownerPawn->SetSecondPState(SecondPawnState::None); }
};

class FitnessInLemit : public PeopleGoal {
 public:
  explicit FitnessInLemit(Person owner) : PeopleGoal(owner, "fitness_in_lemit") {}

  float GetTrendVal() override { return Random::Real(0.08f, 0.15f); }
  void Schedule() override {
    PeopleGoal::Schedule();
    const Ref<SII_HoldPeople> seat = EmptyShopSeat("scene_lemit");
    if (!seat) return Fail();
    TakeSeat(seat, /*mayRide=*/true);
    Wait(60, 120);
  }
};

class ShopInAkea : public PeopleGoal {
 public:
  explicit ShopInAkea(Person owner) : PeopleGoal(owner, "shop_in_akea") {}

  float GetTrendVal() override { return Random::Real(0.08f, 0.12f); }
  void Schedule() override {
    PeopleGoal::Schedule();
    const Ref<AILandMark> store = LandMark("akea_center");
    // The landmark is looked up by name and may be missing, so it is tested before its position
    // and id are used.
    if (!store) return Fail();
    RideTo(store->SPP());
    Add<HangInLandMark>(_ownerPawn, store->AILandMarkId(), /*hasSeat=*/false);
  }
};

// Eating and drinking

class PeopleGoEatHuangmenji : public PeopleGoal {
 public:
  explicit PeopleGoEatHuangmenji(Person owner) : PeopleGoal(owner, "people_go_eat_huang_men_ji") {}

  // Has no rating of its own, as it is started as a step of PeopleLaunch. The meal is queued
  // behind the seat, and with no seat free the goal fails before setting out.
  void Schedule() override {
    PeopleGoal::Schedule();
    const Ref<SII_HoldPeople> seat = EmptyShopSeat("scene_huangmenji");
    if (!seat) return Fail();
    TakeSeat(seat, /*mayRide=*/true);
    Add<PeopleEatInHuangmenji>(_ownerPawn);
  }
};

class PeopleLaunch : public PeopleGoal {
 public:
  PeopleLaunch(Person owner, const Json& entry) : PeopleGoal(owner, "people_launch") {
    for (const Json& id : entry.At("choice_list").Items()) _lanuch_chocie_list.push_back(id.AsText());
  }

  float GetTrendVal() override {
    const bool isDue =
        ClockManager::instance->IsNoon() && !_lanuch_chocie_list.empty() && _ownerPawn->GetIsHungry();
    // Hunger, noon and the list matter for the start. A meal under way keeps 0.8, because eating
    // may end the hunger and noon may pass before the plate is empty.
    return isDue || IsRunning() ? 0.8f : -1;
  }
  void Schedule() override {
    PeopleGoal::Schedule();
    // Just the first entry counts, and "huang_men_ji" is the one choice handled; any other in
    // first place fails. The test for an empty list has to stand before front().
    if (_lanuch_chocie_list.empty() || _lanuch_chocie_list.front() != "huang_men_ji") return Fail();
    Add<PeopleGoEatHuangmenji>(_ownerPawn);
  }

 private:
  std::vector<std::string> _lanuch_chocie_list;
};

class PeopleDrinkInCoffeeBar : public PeopleGoal {
 public:
  explicit PeopleDrinkInCoffeeBar(Person owner) : PeopleGoal(owner, "people_drink_in_coffee_bar") {}

  void Schedule() override {
    PeopleGoal::Schedule();
    EatNew("bin_mei_shi", 3);
  }
};

class PeopleDrinkInLihuawanBar : public PeopleGoal {
 public:
  explicit PeopleDrinkInLihuawanBar(Person owner) : PeopleGoal(owner, "people_drink_in_lihuawan_bar") {}

  float GetTrendVal() override { return ClockManager::instance->IsNight() ? 0.4f : 0; }
  void Schedule() override {
    PeopleGoal::Schedule();
    const Ref<SII_HoldPeople> seat = EmptyBarSeat();
    if (seat)
      TakeSeat(seat, /*mayRide=*/true);
    else
      Fail();
  }
  void Tick(float deltaTime) override {
    if (!NeedsNextRound(deltaTime)) return;
    if (!_ownerPawn->HoldPeopleItem()) return Fail();  // somebody else has taken the seat
    // The pause comes first, so there is one before the first drink as well. Rounds repeat while
    // the seat is held, and by day the rating drops to 0.
    Wait(2, 4);
    EatNew("pi_jiu", 1);
  }
};

// Where something goes on

class GotoMorningMarket : public PeopleGoal {
 public:
  float GetTrendVal() override {
    // People at work stay away. The random range comes from the subclass and sets how strongly a
    // market draws.
    return Market() && !IsAtWork(*_ownerPawn) ? Random::Real(_leastTrend, _mostTrend) : -1;
  }
  void Schedule() override {
    PeopleGoal::Schedule();
    // Asked again because the market may have closed since the rating. The local pointer keeps the
    // activity alive while its landmark is read.
    const auto market = Market();
    if (!market) return Fail();
    RideTo(PointOf(market->_landmark_id));
    Add<HangInLandMark>(_ownerPawn, market->_landmark_id, /*hasSeat=*/false);
  }

 protected:
  GotoMorningMarket(Person owner, const char* goalId, const char* activityId, float leastTrend,
                    float mostTrend)
      : PeopleGoal(owner, goalId), _activityId(activityId), _leastTrend(leastTrend), _mostTrend(mostTrend) {}

 private:
  std::shared_ptr<TownActivity> Market() const {
    return TownActivityManager::instance->GetRunningTownActivity(_activityId);
  }

  const char* _activityId;
  float _leastTrend, _mostTrend;
};

struct GotoDaylyMorningMarket : GotoMorningMarket {
  explicit GotoDaylyMorningMarket(Person owner)
      : GotoMorningMarket(owner, "goto_dayly_morning_market", "daily_morning_market", 0.1f, 0.2f) {}  // sic
};

// Its range starts at 0.3, above the 0.2 where the daily market ends, so the weekend market
// outranks the daily one whenever both are on.
struct GotoWeekendMorningMarket : GotoMorningMarket {
  explicit GotoWeekendMorningMarket(Person owner)
      : GotoMorningMarket(owner, "goto_weekend_morning_market", "weekend_morning_market", 0.3f, 0.6f) {}
};

class GotoLihuawanGuitarShow : public PeopleGoal {
 public:
  GotoLihuawanGuitarShow(Person owner, const Json& entry)
      : PeopleGoal(owner, "goto_lihuawan_guitar_show"), _listen_type(entry.At("listen_type").AsInt()) {}

  // Closing the campfire drops the rating to -1. Tick does not test for it, unlike
  // JoinLihuawanGuitarShowGoal, which fails by itself.
  float GetTrendVal() override { return Campfire::IsOpen() && !IsAtWork(*_ownerPawn) ? 0.6f : -1; }
  void Schedule() override {
    PeopleGoal::Schedule();
    RideTo(PointOf(Campfire::kArrival));
    WalkTo(PointOf(Campfire::kPlace));
  }
  void Tick(float deltaTime) override {
    if (NeedsNextRound(deltaTime)) Add<CampfireRound>(_ownerPawn, _listen_type);
  }

 private:
  int _listen_type;
};

// For townspeople without a schedule, who stay longer.
class PeopleListenGuitar : public ListenGuitarGoal {
 public:
  explicit PeopleListenGuitar(Person owner) : ListenGuitarGoal(owner) {
    _goalID = "people_listen_guitar";
    // Keeps the listener there when a pause ends without a new one, so the chance to stay is
    // rolled again. The goal still fails when the player stops, through ListenGuitarGoal::Tick.
    _childGoalFinishedIsFinished = false;
    _stayChance = 0.8f;
    // Drops the last line of the base class list, so the order of that list matters.
    dialog_list.pop_back();
  }
  // Nobody listens from a vehicle; otherwise the rating follows the combo as in the base class.
  float GetTrendVal() override { return _ownerPawn->TVehicle() ? -1 : GetProperty(); }
};

// As with the jobs, a name here may differ from the goal's id: "people_drink_in_lihuawan" creates
// "people_drink_in_lihuawan_bar". PeopleGoEatHuangmenji has no entry, since PeopleLaunch adds it
// directly.
const GoalKind leisureGoals[] = {
    PeopleGoalKind<PeopleSitdown>("people_sit_down"),
    PeopleGoalKind<PeopleHangOut>("people_hang_out"),
    PeopleGoalKind<PeopleChatWithOthers>("people_chat_with_others"),
    PeopleGoalKind<PeopleDiaoyu>("people_diao_yu"),
    PeopleGoalKind<PeopleGoHome>("people_go_home"),
    PeopleGoalKind<ReadBookInAtlas>("read_book_in_atlas"),
    PeopleGoalKind<FitnessInLemit>("fitness_in_lemit"),
    PeopleGoalKind<ShopInAkea>("shop_in_akea"),
    PeopleGoalKind<PeopleLaunch>("people_launch"),
    PeopleGoalKind<PeopleDrinkInCoffeeBar>("people_drink_in_coffee_bar"),
    PeopleGoalKind<PeopleDrinkInLihuawanBar>("people_drink_in_lihuawan"),
    PeopleGoalKind<GotoDaylyMorningMarket>("goto_daily_morning_market"),
    PeopleGoalKind<GotoWeekendMorningMarket>("goto_weekend_morning_market"),
    PeopleGoalKind<GotoLihuawanGuitarShow>("goto_lihuawan_guitar_show"),
    PeopleGoalKind<PeopleListenGuitar>("people_listen_guitar"),
};

}  // namespace

}  // namespace seaside
