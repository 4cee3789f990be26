/*
 * Moves and animates a character, the player's or another, and carries out its tool uses. MoveTo
 * picks walking, flying or swimming for one step; OnFixedStep then compares the position with the
 * last few kept in _pos_pre_frames to find out whether the character rises, falls, has landed or
 * was moved elsewhere. While the feet collider is a trigger the character passes through
 * platforms, so the jump code has to switch it back. Tools go through SetPawnAction, which picks
 * an entry of kActions, and PlayPawnAction, which starts it; _isInAction blocks walking and
 * further uses until the use is over.
 */
#include "characters/Pawn.h"

#include "characters/PawnController.h"
#include "characters/PawnManager.h"
#include "characters/PeopleAccForceCircle.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/ClockManager.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Drawable.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/BegItem.h"
#include "player/PlayerController.h"
#include "player/SceneDector.h"
#include "player/tools/HI_DragonHead.h"
#include "player/tools/HI_Jianyigong.h"
#include "player/tools/HI_Jiaoshuihu.h"
#include "player/tools/HI_Yugan.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/Walls.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

REGISTER_COMPONENT(Pawn);

constexpr float kDeadZone = 0.1f;  // units; closer to the target it stands still
constexpr float kLeap = 3;         // units; a longer step is a change of place
constexpr float kEarshot = 10;     // units; nobody's steps are heard from further away
constexpr float kOthersSteps = 0.12f;
constexpr float kSinking = 1;  // units a second, for whoever swims up

// The seconds of the fade from an animation state to the next one.
float FadeFrom(std::string_view state, float usual) {
  // The fade depends on the state that is left, not on the one that is entered: from "chop" to
  // anything takes 0.3 seconds, whatever the caller asked for.
  static const std::pair<std::string_view, float> fades[] = {
      {"jump_finished", 0.1f}, {"reclamation", 0.3f}, {"mow", 0.3f},     {"scoop", 0.3f},
      {"chop", 0.3f},          {"mining", 0.3f},      {"forking", 0.3f}, {"proposal", 0.3f},
      {"fishing", 0.3f},       {"fishing_get", 0.3f}, {"grasp", 0.2f},   {"sweeping", 0.2f},
      {"watering", 0.2f},      {"gratitude", 0.2f}};
  for (const auto& [from, seconds] : fades)
    if (from == state) return seconds;
  return usual;
}

// What is checked before a tool is used. The first fault is what the player is told.
enum class Need { Shape, Tool, Durability };
using Needs = std::initializer_list<Need>;
// An initializer_list doesn't own its elements, so a list stored in a Swing has to be a constant
// like these. Tool must come before Durability, because the durability check dereferences the
// tool.
constexpr Needs kShapeFirst = {Need::Shape, Need::Tool, Need::Durability};
constexpr Needs kToolFirst = {Need::Tool, Need::Shape, Need::Durability};
constexpr Needs kOnlyTool = {Need::Tool, Need::Durability};

bool IsGround(const Collider& collider) {
  static const int ground = Layers::Index("Ground");
  return !collider.IsTrigger() && collider.Host().Layer() == ground;
}

void SetPlaying(const Ref<AudioSource>& source, bool plays) {
  if (source) source->SetPlaying(plays);
}

// Other people's steps fade with their distance from the player.
void SetStepVolume(const Pawn& walker, std::initializer_list<Ref<AudioSource>> steps) {
  const Ref<PlayerController> player = PawnManager::instance->MainController();
  if (!player) return;
  // The volume falls in a straight line: 0.12 beside the player, 0.06 at 5 units, and 0 from 10
  // units on.
  const float distance = Length(Vec2(walker.Host().Position() - player->Host().Position()));
  for (const Ref<AudioSource>& source : steps)
    if (source) source->SetVolume(kOthersSteps * std::max(0.f, 1 - distance / kEarshot));
}

}  // namespace

// A use of a tool that takes its time: a strike, the end of the movement, and a moment of rest.
struct Pawn::Swing {
  SecondPawnState state;
  Needs needs = kShapeFirst;
  // The three waits follow one another and are divided by the tool speed. The defaults add up to
  // 0.95 seconds at speed 1 and to 0.475 at speed 2.
  float toStrike = 0.15f, toEnd = 0.45f, toRest = 0.35f;  // seconds
  float energy = 2, fullness = 0.5f;                      // what it costs
  bool isDance = false;                                   // ignores the tool speed

  // Leaves out the check of the body's condition, so a tired or hungry dancer can still attack. It
  // takes 0.15 + 0.6 + 0.15 = 0.9 seconds at every tool speed.
  static Swing DanceAttack() {
    return {.state = SecondPawnState::Lion_Dance_Attack,
            .needs = kOnlyTool,
            .toEnd = 0.6f,
            .toRest = 0.15f,
            .energy = 1,
            .fullness = 0,
            .isDance = true};
  }
};

