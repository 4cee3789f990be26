// The jobs that a goal list may give a townsperson without a schedule. Their hours are the blackboard's
// "work_time", or "work_time_lover".
#include "ai/InterruptGoals.h"
#include "ai/MusicGoals.h"
#include "ai/PeopleGoalKind.h"
#include "ai/WalkingGoals.h"
#include "ai/WorkGoals.h"
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/ClockManager.h"
#include "core/time/DurationEffectManager.h"
#include "economy/DeleveryManager.h"
#include "economy/shops/WorkPlace.h"
#include "economy/stalls/StallSaler.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "social/roles/BusDriverWorker.h"
#include "social/roles/DeleveryMan.h"
#include "social/roles/NoticeBoardRoles.h"
#include "world/AILandMark.h"
#include "world/BaseScene.h"
#include "world/sky/WeatherManager.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

namespace {

using Person = Ref<AIController>;
using WorkingState = SimpleWorker::WorkingState;

// For entries that bring their own hours instead of using the work time on the blackboard.
SimpleTimeSection WindowOf(const Json& entry) {
  SimpleTimeSection window;
  window.ArchiveLoad(entry.At("time_section"));
  return window;
}

// Gives the jobs below their access to the worker role, which is looked up anew on each call and
// may be missing.
class JobGoal : public PeopleGoal {
 protected:
  using PeopleGoal::PeopleGoal;

  static bool IsToday(const std::vector<int>& weekDays) { return Contains(weekDays, Clock().WeekDay()); }
  // False for every state if the person lacks the role, so a rating built on it needs no null
  // check of its own.
  bool Is(WorkingState state) const {
    const Ref<SimpleWorker> role = Role<SimpleWorker>();
    return role && role->TWorkingState() == state;
  }
  // The caller must know that the role exists. The work place is told before the state changes, so
  // at that moment the role still reports the old state; swapping the two lines would change what
  // the place sees.
  void SetWorkingState(WorkingState state) {
    const Ref<SimpleWorker> role = Role<SimpleWorker>();
    if (role->work_place) role->work_place->OnWorkerChangeWorkState(role);
    role->SetTWorkingState(state);
    _ownerPawn->SetIsInStableStatus(state == WorkingState::IN_WORK);
  }
  void SetRunning(bool running) {
    if (const Ref<Worker> role = Role<Worker>()) role->SetRunning(running);
  }
};

// The bus and the courier

class BusDriverWork : public JobGoal {
 public:
  explicit BusDriverWork(Person owner) : JobGoal(owner, "bus_driver_work") {}

  float GetTrendVal() override { return IsWorkTime() ? 0.7f : 0; }
  void Schedule() override {
    JobGoal::Schedule();
    Add<BoardBus>(_ownerPawn, /*mayRide=*/true);
  }
  void Tick(float deltaTime) override {
    // Ends the job even in the middle of a leg. The role may still be running then, and that is
    // what EndBusDriveWork looks for.
    if (!IsWorkTime()) return Finish();
    if (NeedsNextRound(deltaTime)) Add<BusLeg>(_ownerPawn);
  }
};

class EndBusDriveWork : public JobGoal {
 public:
  explicit EndBusDriveWork(Person owner) : JobGoal(owner, "end_bus_drive_work") {}

  // Due once the hours are over while the role still runs. The last step of Schedule clears that
  // flag, which drops the rating back to -1 and so keeps the goal from repeating.
  float GetTrendVal() override {
    const Ref<BusDriverWorker> role = Role<BusDriverWorker>();
    return role && role->Running() && !IsWorkTime() ? 0.9f : -1;
  }
  void Schedule() override {
    JobGoal::Schedule();
    const Ref<BusDriverWorker> role = Role<BusDriverWorker>();
    WalkTo(role->GetEndStationPos());
    // Runs after the walk to the end station: the passengers get off first, then the bus stops,
    // and the running flag goes last because it is what keeps this goal's rating up.
    Do([this, role] {
      role->ForceAllPassengerDownCar();
      _ownerPawn->SetRunBus(false);
      role->SetRunning(false);
    });
  }
};

class DeleveryManWork : public JobGoal {
 public:
  explicit DeleveryManWork(Person owner) : JobGoal(owner, "delevery_man_work") {}

