// The hobbies of townspeople.
#include "ai/MusicGoals.h"
#include "ai/schedules/ScheduleEntry.h"
#include "characters/state/PlayerState.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "social/roles/NoticeBoardRoles.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside::schedules {

namespace {

using Person = Ref<AIController>;

// Chats. They come about by two schedules naming one landmark at one time.

class Chat : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 private:
  void PlanRound() override {
    // A draw up to 0.8 gives a quiet round of 360 to 720 game seconds; only a higher one brings a
    // laugh.
    if (Random::Real() <= 0.8f) return WaitGameSeconds(360, 720);
    Pose(SecondPawnState::Laugh);
    WaitGameSeconds(120, 300);
    Pose(SecondPawnState::None);
  }
  // The entry may end in the middle of a laugh, before the queued step that clears the pose has
  // run.
  void Leave() override { _ownerPawn->SetSecondPState(SecondPawnState::None); }
};

// Stands anywhere in the landmark and faces its middle.
class FengtanqiaoChatGoal : public Chat {
 public:
  using Chat::Chat;

 private:
  void PlanArrival() override {
    GoToLandMark();
    // Faces the middle only after the walk, because the direction depends on where the townsperson
    // has come to stand.
    Do([this] { Face(LandMark(_landmarkId)->SPP().pos.x); });
  }
};

// Stands at one end of the landmark and faces the other.
class EveningChatGoal : public Chat {
 public:
  // Two rows with opposite "faces_left" values make a pair: the one who faces left stands at the
  // right end, the other at the left end.
  EveningChatGoal(Person owner, const Json& row)
      : Chat(owner, row), _facesLeft(row.At("faces_left").AsBool()) {}

  void Tick(float deltaTime) override {
    Chat::Tick(deltaTime);
    // Set anew on each tick after the base class has had its turn, so a turn made there doesn't
    // last. Before the arrival the walk decides the direction.
    if (_hasArrived) _ownerPawn->SetIsLeft(_facesLeft);
  }

 private:
  void PlanArrival() override {
    // Cleared before the walk is queued, so that a repeated arrival doesn't force the direction on
    // the way.
    _hasArrived = false;
    if (const Ref<AILandMark> place = LandMark(_landmarkId))
      WalkTo(_facesLeft ? place->SPP_Right() : place->SPP_Left());
    Do([this] { _hasArrived = true; });
  }

  bool _facesLeft, _hasArrived = false;
};

// To and fro between the "landmark" and the one at the other "end"

class Laps : public ScheduleEntry {
 public:
  Laps(Person owner, const Json& row) : ScheduleEntry(owner, row), _endId(row.At("end").AsText()) {}

 private:
  // A round ends at `_endId`, so the first walk of the next round is the way back. Together the
  // two walks make a full lap.
  void PlanRound() override {
    WalkTo(PointOf(_landmarkId));
    WalkTo(PointOf(_endId));
  }

  std::string _endId;
};

class ExerciseGoal : public Laps {
 public:
  using Laps::Laps;

 private:
  // Takes effect at once, before the first lap, and lasts until Leave() cancels it.
  void PlanArrival() override { _ownerPawn->AISpeedUp(); }
  void Leave() override { _ownerPawn->AICancelSpeedUp(); }
};

class RacingGoal : public Laps {
 public:
  using Laps::Laps;

 private:
  void PlanArrival() override {
    const Ref<VehicleBase> vehicle = OwnVehicle();
    // Without a vehicle of their own, townspeople get no arrival steps, and the laps remain as
    // they are in Laps.
    if (!vehicle) return;
    WalkTo(vehicle->GetScenePosPair());
    Do([this, vehicle] { vehicle->PawnDriveCar(_ownerPawn); });
  }
  void Leave() override { _ownerPawn->CheckAndDownVehicle(); }
};

// In peace

class FishingGoal : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 protected:
  void PlanArrival() override {
    _ownerPawn->CheckAndDownVehicle();
    PlanSetOut();
  }
  // Kept apart from PlanArrival() so that DriveVehicleHomeAndFishing can use it without getting
  // off the vehicle first. The rod is taken only after the walk.
  void PlanSetOut() {
    WalkTo(PointOf(_landmarkId));
    Do([this] { _hand_item.Take(_ownerPawn); });
  }

 private:
  // Waits first, because the arrival has already led to the landmark.
  void PlanRound() override {
    WaitGameSeconds(1200, 2400);
    WalkTo(PointOf(_landmarkId));
  }
  void Leave() override { _hand_item.PutAway(); }

  HandProp _hand_item{"hand_yu_gan", HandedItem::BODY_HAND_};
};

class DriveVehicleHomeAndFishing : public FishingGoal {
 public:
  using FishingGoal::FishingGoal;

 private:
  // Doesn't call the base version, which would get off the vehicle before the ride home.
  // `_isInFree` is set only once that ride is over, and then the walk to the fishing place begins.
  void PlanArrival() override {
    RideTo(_ownerPawn->Player()->ThisHomePos());
    Do([this] { _isInFree = true; });
    PlanSetOut();
  }
};