// Each entry has the id, the method that starts the use and, for a use that is held, the method
// that ends it and a true flag. _setAction points into this table.
const Pawn::PawnSetAction Pawn::kActions[] = {
    {"reclamation", &Pawn::Reclamation},
    {"badminition", &Pawn::Badminition},
    {"mow", &Pawn::Mow},
    {"scoop", &Pawn::Scoop},
    {"chop", &Pawn::Chop},
    {"mining", &Pawn::Mining},
    {"forking", &Pawn::Forking},
    {"poke", &Pawn::Poke},
    {"grasp", &Pawn::Grasp},
    {"sweeping", &Pawn::Sweeping},
    {"watering", &Pawn::Watering},
    {"lion_dance_attack", &Pawn::LionDanceAttack},
    {"dragon_dance_attack", &Pawn::DragonDanceAttack},
    {"fishing_get", &Pawn::Fishing_Get},
    {"shot_arrow", &Pawn::ShotArrow, &Pawn::ShotArrowFinished, true}};

void Pawn::OnWake() {
  _physics = Host().Get<Body>();
  _feet = Host().Get<BoxCollider>();
}

// Filling the history with the present position keeps the first fixed step from seeing a leap or a
// fall.
void Pawn::Init() {
  _animator->SetFloat("WalkType", _walkTypeBlend);
  _pos_pre_frames.fill(Host().Position());
  SetToolSpeed(_toolSpeed);
  if (_forceCircle) _forceCircle->Host().SetActive(false);
}

void Pawn::OnShow() { _animator->SetFloat("WalkType", _walkTypeBlend); }

void Pawn::OnFrame() {
  if (TotalGameManager::instance->IsInWaitToStartGame()) return;
  CheckWater();
  CheckFallOutOfWorld();
}

void Pawn::OnFixedStep() {
  if (TotalGameManager::instance->IsInWaitToStartGame()) return;
  // Sprint sets _hasSprinted and Swim sets _swims. Both are cleared here in each step, so
  // sprinting and the swimming sound end by themselves as soon as no move renews them.
  if (!std::exchange(_hasSprinted, false)) _controller->Player()->SetIsInPlusRun(false);
  if (const bool swims = std::exchange(_swims, false); audio_swim && audio_swim->IsPlaying() != swims)
    audio_swim->SetPlaying(swims);
  CheckFixedTickDelegates();
  if (!_controller->IsPlayer() && _pstate != PawnState::Idle) SetStepVolume(*this, {audio_foot, audio_run});
  // These three checks need the history as it was before this step; only afterwards is the oldest
  // position dropped and the present one added at the end.
  CheckArrival();
  CheckEarth();
  CheckJumpState();
  std::rotate(_pos_pre_frames.begin(), _pos_pre_frames.begin() + 1, _pos_pre_frames.end());
  _pos_pre_frames.back() = Host().Position();
  checkAction();
  CheckAttacked();
}

// Pose and facing

void Pawn::changeAnimationState(std::string_view state, int layer, float seconds) {
  // Layer 0 shows the pose of the body, layer 1 the use of a tool. Each remembers its own state,
  // so asking again for the current one doesn't restart the animation.
  std::string& current = layer == 0 ? _currentAnimationState_0 : _currentAnimationState_1;
  if (state == current) return;
  // Has to be read before the current state is overwritten in the next line.
  seconds = FadeFrom(current, seconds);
  current = state;
  _animator->CrossFade(state, seconds, layer);
}

void Pawn::SetPState(PawnState state) {
  if (state == _pstate) return;
  _pstate = state;
  // The volume is set before the steps start, else they would begin with the one from an earlier
  // distance.
  if (_controller && !_controller->IsPlayer()) SetStepVolume(*this, {audio_foot, audio_run});
  PlaySteps();
  changeAnimationState(AnimationOf(state), 0, state == PawnState::Idle ? 0.2f : 0.1f);
  _lastCheckTime = Time::instance().Now();
}

// On the sea floor they can't be heard.
void Pawn::PlaySteps() {
  const bool walks = _pstate == PawnState::Walk || _pstate == PawnState::Walk_Reverse;
  SetPlaying(audio_foot, walks && !_isHeadInWater);
  SetPlaying(audio_run, _pstate == PawnState::Run && !_isHeadInWater);
}

void Pawn::SetSecondPState(SecondPawnState state) {
  if (state == _secondPState) return;
  _secondPState = state;
  changeAnimationState(AnimationOf(state), 1, 0.1f);
}

// Brings the idle animation back when layer 0 shows something else although the pose is Idle;
// SetPState can't do that, as it ignores an unchanged pose. Moves and changes of pose restart the
// one-second wait.
void Pawn::checkAction() {
  const double now = Time::instance().Now();
  if (now - _lastCheckTime <= 1) return;
  _lastCheckTime = now;
  if (_pstate == PawnState::Idle) changeAnimationState("idle", 0, 0.1f);
}

// A locked facing leaves _isleft as it is, and Face relies on that to notice a backward move. For
// somebody held in another pose than Idle the side is noted but the picture isn't mirrored.
void Pawn::SetIsLeft(bool isLeft) {
  if (_controller->LockIsLeft()) return;
  _isleft = isLeft;
  const Ref<SII_HoldPeople> holder = _controller->HoldPeopleItem();
  if (holder && holder->HoldPState() != PawnState::Idle) return;       // who sits or lies can't turn
  Host().SetLocalScale({isLeft ? 1.f : -1.f, Host().LocalScale().y});  // unmirrored, a person faces left
}