  float GetTrendVal() override { return IsWorkTime() ? 0.7f : 0; }
  void OnEnter() override { DeleveryTrip::SetOnDuty(*_ownerPawn, true); }
  void OnExit() override { DeleveryTrip::SetOnDuty(*_ownerPawn, false); }
  // Without an order no child goal is added, and the search is repeated when the next round is
  // due. The end of the hours is not tested here; it shows only in the rating.
  void Tick(float deltaTime) override {
    if (NeedsNextRound(deltaTime) && DeleveryTrip::FindOrder(*_ownerPawn)) Add<DeleveryTrip>(_ownerPawn);
  }
};

// Selling in the street: beside its vehicle, with the lines of a list on the blackboard

class StreetSelling : public JobGoal {
 public:
  // Needs both the right week day and the opening hours. Tick asks for the hours alone, so a week
  // day that changes at midnight does not make a running sale finish itself.
  float GetTrendVal() override { return IsToday(_week_day_list) && IsOpen() ? 0.6f : 0; }
  void OnEnter() override { SetRunning(true); }
  void OnExit() override { SetRunning(false); }
  void Schedule() override {
    JobGoal::Schedule();
    _ownerPawn->CheckAndDownVehicle();
    Add<PeopleGotoGoal>(_ownerPawn, PointOf(_landMarkId), /*useVehicle=*/true, _stayInVehicle);
  }
  void Tick(float deltaTime) override {
    if (!IsOpen()) return Finish();
    if (!NeedsNextRound(deltaTime)) return;
    // A seller who stays in the vehicle, or has none, pauses on the spot. Any other walks back
    // beside the vehicle before each line.
    if (_stayInVehicle || !OwnVehicle())
      Wait(1, 3);
    else
      WalkTo(Beside(OwnVehicle()));
    // The list is looked up when the step runs, so a change on the blackboard counts from the next
    // line on. A missing or empty list leaves the seller silent, but the rounds go on.
    Do([this] {
      const auto* lines = _ownerPawn->TGoalAgent()->GetBlackBoardVal<std::vector<std::string>>(_talkKey);
      if (lines && !lines->empty()) _ownerPawn->ShowDialogCloud(Random::OneOf(*lines), 3);
    });
    Wait(3, 6);
  }

 protected:
  // The entry must have a landmark and a list of week days, while "stay_in_vehicle" may be left
  // out and then counts as false.
  StreetSelling(Person owner, const char* goalId, const char* talkKey, const Json& entry)
      : JobGoal(owner, goalId),
        _talkKey(talkKey),
        _landMarkId(entry.At("land_mark_id").AsText()),
        _stayInVehicle(entry.Get("stay_in_vehicle", false)) {
    for (const Json& day : entry.At("week_day_list").Items()) _week_day_list.push_back(day.AsInt());
  }
  virtual bool IsOpen() const = 0;

 private:
  // Kept as a bare pointer, so the text must outlive the goal. Both subclasses pass a literal.
  const char* _talkKey;
  std::string _landMarkId;
  bool _stayInVehicle;
  std::vector<int> _week_day_list;
};

// Takes its hours from its own goal list entry, unlike SalesManWork, which follows the work time
// on the blackboard.
class VehicleStallWork : public StreetSelling {
 public:
  VehicleStallWork(Person owner, const Json& entry)
      : StreetSelling(owner, "vehicle_stall", "stall_talk_list", entry), _time_section(WindowOf(entry)) {}

 private:
  bool IsOpen() const override { return IsNow(_time_section); }
  SimpleTimeSection _time_section;
};

class SalesManWork : public StreetSelling {
 public:
  SalesManWork(Person owner, const Json& entry)
      : StreetSelling(owner, "salesman_work", "salesman_talk_list", entry) {}

 private:
  bool IsOpen() const override { return IsWorkTime(); }
};

// The boatman

class YizhichenDock : public JobGoal {
 public:
  YizhichenDock(Person owner, const Json& entry)
      : JobGoal(owner, "yizhichen_dock"),
        _time_section(WindowOf(entry)),
        _landmarkId(entry.At("land_mark_id").AsText()) {
    // Mooring is over long before the hours are, so the end of the child goals must not end this
    // goal.
    _childGoalFinishedIsFinished = false;
  }

  float GetTrendVal() override { return IsDue() ? 0.5f : 0; }
  void Schedule() override {
    JobGoal::Schedule();
    Add<MoorAtDock>(_ownerPawn, _landmarkId);
  }
  void Tick(float deltaTime) override {
    JobGoal::Tick(deltaTime);
    if (!IsDue()) return Finish();
    // Repeated on every tick after mooring, to hold the boat in place until the hours end or a
    // trip begins.
    if (CheckIsFinishedChildGoals()) _ownerPawn->StopMove();
  }

 private:
  // Turns false as soon as a trip starts, which finishes the mooring just when BoatTrip begins to
  // rate 1. The two goals thus don't compete for the boat.
  bool IsDue() const {
    const Ref<Yizhichen> role = Role<Yizhichen>();
    return IsNow(_time_section) && role && !role->IsInTransporting();
  }