class MorningBeachMeditateGoal : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 private:
  void PlanArrival() override { WalkTo(PointOf(_landmarkId)); }
  void PlanRound() override {
    // About 115 days of 86,400 seconds, so in practice the round doesn't end by itself. No step
    // clears the pose; that is left to Leave().
    constexpr int kForEver = 10000000;
    _ownerPawn->StopMove();
    _ownerPawn->SetIsLeft(false);
    Pose(SecondPawnState::Meditate);
    Add<WaitGameSecondsGoal>(kForEver);
  }
  void Leave() override { _ownerPawn->SetSecondPState(SecondPawnState::None); }
};

// Sits on the chair, or sleeps in the bed, that "item" names.
class SitGoal : public ScheduleEntry {
 public:
  SitGoal(Person owner, const Json& row) : ScheduleEntry(owner, row), _seatId(row.At("item").AsText()) {}

 private:
  void PlanArrival() override { SitOn(NamedItem<SII_HoldPeople>(_seatId), _mayRide); }
  // Once seated, there is nothing to plan. Otherwise the item is looked up again and tried each
  // round, with 120 to 300 game seconds between the attempts, so a seat that was occupied can
  // still be taken later.
  void PlanRound() override {
    if (_ownerPawn->HoldPeopleItem()) return;
    SitOn(NamedItem<SII_HoldPeople>(_seatId));
    WaitGameSeconds(120, 300);
  }

  std::string _seatId;
};

// Evenings at the beach

class BeachDiceGoal : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 private:
  void PlanArrival() override { GoToLandMark(); }
  void PlanRound() override {
    if (_ownerPawn->HoldPeopleItem()) return;
    // Needs no wait, as the next round finds the townsperson seated and returns above. Without a
    // free seat, the search is repeated after 300 to 600 game seconds.
    if (const Ref<SII_HoldPeople> seat = EmptyBarSeat()) return TakeSeat(seat);
    WalkTo(PointOf(_landmarkId));
    WaitGameSeconds(300, 600);
  }
};

// Plays the day's songs at the campfire, and always ends a song that has begun.
class GuitarShowGoal : public ScheduleEntry {
 public:
  using ScheduleEntry::ScheduleEntry;

 private:
  void PlanArrival() override {
    // Somebody who is on the stage already opens the show without a trip. Others ride to the
    // arrival point and walk the rest.
    if (!IsAt(Campfire::kStage)) {
      RideTo(PointOf(Campfire::kArrival));
      WalkTo(PointOf(Campfire::kStage));
    }
    Do([this] { Open(); });
  }
  void Open() {
    Campfire::Open(
        CommonOption("加入舞蹈", [] { UIManager::instance->ShowPanel(UIPanelIndex::DancePlayPanel); }));
    if (!IsRunning()) return;  // opening the campfire has ended this goal, because it was too late
    // Comes after the test above, so that a goal that has ended doesn't take the guitar out.
    _hand_ji_ta.Take(_ownerPawn);
    const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
    // The message is for a player who is elsewhere; at the beach itself, or without a current
    // scene, it is left out.
    if (scene && scene->SceneId() != "scene_lihuawan")
      CommonUIUtils::AddQuickMsg("<color=yellow>篝火舞会已经在梨花湾海滩开始了...</color>");
  }
  void PlanRound() override {
    constexpr int kPause = 240;
    // Other goals may take over during the pause, and the flag is withdrawn just before the song.
    // The next round grants it again, which is why a song is played to its end.
    _canChangeToOtherGoal = true;
    const Ref<Fuyue> role = Role<Fuyue>();
    // Returns with the flag still true, so the entry can be left once its time is over. The test
    // for an empty list also protects the `%` below from a division by zero.
    if (!IsNow(_time_section) || !role || role->_thisDaySongs.empty()) return;
    CallOut();  // nobody can talk to her while she plays
    Add<WaitGameSecondsGoal>(kPause);
    Do([this] { _canChangeToOtherGoal = false; });
    // The index only grows, and the remainder wraps it: with 3 songs, the rounds play 0, 1, 2 and
    // then 0 again. It advances when the song is planned, not when it ends.
    Add<PlayGuitar>(_ownerPawn, role->_thisDaySongs[this_song_idx++ % role->_thisDaySongs.size()]);
  }
  void Leave() override {
    Campfire::Close();
    _hand_ji_ta.PutAway();
  }

  size_t this_song_idx = 0;
  HandProp _hand_ji_ta{Campfire::kGuitar, HandedItem::BODY_HAND_};
};

// Links the names of entries to their classes. SitGoal stands here under two names, because the
// item decides whether one sits or sleeps. Chat and Laps are missing, as they serve only as bases.
const EntryKind pastimeEntries[] = {
    EntryKind::Of<FengtanqiaoChatGoal>("FengtanqiaoChatGoal"),
    EntryKind::Of<EveningChatGoal>("EveningChatGoal"),
    EntryKind::Of<ExerciseGoal>("ExerciseGoal"),
    EntryKind::Of<RacingGoal>("RacingGoal"),
    EntryKind::Of<FishingGoal>("FishingGoal"),
    EntryKind::Of<DriveVehicleHomeAndFishing>("DriveVehicleHomeAndFishing"),
    EntryKind::Of<MorningBeachMeditateGoal>("MorningBeachMeditateGoal"),
    EntryKind::Of<SitGoal>("SitGoal"),
    EntryKind::Of<SitGoal>("SleepGoal"),
    EntryKind::Of<BeachDiceGoal>("BeachDiceGoal"),
    EntryKind::Of<GuitarShowGoal>("GuitarShowGoal"),
};

}  // namespace

}  // namespace seaside::schedules