void Pawn::SetWalkBlend(float blend) { _animator->SetFloat("WalkBlend", _walkBlend = blend); }
void Pawn::SetSpeedUpBlend(float blend) { _animator->SetFloat("SpeedUpBlend", _speedUpBlend = blend); }
void Pawn::SetAim(float rise) { _animator->SetFloat("Aim", rise); }
// The animation and the waits in PlaySwing follow the same number, which is why they stay in step.
// PlaySwing divides by it, so it must not be 0.
void Pawn::SetToolSpeed(float speed) { _animator->SetFloat("ToolSpeed", _toolSpeed = speed); }

void Pawn::SetHand(Ref<HandedItem>& slot, Ref<HandedItem> item, Ref<Object> root) {
  // Without this return, handing over the item already held would destroy it below.
  if (item == slot) return;
  // The slot holds the new item before either of the two is told, and the old one is destroyed
  // last, after it has been taken off. An empty item just clears the hand.
  const Ref<HandedItem> before = std::exchange(slot, item);
  if (item) item->OnHand(root, _controller);
  if (!before) return;
  before->OnUnHanded(root, _controller);
  Resources().DestoryInstanceObj(before);
}

// Moving

void Pawn::MoveTo(Vec3 target) {
  const Vec3 at = Host().Position();
  const float dx = target.x - at.x;
  if (_isInJump && _isInWater) return Swim(dx, target.y - at.y);
  if (_isInJump) {
    if (std::abs(dx) > kDeadZone) MoveInAir(dx > 0 ? 1 : -1);
    return;
  }
  // During a tool use the character doesn't walk; it falls through to the switch and comes to a
  // stand.
  if (std::abs(dx) > kDeadZone && !_isInAction) return MoveOnGround(dx > 0 ? 1 : -1);
  switch (_pstate) {
    case PawnState::Walk:
    case PawnState::Run:
    case PawnState::Jump:
    case PawnState::Walk_Reverse:
    case PawnState::Run_Reverse:
      return SetPState(PawnState::Idle);
    // Other poses, such as sitting, are left alone.
    default:
      return;
  }
}

// A rising character passes through platforms, but not through slopes or the walls at the ends of a place.
void Pawn::MoveBy(Vec2 way) {
  const Vec3 at = Host().Position();
  const bool rises = _feet->IsTrigger();
  // The sideways way is shortened first, because a trigger isn't stopped by walls.
  if (rises) way.x = FreeWay(_feet->Bounds(), way.x);
  Host().SetPosition(Vec3(at.x + way.x, at.y + way.y, at.z));
  if (!rises || !IsInEarth()) return;
  // The step ended inside a slope, so it is tried again from the start, twice as high as it is
  // wide: 0.1 to the side goes with 0.2 up. If that is still in the earth, the character stays
  // where it was.
  Host().SetPosition(Vec3(at.x + way.x, at.y + 2 * std::abs(way.x), at.z));
  if (IsInEarth()) Host().SetPosition(at);
}

bool Pawn::IsInEarth() const {
  const Box body = _feet->Bounds();
  // A narrow box through the middle of the feet collider, so touching a slope with one side
  // doesn't count. Platforms are on the Ground layer as well, but only colliders tagged "ground"
  // are solid from below.
  const auto found = Physics::instance().InBox(body.Center(), {0.1f, body.Size().y});
  return std::any_of(found.begin(), found.end(), [](const Ref<Collider>& collider) {
    return IsGround(*collider) && collider->Host().Tag() == "ground";
  });
}

// Sprinting counts only for somebody who is already in a run. MoveInAir doesn't change the run
// flag, so a jump keeps the walking or running pace it began with.
float Pawn::GroundSpeed() const {
  if (!_controller->Player()->IsInRun()) return _walkSpeed;
  return _walkSpeed * (_controller->IsInputSpeedUp() ? _runSpeedPlusRatio : _runSpeedRatio);
}

void Pawn::MoveOnGround(float side) {
  PlayerState& state = *_controller->Player();
  // The run flag is set further down, so this step still uses the one from the step before.
  MoveBy({Time::kStep * side * GroundSpeed() * _val_speedRatio.MaxVal() * (_isInWater ? _waterSpeedRatio : 1),
          0});
  Face(side);
  const bool runs = _controller->IsInputNormalSpeedUp();
  state.SetIsInRun(runs);
  if (runs) {
    SetPState(_isInReverseMove ? PawnState::Run_Reverse : PawnState::Run);
    Sprint();
  } else {
    SetPState(_isInReverseMove ? PawnState::Walk_Reverse : PawnState::Walk);
  }
}

void Pawn::MoveInAir(float side) {
  if (_controller->IsInputNormalSpeedUp()) Sprint();
  MoveBy({Time::kStep * side * GroundSpeed() * _val_speedRatio.MaxVal(), 0});
  SetIsLeft(side < 0);
  _lastCheckTime = Time::instance().Now();
}