  SimpleTimeSection _time_section;
  std::string _landmarkId;
};

// The same trip as the interrupting goal, but under the id that the goal list uses; the base class
// sets "yizhichen_transport_goal".
struct BoatTrip : YizhichenTransport {
  explicit BoatTrip(Person owner) : YizhichenTransport(owner) { _goalID = "yizhichen_transport"; }
};

// At a work place: coming, being there and leaving are goals of their own

class GotoStaticWorkPlace : public JobGoal {
 public:
  explicit GotoStaticWorkPlace(Person owner) : JobGoal(owner, "goto_static_work_place") {}

  // First part of a cycle that runs on the role's working state: this goal sets IN_WORK on
  // arrival, the work goals need that state, and OutStaticWorkPlace sets OUT_OF_WORK again. The
  // holiday list is optional, and without it no day is free.
  float GetTrendVal() override {
    const auto* holidays = _ownerPawn->TGoalAgent()->GetBlackBoardVal<std::vector<int>>("holiday");
    return IsWorkTime() && Is(WorkingState::OUT_OF_WORK) && !(holidays && IsToday(*holidays)) ? 0.7f : -1;
  }
  void Schedule() override {
    JobGoal::Schedule();
    if (!Role<SimpleWorker>()) return Fail();
    RideTo(Role<SimpleWorker>()->WorkScenePosPair());
    // The state changes on arrival and not before, so a journey that breaks off leaves the person
    // out of work and this goal can be chosen again.
    Do([this] { SetWorkingState(WorkingState::IN_WORK); });
  }
};

class OutStaticWorkPlace : public JobGoal {
 public:
  explicit OutStaticWorkPlace(Person owner) : JobGoal(owner, "out_static_work_place") {}

  float GetTrendVal() override {
    const auto order = _ownerPawn->ThisRunningDeleveryOrder();
    // Keeps the person on duty past the hours while the player is the worker on the running order.
    if (order && PawnManager::instance->CheckIsPlayer(order->_worker_uuid)) return -1;
    return Is(WorkingState::IN_WORK) && !IsWorkTime() ? 1 : -1;
  }
  // Leaving needs no steps of its own, so everything happens on entry and the goal finishes at
  // once. GetTrendVal has already made sure of the role, which SetWorkingState relies on.
  void OnEnter() override {
    SetWorkingState(WorkingState::OUT_OF_WORK);
    Finish();
    _ownerPawn->TGoalAgent()->SetBlackBoard("in_work_place", false);
  }
};

class SimpleStaticWork : public JobGoal {
 public:
  explicit SimpleStaticWork(Person owner) : JobGoal(owner, "simple_static_work") {}

  // Just below the 1 of OutStaticWorkPlace, so that leaving outranks working once the hours are
  // over.
  float GetTrendVal() override { return Is(WorkingState::IN_WORK) ? 0.99f : -1; }
  void Tick(float deltaTime) override {
    // Comes before the round check, so customers are greeted during a walk or a wait too.
    WelcomeCustomer();
    if (!NeedsNextRound(deltaTime)) return;
    if (!Role<SimpleWorker>()->IsRandomRound()) {
      Add<SitInWorkPlace>(_ownerPawn);
      return Wait(30, 60);
    }
    const BaseScene& room = *_ownerPawn->Scene();
    const WorldRect area = room.Area();
    // Picks a point in the middle 40 percent of the room, away from the walls: with area.x 10 and
    // a width of 20, x lies between 16 and 24. The height stays that of the worker.
    WalkTo(ScenePosPair(room.SceneId(), Vec3(area.x + area.width * Random::Real(0.3f, 0.7f), Position().y)));
    Wait(5, 20);
  }
};

class QinhangWork : public JobGoal {
 public:
  explicit QinhangWork(Person owner) : JobGoal(owner, "qin_hang_work") {}

  float GetTrendVal() override { return Is(WorkingState::IN_WORK) ? 1 : -1; }
  void Tick(float deltaTime) override {
    if (NeedsNextRound(deltaTime)) Add<MusicShopRound>(_ownerPawn);
  }
};

class HaigeGoWork : public JobGoal {
 public:
  explicit HaigeGoWork(Person owner) : JobGoal(owner, "haige_go_work") {}

  float GetTrendVal() override { return IsWorkTime() ? 0.7f : -1; }
  void Schedule() override {
    JobGoal::Schedule();
    if (!Role<SimpleWorker>()) return Fail();
    SitOn(NamedItem<SII_HoldPeople>("lihuawan_bar"));
    // Duty begins when the seat is reached, whereas OnExit clears it even if the person never got
    // that far.
    Do([this] { SetOnDuty(true); });
  }
  void Tick(float deltaTime) override {
    // One wait follows another, so the goal does not finish by itself; after work time its rating
    // falls to -1.
    if (NeedsNextRound(deltaTime)) Wait(10, 20);
  }
  void OnExit() override { SetOnDuty(false); }

