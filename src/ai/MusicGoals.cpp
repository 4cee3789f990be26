/*
 * Lets townspeople play music and gives them rounds of listening beside a fire. A piece is planned
 * as a chain: the clip is requested, a waiting goal holds until it is loaded, and a last step
 * starts it on the instrument's AudioSource. While it plays, the volume follows the distance to
 * the player, and on leaving, the source gets its own volume back and the clip's handle is
 * released. The guitar and piano goals add how the instrument is found and how long the goal lasts
 * compared with the clip. The campfire is a town activity that can be opened, closed and queried.
 */
#include "ai/MusicGoals.h"

#include "ai/ActivityGoals.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/AsyncHandleManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_Furnace.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/tools/HI_Guitar.h"
#include "tasks/events/TownActivityManager.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItemID.h"

#include <algorithm>

namespace seaside {

namespace {

// Null means that the manager has no entry for the handle, or that the entry carries no load. That
// differs from a load which exists but isn't done.
std::shared_ptr<SoundLoad> LoadOf(const std::shared_ptr<AsyncResHandle>& handle) {
  const auto entry = AsyncHandleManager::instance->FindAsyncRes(handle);
  return entry ? entry->_handle : nullptr;
}

}  // namespace

void WaitHandlerSuccessGoal::Tick(float) {
  const auto load = LoadOf(_handler);
  // An unfinished load is the one case that keeps waiting. A missing load, or a finished one
  // without a sound, fails below.
  if (load && !load->isDone) return;
  if (load && load->sound)
    Finish();
  else
    Fail();
}

// One piece

void PlayMusic::PlanPiece(Ref<Object> instrument, float secondsBeyondItsEnd) {
  _music_handle = AsyncHandleManager::instance->CreateAsyncRes(_music_id, _ownerPawn, nullptr);
  Add<WaitHandlerSuccessGoal>(_music_handle);
  // Reads the load without a check, which rests on the waiting goal before it: that goal finishes
  // only once there is a sound.
  Do([=, this] {
    const auto clip = LoadOf(_music_handle)->sound;
    // The wait is set before the search for a source, so a piece without one still takes its full
    // time, silently. A clip of 60 seconds lasts 57 for the guitar (-3) and 63 for the piano (+3).
    Wait(clip->Seconds() + secondsBeyondItsEnd);
    _source = instrument ? instrument->GetBelow<AudioSource>(Inactive::Include) : nullptr;
    if (!_source) return;
    // Tick scales from this stored value. Scaling the current volume instead would shrink it
    // further with each frame.
    _ownVolume = _source->Volume();
    _source->SetVolume(_ownVolume * Loudness());
    _source->SetClip(clip);
    _source->SetLooping(false);
    _source->Play();
  });
}

// Gives 1 within 8 units of the player, 0 from 24 units on, and a straight line between: at 12
// units (24 - 12) / 16 = 0.75. If the player is in another place it is 0, whatever the coordinates
// say.
float PlayMusic::Loudness() {
  constexpr float kFullWithin = 8, kSilentBeyond = 24;
  const Ref<BaseScene> scene = _ownerPawn->Scene();
  if (!scene || !scene->HasPawn(Hero())) return 0;
  const float distance = std::abs(PlayerPosition().x - Position().x);
  return std::clamp((kSilentBeyond - distance) / (kSilentBeyond - kFullWithin), 0.f, 1.f);
}

void PlayMusic::Tick(float deltaTime) {
  PeopleGoal::Tick(deltaTime);
  if (_source) _source->SetVolume(_ownVolume * Loudness());
}

// Failing leads here too, through OnFailed. The exchange empties _source, so a second call doesn't
// touch a source that somebody else may be using by then.
void PlayMusic::OnExit() {
  if (const Ref<AudioSource> source = std::exchange(_source, nullptr)) {
    source->SetClip(nullptr);
    source->SetVolume(_ownVolume);
  }
  AsyncHandleManager::instance->ReleaseAsyncRes(std::exchange(_music_handle, nullptr));
}

void PlayGuitar::Schedule() {
  PlayMusic::Schedule();
  // The guitar has to be in the body hand before this goal starts; the goal doesn't fetch one.
  const Ref<HandedItem> held = _ownerPawn->BodyHandItem();
  if (!held || !held->Host().Get<HI_Guitar>()) return Fail();
  PlanPiece(held->Host(), -3);
}

void PlayGuitar::OnEnter() {
  // Besides being the centre of the movement, a set _start_pos records that the show has begun,
  // which OnExit relies on.
  _start_pos = Position();
  _ownerPawn->SetIsInFlowing(true);
  _ownerPawn->SetSecondPState(SecondPawnState::Guitar);
  Send(MESSAGE_TYPE::ON_GUITAR_SHOW_STARTED);
}

void PlayGuitar::Tick(float deltaTime) {
  constexpr float kBeat = 0.5f;
  PlayMusic::Tick(deltaTime);
  acc_tick_time += deltaTime;
  if (acc_tick_time < kBeat || !_start_pos) return;
  // Keeps the remainder, so the beat stays even when frames are uneven. With a chance of 0.1 for
  // each half second, the player moves about once in five seconds.
  acc_tick_time -= kBeat;
  // The offset is taken from the starting point, not from the present position, so repeated moves
  // can't drift more than one unit away.
  if (Random::Chance(0.1f)) _ownerPawn->SetTargetPos(*_start_pos + Vec3(Random::Real(-1, 1), 0));
}

void PlayGuitar::OnExit() {
  PlayMusic::OnExit();
  // Without a start there is no pose to undo and no finish to announce. Clearing the value also
  // keeps a second call from announcing it twice.
  if (!std::exchange(_start_pos, {})) return;
  _ownerPawn->SetSecondPState(SecondPawnState::None);
  _ownerPawn->SetIsInFlowing(false);
  Send(MESSAGE_TYPE::ON_GUITAR_SHOW_FINISHED);
}

void PlayPiano::Schedule() {
  PlayMusic::Schedule();
  if (!_gangQin) return Fail();
  // A pianist who already sits at this piano skips the walk and goes straight on to the next
  // piece.
  if (_ownerPawn->HoldPeopleItem() != Ref<SII_HoldPeople>(_gangQin)) TakeSeat(_gangQin);
  PlanPiece(_gangQin->Host(), 3);
}

// The campfire

void Campfire::Open(std::optional<CommonOption> option) {
  constexpr int kLogs = 9;
  const Ref<SceneItemID> item = BaseSceneManager::instance->GetSceneItemID(kPlace);
  if (const Ref<SII_Bonfire> fire = item ? item->Host().Get<SII_Bonfire>() : nullptr) {
    // Leftover wood goes first, so opening again doesn't pile new logs on old ones. If the fire
    // isn't found, the activity is still added.
    fire->FuelBeg()->RemoveAllItems();
    for (int i = 0; i < kLogs; ++i)
      fire->FuelBeg()->AddItem(std::make_shared<BegItem>("hard_wood"), -1, /*canFold=*/false);
  }
  TownActivityManager::instance->AddTownActivity(kActivity, kPlace, std::move(option));
}

void Campfire::Close() { TownActivityManager::instance->RemoveTownActivity(kActivity); }

bool Campfire::IsOpen() {
  return TownActivityManager::instance->GetRunningTownActivity(kActivity) != nullptr;
}

void CampfireRound::FaceFire() {
  // Runs as a step of its own, so the direction is worked out from where the person stands after
  // the steps before it.
  Do([this] {
    if (const Ref<Object> fire = NamedItem(Campfire::kPlace)) Face(fire->Position().x);
  });
}

void CampfireRound::Schedule() {
  static constexpr PawnState kDances[] = {PawnState::buddy_0, PawnState::buddy_1, PawnState::buddy_2,
                                          PawnState::buddy_3, PawnState::buddy_4};
  PeopleGoal::Schedule();
  switch (_listen_type) {
    case SIT:
      FaceFire();
      Add<PeopleKeepState>(_ownerPawn, 10, PawnState::SitDown_1);
      return Wait(10);
    case STROLL:
      WalkTo(PointOf(Campfire::kPlace));
      FaceFire();
      return Wait(5, 10);
    case DANCE: {
      FaceFire();
      const PawnState dance = Random::OneOf(kDances);
      Add<PeopleKeepState>(_ownerPawn, Random::Real(5, 10), dance);
      // The point is picked now, while the round is planned, and so is announced to the others
      // before the dance is over.
      WalkTo(PointOf(Campfire::kPlace));
      return FaceFire();
    }
  }
}

}  // namespace seaside