// The deep sea has a ceiling. Without this check a rising character would pass through it as through a
// platform.
static bool IsUnderRoof(const Collider& body) {
  // Looks for a collider of the Wall layer around the top edge of the body.
  static const LayerMask walls = Layers::Mask({"Wall"});
  const Box box = body.Bounds();
  return !Physics::instance().InBox({box.Center().x, box.max.y}, {0.1f, 0.6f}, 0, walls).empty();
}

void Pawn::Swim(float dx, float dy) {
  PlayerState& state = *_controller->Player();
  // Clamping makes the swimmer slow down within the last unit: with the target 0.5 to the right it
  // moves at half speed, from 1 unit on at full speed.
  const float side = std::clamp(dx, -1.f, 1.f), up = std::clamp(dy, -1.f, 1.f);
  const float stroke = _controller->IsInputSpeedUp() ? _runSpeedPlusRatio * 0.8f : 1.2f;
  if (IsUnderRoof(*_feet))
    _physics->SetVelocity({0, std::min(_physics->Velocity().y, 0.f)});
  else if (up > 0) {
    // Rising works through a force, sinking through the position: MoveBy below gets only the
    // negative part of up.
    _physics->Push({0, stroke * 9000});
    // Who leapt out of the water stays at the surface, and doesn't fall to the ground below.
    _physics->SetVelocity({_physics->Velocity().x, std::max(_physics->Velocity().y, -kSinking)});
  }
  // Close to the target the stroke ends here, before _swims is set, so the swimming sound stops.
  if (std::abs(side) <= kDeadZone && std::abs(up) <= kDeadZone) return state.SetIsInRun(false);
  _swims = true;
  MoveBy({side * Time::kStep * stroke * _walkSpeed * _val_speedRatio.MaxVal() * _waterSpeedRatio *
              (1 + state._tempAddSpeedRatio),
          std::min(up, 0.f) * Time::kStep * _downSpeedInWater * stroke});
  // Swimming straight up or down keeps the facing.
  if (std::abs(side) <= kDeadZone) return;
  Face(side);
  if (_controller->IsInputNormalSpeedUp()) Sprint();
}

void Pawn::Face(float side) {
  SetIsLeft(side < 0);
  _isInReverseMove = (side < 0) != _isleft;  // its facing may be locked
  _lastCheckTime = Time::instance().Now();
}

// Sprints if the input asks for it, else runs.
void Pawn::Sprint() {
  constexpr float kStill = 0.01f;  // whoever runs against a wall doesn't tire
  // IsInputNormalSpeedUp asks for a run, IsInputSpeedUp for a sprint on top of it.
  const bool sprints = _hasSprinted = _controller->IsInputSpeedUp();
  // Compares the newest with the oldest kept position, so a single step without progress doesn't
  // end the sprint.
  _controller->Player()->SetIsInPlusRun(
      sprints && std::abs(_pos_pre_frames.back().x - _pos_pre_frames.front().x) > kStill);
  if (sprints != _isRunBlended) _animator->SetFloat("RunBlend", (_isRunBlended = sprints) ? 1 : 0);
}

void Pawn::Jump() {
  // On land there is no second jump in the air; in water each call gives another push.
  if (_isInJump && !_isInWater) return;
  _feet->SetTrigger(true);  // platforms let it through from below
  SetTJumpState(UP);
  _physics->Hit({0, _val_jumpRatio.MaxVal() * _jumpForce * 1000});
  if (audio_jump && !_isInWater) audio_jump->PlayOnce(audio_jump->Clip());
}

void Pawn::DownJump() {
  // Solid earth is tagged "ground" and can't be dropped through, so only platforms allow this.
  const Ref<Collider> ground = GroundCollider();
  if (_isInJump || !ground || ground->Host().Tag() == "ground" || !_controller->IsPlayer()) return;
  SetTJumpState(DOWN);
  _feet->SetTrigger(true);
  // Until the ticks are over CheckJumpState can't report a landing. Otherwise the platform
  // underfoot, with hardly any fall yet, would end the drop at once.
  _isInDownJumpTick = true;
  addFixedTickDelegate(
      [this] {
        _isInDownJumpTick = false;
        _feet->SetTrigger(false);
      },
      _maxDownJumpTickCount);
}

void Pawn::addFixedTickDelegate(std::function<void()> action, int lastTickCount) {
  _allFixedTickDelegateCellList.push_back({std::move(action), lastTickCount});
}

// Goes backwards so that erasing doesn't shift entries still to be visited. The action is moved
// out and its entry erased before the call, so it may add new delegates; they go to the end and
// are first counted in the next step. A count of 1 runs in the next step.
void Pawn::CheckFixedTickDelegates() {
  for (size_t i = _allFixedTickDelegateCellList.size(); i-- > 0;) {
    if (--_allFixedTickDelegateCellList[i]._lastTickCount > 0) continue;
    const auto action = std::move(_allFixedTickDelegateCellList[i]._action);
    _allFixedTickDelegateCellList.erase(_allFixedTickDelegateCellList.begin() + static_cast<ptrdiff_t>(i));
    action();
  }
}