 private:
  void SetOnDuty(bool isOnDuty) {
    SetRunning(isOnDuty);
    _ownerPawn->SetIsInStableStatus(isOnDuty);
  }
};

// The musician

// Song after song, for as long as `playsOn` says after each.
class PlayGuitarShow : public PeopleGoal {
 public:
  PlayGuitarShow(Person owner, std::function<bool()> playsOn)
      : PeopleGoal(owner, "play_guitar_show"), _playsOn(std::move(playsOn)) {}

  void Schedule() override {
    PeopleGoal::Schedule();
    if (!_hand_ji_ta.Take(_ownerPawn)) Fail();
  }
  void Tick(float deltaTime) override {
    if (!NeedsNextRound(deltaTime)) return;
    // The first song is played without asking. After that the question comes between songs, so no
    // song is cut short by it.
    if (this_song_idx > 0 && !_playsOn()) return Finish();
    const std::vector<std::string>& songs = Role<Fuyue>()->_thisDaySongs;
    if (songs.empty()) return Fail();
    // The index is raised before use: three songs play in the order 1, 2, 0, 1, and a single song
    // repeats as 0. The check above keeps the modulo from dividing by zero.
    Add<PlayGuitar>(_ownerPawn, songs[++this_song_idx % songs.size()]);
  }
  void OnExit() override { _hand_ji_ta.PutAway(); }
  // A show that fails must give up the guitar as well.
  void OnFailed() override { OnExit(); }

 private:
  std::function<bool()> _playsOn;
  size_t this_song_idx = 0;
  HandProp _hand_ji_ta{Campfire::kGuitar, HandedItem::BODY_HAND_};
};

class FuyuePlayGuitarInLihuawan : public JobGoal {
 public:
  explicit FuyuePlayGuitarInLihuawan(Person owner) : JobGoal(owner, "fuyue_play_guitar_in_lihuawan") {}

  float GetTrendVal() override {
    // A show under way keeps its rating without another look at the task, the evening or the
    // working state, as long as no work effect is on. Whether it goes on is then decided by
    // PlaysOn between the songs.
    if (IsRunning() && !InGameManager::instance->DurationEffectMgr().IsInWork()) return 0.9f;
    const Ref<Fuyue> role = Role<Fuyue>();
    const bool isDue = role && role->ThisShowTask() && ClockManager::instance->IsEvening();
    return isDue && Is(WorkingState::OUT_OF_WORK) ? 0.9f : -1;
  }
  void Schedule() override {
    JobGoal::Schedule();
    RideTo(PointOf(Campfire::kArrival));
    WalkTo(PointOf(Campfire::kStage));
    // Opens the campfire when the musician is on stage. Listeners go by Campfire::IsOpen, so
    // opening it earlier would draw them to an empty stage.
    Do([] { Campfire::Open(); });
    Add<PlayGuitarShow>(_ownerPawn, [this] { return PlaysOn(); });
  }
  void OnExit() override { Campfire::Close(); }
  // The campfire must close after a failure too, or the listeners would go on waiting at it.
  void OnFailed() override { OnExit(); }

 private:
  bool PlaysOn() const {
    const int hour = Clock().Hour();
    // Both hours are included: at 22:59 one more song may still begin and run past 23:00. Rain
    // stops the show at the next break between songs.
    return hour >= 17 && hour <= 22 && Is(WorkingState::OUT_OF_WORK) &&
           InGameManager::instance->WeatherMgr().TWeather() != WeatherType::RAIN_;
  }
};

// The text is the name used in goal lists and need not match the goal's own id:
// "vehicle_stall_work" creates a goal with the id "vehicle_stall".
const GoalKind jobGoals[] = {
    PeopleGoalKind<BusDriverWork>("bus_driver_work"),
    PeopleGoalKind<EndBusDriveWork>("end_bus_drive_work"),
    PeopleGoalKind<DeleveryManWork>("delevery_man_work"),
    PeopleGoalKind<VehicleStallWork>("vehicle_stall_work"),
    PeopleGoalKind<SalesManWork>("salesman_work"),
    PeopleGoalKind<YizhichenDock>("yizhichen_dock"),
    PeopleGoalKind<BoatTrip>("yizhichen_transport"),
    PeopleGoalKind<GotoStaticWorkPlace>("goto_static_work_place"),
    PeopleGoalKind<OutStaticWorkPlace>("out_static_work_place"),
    PeopleGoalKind<SimpleStaticWork>("simple_static_work"),
    PeopleGoalKind<QinhangWork>("qin_hang_work"),
    PeopleGoalKind<HaigeGoWork>("haige_go_work"),
    PeopleGoalKind<FuyuePlayGuitarInLihuawan>("fuyue_play_guitar_in_lihuawan"),
};

}  // namespace

}  // namespace seaside