// After a change of place, a character in the middle of a jump would fall through the ground, and a falling
// one would keep its speed.
void Pawn::CheckArrival() {
  if (Length(Host().Position() - _pos_pre_frames.back()) < kLeap) return;
  // The whole history moves along, else the way to the new place would look like a rise or a fall.
  _pos_pre_frames.fill(Host().Position());
  if (!_isInJump) return;
  _physics->SetVelocity({});
  _feet->SetTrigger(false);
  // Falling from rest with solid feet, the character can now land in the usual way.
  SetTJumpState(DOWN);
}

// Who drops through a platform can end up inside a slope below it. This lifts it onto the slope.
void Pawn::CheckEarth() {
  // Only a fall with the feet still a trigger can end inside the earth.
  if (_jumpState != DOWN || !_feet->IsTrigger() || !IsInEarth()) return;
  _feet->SetTrigger(false);
  _physics->SetVelocity({});
  const auto rise = [this](float way) { Host().SetPosition(Host().Position() + Vec3(0, way)); };
  // Lifts by at most 12 * 0.05 = 0.6 units. Somebody 0.22 deep is free after 5 steps, 0.25 higher,
  // and then gets the extra 0.15.
  for (int i = 0; i < 12 && IsInEarth(); ++i) rise(0.05f);
  rise(0.15f);                              // so that both feet are out
  _pos_pre_frames.fill(Host().Position());  // else CheckJumpState would see a jump
}

void Pawn::CheckJumpState() {
  // Measured over the whole kept history and not one step, so slow movements add up to something
  // that can be told from standing.
  const float rise = Host().Position().y - _pos_pre_frames.front().y;
  if (!_isInJump) {
    // It walked off an edge, or sinks.
    if (rise < (_isInWater ? -0.05f : -0.2f) && !_controller->TVehicle() && !_controller->HoldPeopleItem() &&
        _controller->IsPlayer())
      SetTJumpState(DOWN);
    return;
  }
  // A fall ends when the height hardly changes and there is ground below. The second condition
  // matters in water, where a swimmer can hang still without having landed.
  if (_jumpState == DOWN && !_isInDownJumpTick) {
    if (rise > 0.1f && _isInWater) {
      SetTJumpState(UP);
      // Who swims upward again passes through platforms, as in a jump.
      _feet->SetTrigger(true);
    }
    if (std::abs(rise) < 0.1f && GroundCollider()) SetTJumpState(NONE);
  }
  // Past the highest point the feet become solid again, so that a platform just passed can be
  // landed on.
  if (_jumpState == UP && rise < -0.01f) {
    SetTJumpState(DOWN);
    _feet->SetTrigger(false);
  }
}

void Pawn::SetTJumpState(JumpState state) {
  // NONE is the ground, and _isInJump follows from the state: it is true for UP and DOWN alike, so
  // also for a plain fall or for sinking.
  const JumpState before = std::exchange(_jumpState, state);
  if (state == NONE && before == DOWN && _pstate == PawnState::Jump)  // it may sit by now
    changeAnimationState("jump_finished", 0, 0);
  if (state == NONE && before == DOWN && !_isInWater) SetPlaying(audio_land, true);
  const bool wasInJump = std::exchange(_isInJump, state != NONE);
  // Comes before the last line, because SetPState picks the animation of the pose and "jump_up" or
  // "jump_down" has to replace it.
  if (_isInJump && !wasInJump) SetPState(PawnState::Jump);
  SetShown(_body->Child("ground_shadow"), !_isInJump);
  if (_isInJump) changeAnimationState(state == UP ? "jump_up" : "jump_down", 0, 0.1f);
}

void Pawn::OnVehilceStateChanged() {
  const bool rides = static_cast<bool>(_controller->TVehicle());
  _feet->SetEnabled(!rides);
  if (const Ref<CircleCollider> aboard = Host().Get<CircleCollider>())
    aboard->SetEnabled(rides);  // so that others can talk to the rider
  // With the feet switched off, ground touched before the ride must not count any more.
  if (rides) _grounds.clear();
}

// _grounds can hold the same collider twice, once from a contact and once from a trigger. Both
// exit methods erase all its entries.
void Pawn::OnCollisionEnter(const Contact& contact) {
  if (IsGround(contact.other)) _grounds.push_back(contact.other);
}
void Pawn::OnCollisionExit(Collider&, Collider& other) { std::erase(_grounds, Ref(other)); }
// A rising character has trigger feet and makes no contacts, so the platforms it passes are noted
// here.
void Pawn::OnTriggerEnter(Collider& mine, Collider& other) {
  if (&mine == _feet.Get() && _jumpState == UP && IsGround(other)) _grounds.push_back(other);
}
void Pawn::OnTriggerExit(Collider& mine, Collider& other) {
  if (&mine == _feet.Get()) std::erase(_grounds, Ref(other));
}

void Pawn::CheckWater() {
  if (!_controller->IsPlayer()) return;
  const PlayerController& player = Hero();
  // The head comes second, so SetIsInWater still sees its state from the frame before.
  SetIsInWater(player.MainDector()->CheckHasDectedObjWithTag("water"));
  if (player.HeadDector()) SetIsHeadInWater(player.HeadDector()->CheckHasDectedObjWithTag("water"));
}

void Pawn::SetIsInWater(bool isInWater) {
  if (isInWater && !_isInWater) SetPlaying(audio_splash, true);
  _isInWater = isInWater;
  _physics->SetDrag(isInWater ? _drag_water : _drag_normal);
  // The weak pull applies only with the head under water too. SetIsHeadInWater doesn't touch
  // gravity; since CheckWater calls this method in every frame, without an early return, the
  // change follows one frame later.
  _physics->SetGravityScale(isInWater && _isHeadInWater ? _gravity_water : _gravity_normal);
  _animator->SetFloat("InWaterBlend", isInWater ? 1 : 0);
}

void Pawn::SetIsHeadInWater(bool isHeadInWater) {
  if (isHeadInWater == _isHeadInWater) return;
  _isHeadInWater = isHeadInWater;
  _lung_bubble->SetActive(isHeadInWater);
  SetPlaying(audio_inwater, isHeadInWater && _controller->IsPlayer());
  // Diving or surfacing while walking changes the sound though the pose stays the same.
  PlaySteps();
}

void Pawn::CheckFallOutOfWorld() {
  // A speed above 100 is taken as the sign of an endless fall.
  if (!_physics || Length(_physics->Velocity()) <= 100) return;
  Log::Warning("人物掉入虚空 " + _controller->Player()->PeopleName());
  BaseSceneManager& places = *BaseSceneManager::instance;
  if (const Ref<BaseScene> scene = places.GetPawnScene(_controller)) {
    for (const Ref<SceneEntrance>& entrance : places.GetAllEntrance()) {
      const Ref<SceneEntrance> to = places.GetSceneEntrance(entrance->ToEntranceId());
      // Looks for an entrance anywhere that leads into the scene the character belongs to, and
      // takes the first one found.
      if (!to || !scene->CheckPointIsInScene(to->Host().Position())) continue;
      // Without this the character would arrive at the same speed and be moved again in the next
      // frame.
      _physics->SetVelocity({});
      return places.DirectPawnChangeScene(_controller, to);
    }
  }
  Log::Error("人物落入虚空，且寻找不到任何地点传送");
}

// Nothing hurts a player who can't react, as in a cut-scene or while hours pass over a book.
void Pawn::BeAttacked(Ref<Object> attacker, float change) {
  if (!_controller->IsPlayer() || _controller->TVehicle() || _controller->LockPlayerInput() ||
      _isInAttacked || ClockManager::instance->PauseGame())
    return;
  if (_isInWater) change *= _beAttackInWaterRatio;
  const bool isFromRight = attacker->Position().x > Host().Position().x;
  _physics->Hit({isFromRight ? -_beAttackForce.x : _beAttackForce.x, _beAttackForce.y});
  // From now on further attacks are ignored, until CheckAttacked has counted up to
  // _attackedCoolTime.
  _isInAttacked = true;
  _thisAttackedCoolTime = 0;
  PlayerState& state = *_controller->Player();
  // The ratio is the part that is kept off: with 0.2, a change of -10 becomes -8.
  state.ChangeBlood(change * (1 - state._deleteAttackRatio));
}

// The character blinks while nothing can hurt it again.
void Pawn::CheckAttacked() {
  if (!_isInAttacked) return;
  _isInAttacked = _thisAttackedCoolTime < _attackedCoolTime;
  // The sine is moved from -1..1 to 0..1, so the tint swings between none and the full
  // _col_attacked. Once the time is up the share is 0, which clears the tint in the same step.
  const float share =
      _isInAttacked ? (std::sin((_thisAttackedCoolTime += Time::kStep) * _beAttackAnimSpeed) + 1) * 0.5f : 0;
  const Color& to = _col_attacked;
  Host().Get<SortingGroup>()->SetTint(
      {Lerp(1.f, to.r, share), Lerp(1.f, to.g, share), Lerp(1.f, to.b, share)});
}

// Tools

void Pawn::SetPawnAction(std::string_view actionId) {
  // An unknown id leaves the present action as it is.
  for (const PawnSetAction& action : kActions) {
    if (action._actionId != actionId) continue;
    EndPawnAction();
    _setAction = &action;
  }
}

// The tool can be put away while it is used, for example a drawn bow.
void Pawn::ClearPawnAction() {
  // Must come first, since it calls the end method through _setAction.
  EndPawnAction();
  _setAction = nullptr;
}

bool Pawn::PlayPawnAction(bool isClick, int index) {
  // A click starts the ordinary actions, and a call with isClick false only the held ones, which
  // here means the bow.
  if (!_setAction || isClick == _setAction->_isSeperateAction || _isActionRunning || _isInAction)
    return false;
  _animator->SetFloat("ActionType", index == 0 ? 0 : 1);
  if (_controller->IsPlayer()) Hero().SetLockChangeUseItemTime(0.7f);
  _isActionRunning = _setAction->_isSeperateAction;
  (this->*_setAction->_actionCallback)();
  // True only for a held action, which the caller has to end with EndPawnAction. An ordinary one
  // gives false even when its swing has begun.
  return _isActionRunning;
}

void Pawn::EndPawnAction() {
  // The flag is cleared before the call, so one start gets at most one end.
  if (std::exchange(_isActionRunning, false) && _setAction->_actionEndCallback)
    (this->*_setAction->_actionEndCallback)();
}

static bool MustSurface(const PlayerState& user) {
  return user.Controller()->OwnerPawn()->IsHeadInWater() && !user.HasOxygen();
}

// Whether a tool can be used, telling the player why not.
static bool IsReady(const Ref<HandedItem>& tool, const PlayerState& user, Needs needs) {
  for (const Need need : needs) {
    // An empty hand is refused without a message.
    if (need == Need::Tool && !tool) return false;
    if (need == Need::Shape && user.IsInAbnormalState()) {
      // Only the first matching reason is told, in the order breath, tiredness, hunger; sleepiness
      // is what remains.
      const char* why = user.IsInAsphyxia()
                            ? (MustSurface(user) ? "先浮上去喘口气吧" : "喘不上气了，先站着歇一会儿吧")
                        : user.IsInTired()  ? "太累了，吃点东西或者歇一歇吧"
                        : user.IsInHungry() ? "饿得没力气了，先吃点东西吧"
                                            : "困得睁不开眼了，先去睡一觉吧";
      return CommonUIUtils::Refuse(
          GText::GetLocalizeText("<color=red>当前身体状态异常，不能使用工具</color>") + "\n" +
          GText::GetLocalizeText(why));
    }
    // A tool without a _begItem doesn't wear out.
    if (need == Need::Durability && tool->_begItem && tool->_begItem->IsWornOut()) {
      CommonUIUtils::AddQuickMsg("<color=red>工具已损坏，不能继续使用</color>");
      return false;
    }
  }
  return true;
}

void Pawn::Consume(float energy, float fullness) {
  PlayerState& state = *_controller->Player();
  state.ConsumeToolProperty(state._val_energy, energy);
  state.ConsumeToolProperty(state._val_full, fullness);
}

// Starts a swing and returns at once, with false if it was refused. A given strike replaces the
// usual sound, and end runs after the rest.
bool Pawn::PlaySwing(const Swing& swing, std::function<void()> strike, std::function<void()> end) {
  if (_isInAction || !IsReady(_rightHandleItem, *_controller->Player(), swing.needs)) return false;
  SetSecondPState(swing.state);
  _isInAction = true;
  const float speed = swing.isDance ? 1 : _toolSpeed;
  Sequence()
      .Wait(swing.toStrike / speed)
      .Call(
          this, strike ? std::move(strike) : [this] { PlayStrike(); })
      .Wait(swing.toEnd / speed)
      .Call(this,
            [this, state = swing.state] {  // something else may have changed the pose
              if (_secondPState == state) _controller->SetSecondPState(SecondPawnState::None);
            })
      .Wait(swing.toRest / speed)
      .Call(this, [this, end = std::move(end)] {
        // Cleared before end runs, so end could start another swing.
        _isInAction = false;
        if (end) end();
      });
  // The cost is paid at the start, also if the strike hits nothing.
  Consume(swing.energy, swing.fullness);
  return true;
}

void Pawn::PlayStrike() {
  if (_actionAudio) _actionAudio->PlayOnce(Sounds::instance().Get(_clip_boxing));
}

// What a swing leaves out keeps the defaults of Swing: this one costs 1 energy and 0.5 fullness.
void Pawn::Reclamation() { PlaySwing({.state = SecondPawnState::Reclamation, .energy = 1}); }
void Pawn::Badminition() {
  PlaySwing({.state = SecondPawnState::Badminition, .energy = 0.5f, .fullness = 0.25f});
}
void Pawn::Mow() { PlaySwing({.state = SecondPawnState::Mow, .toEnd = 0.32f, .toRest = 0.28f, .energy = 1}); }
void Pawn::Scoop() { PlaySwing({.state = SecondPawnState::Scoop, .toStrike = 0.05f, .toRest = 0.15f}); }
void Pawn::Chop() { PlaySwing({.state = SecondPawnState::Chop}); }
// With the tool checked first, an empty hand stays silent even when the body's condition would be
// a reason to refuse.
void Pawn::Mining() { PlaySwing({.state = SecondPawnState::Mining, .needs = kToolFirst}); }
void Pawn::Forking() { PlaySwing({.state = SecondPawnState::Fork, .needs = kToolFirst}); }
void Pawn::Poke() {
  PlaySwing({.state = SecondPawnState::Poke, .needs = kToolFirst, .toStrike = 0.2f, .toRest = 0.4f});
}
void Pawn::Grasp() { PlaySwing({.state = SecondPawnState::Grasp, .needs = kToolFirst}); }
void Pawn::Sweeping() {
  PlaySwing({.state = SecondPawnState::Sweeping, .toRest = 0.15f, .energy = 1, .fullness = 0});
}

void Pawn::Watering() {
  // The can is taken when the swing begins and copied into both callbacks, so the water is turned
  // off on the same can even if the hand has changed by then. At tool speed 1 it flows from 0.17
  // to 0.95 seconds.
  const auto pour = [can = Ref(dynamic_cast<HI_Jiaoshuihu*>(_rightHandleItem.Get()))](bool pours) {
    if (can && can->_vfx_water) can->_vfx_water->SetActive(pours);
  };
  const auto strike = [pour] {
    PlaySound("jiao_shui");
    pour(true);
  };
  PlaySwing(
      {.state = SecondPawnState::Watering, .toStrike = 0.17f, .toEnd = 0.43f, .energy = 1, .fullness = 0},
      strike, [pour] { pour(false); });
}

void Pawn::LionDanceAttack() { PlaySwing(Swing::DanceAttack()); }

void Pawn::DragonDanceAttack() {
  const auto strike = [this] {
    // Called by hand, because a strike of one's own takes the place of the usual one.
    PlayStrike();
    if (auto* head = dynamic_cast<HI_DragonHead*>(_rightHandleItem.Get())) head->OnBeginAttack();
  };
  if (PlaySwing(Swing::DanceAttack(), strike)) PlaySound("dragon_attack");
}

void Pawn::Fishing_Get() {
  if (_isHeadInWater) return CommonUIUtils::AddQuickMsg("在水下不能钓鱼！");
  const PlayerState& state = *_controller->Player();
  if (_isInAction || !IsReady(_bodyHandleItem, state, {Need::Shape, Need::Tool})) return;
  auto* rod = dynamic_cast<HI_Yugan*>(_bodyHandleItem.Get());
  // A rod that isn't READY is passed over silently; wear is checked only after that, so its
  // message comes just when a cast was possible. The rod is known to exist here, as a durability
  // check alone requires.
  if (!rod || rod->TFishingStatus() != HI_Yugan::READY ||
      !IsReady(_bodyHandleItem, state, {Need::Durability}))
    return;
  PlayStrike();
  rod->InvokeFish();
  Consume(0.5f, 0.25f);
}

void Pawn::ShotArrow() {
  if (_isInAction || !IsReady(_leftHandItem, *_controller->Player(), kShapeFirst)) return;
  auto* bow = dynamic_cast<HI_Jianyigong*>(_leftHandItem.Get());
  // Asked last, so a refusal for another reason doesn't get as far as using an arrow.
  if (!bow || !bow->CheckAndUseArrow()) return CommonUIUtils::AddQuickMsg("没有可用的箭了");
  SetSecondPState(SecondPawnState::Shot_Arrow);
  // No timer clears this; it lasts until EndPawnAction calls ShotArrowFinished.
  _isInAction = true;
  bow->OnBeginUse();
  if (_forceCircle) _forceCircle->Host().SetActive(true);
  PlaySound("begin_shot");
  Consume(0.5f, 0.25f);
}

void Pawn::ShotArrowFinished() {
  _isInAction = false;
  SetSecondPState(SecondPawnState::None);
  // The bow may have left the hand already, but pose, lock and circle are reset all the same.
  if (auto* bow = dynamic_cast<HI_Jianyigong*>(_leftHandItem.Get())) bow->OnEndUse();
  if (_forceCircle) _forceCircle->Host().SetActive(false);
}

void Pawn::Describe(Fields& fields) {
  FIELDS(_controller, _animator, _val_speedRatio, _walkTypeBlend, _toolSpeed, _attackRatio, _walkSpeed,
         _runSpeedRatio, _oxgenUseSpeedRatio, _beAttackInWaterRatio, _runSpeedPlusRatio, _body, _forceCircle,
         _val_jumpRatio, _jumpForce, _maxDownJumpTickCount, _drag_normal, _gravity_normal, _drag_water,
         _gravity_water, _waterSpeedRatio, _downSpeedInWater, _lung_bubble, _actionAudio, _clip_boxing,
         _beAttackForce, _attackedCoolTime, _beAttackAnimSpeed, _col_attacked, _left_hand_root,
         _right_hand_root, _body_hand_root, _face_hand_root, audio_foot, audio_run, audio_jump, audio_inwater,
         audio_land, audio_splash, audio_swim);
  // These come with a getter alone, so they show the present state and offer no way to set it.
  fields.Read("_pstate", [this] { return _pstate; });
  fields.Read("_secondPState", [this] { return _secondPState; });
  fields.Read("_jumpState", [this] { return _jumpState; });
  fields.Read("_isInWater", [this] { return _isInWater; });
  fields.Read("_isHeadInWater", [this] { return _isHeadInWater; });
  fields.Read("_isInAction", [this] { return _isInAction; });
  fields.Read("_ground_collider", [this] { return GroundCollider(); });
}

}  // namespace seaside
