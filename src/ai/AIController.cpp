/*
 * Runs a townsperson: frames pass time to the goal agent, game minutes decide about food,
 * deliveries and a new choice of goal, and shows, dialogues and changes of scene interrupt the
 * goals or start them anew. Init has to come first, since it registers the listeners, finds the
 * home and fetches the goal agent and the detector, either of which may be absent. A counter,
 * raised and lowered by shows and dialogues, and the separate flag _interruptInAI both hold the
 * goals back. Whether the body is shown is decided in updateAIShowStatus, and who isn't shown is
 * given time in fewer, longer steps.
 */
#include "ai/AIController.h"

#include "ai/AIDector.h"
#include "ai/GoalAgent.h"
#include "ai/GoalBase.h"
#include "characters/Pawn.h"
#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/ExceptionHandler.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "dialog/PawnDialogManager.h"
#include "dialog/ShowSystem.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "social/PeopleInteract.h"
#include "social/roles/Worker.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/GroundActiveSpace.h"
#include "world/buildings/VritualHouse.h"
#include "world/effects/DialogCloud.h"
#include "world/vehicles/Boat.h"

namespace seaside {

REGISTER_COMPONENT(AIController);

// Who isn't seen walks on in each step, but thinks only twenty times a second.
constexpr float kThought = 0.045f;

void AIController::Init() {
  Log::Info("AIController Init : " + Host().Name());
  // The message may be about anybody, so its first parameter is compared with this controller. The
  // old target was a position in the scene just left, so it is replaced by the present one.
  const auto onSceneChanged = [this](const AH_Message& message) {
    if (message.Param<Ref<PawnController>>(0) == Ref<PawnController>(this)) StayHere();
  };
  MessageDispatcher& bus = Messages();
  const std::string key = "player_" + _player->GetUniqueId();
  bus.AddListener(MESSAGE_TYPE::SCENE_CHANGED, onSceneChanged, key, this);
  bus.AddListener(
      MESSAGE_TYPE::ON_TOWN_ACTIVITY_UPDATE, [this](const AH_Message&) { ChooseAgain(); }, key, this);
  updateAIShowStatus();
  StayHere();
  _unthought = kThought;  // the day begins at once
  MoveIn();
  if (const Ref<PeopleInteract> interact = Host().GetBelow<PeopleInteract>()) interact->InitPeopleInteract();
  // Until here ChooseAgain, BeginAnew and the pause find no agent and do nothing. The home has
  // been settled before the agent starts.
  _goalAgent = Host().Get<GoalAgent>();
  if (_goalAgent) _goalAgent->Init();
  _aiDector = Host().GetBelow<AIDector>();
  if (_aiDector)
    _aiDector->OnDectoredObjChanged.Set(
        this, [this](Ref<Object> object, bool hasEntered) { OnDectored(object, hasEntered); });
}

// A house of the town is looked up by its id, and a front door gets a house made behind it. With
// neither, there is no home, and that is no error. If the lookup or the making fails, it is logged
// and no owner is entered.
void AIController::MoveIn() {
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  Ref<HouseState> house;
  if (_has_really_house)
    house = scenes.GetHouse(_really_house_id);
  else if (_set_house_entrance.empty())
    return;  // some sleep on the beach
  else if (const Ref<VritualHouse> made = scenes.CreateNewVirtualHouse(_set_house_entrance))
    house = made->Host().Get<HouseState>();
  if (!house) return Log::Error(_player->PlayerNameId() + " finds no home");
  house->owningPlayer = _player;
  _player->ReGetHouse();
}

void AIController::OnFrame() {
  if (TotalGameManager::instance->IsInWaitToStartGame()) return;
  _unthought += Time::instance().Frame();
  // At 60 frames a second, three frames make 0.05 s, which passes 0.045, so an unseen townsperson
  // thinks in every third frame. The limit lies a little under 0.05 so that slightly short frames
  // don't cost a fourth.
  if (!IsShow() && _unthought < kThought) return;
  // Takes all the time saved up and starts again from zero. The goals thus get the same total of
  // seconds whether or not somebody is watching.
  const float seconds = std::exchange(_unthought, 0.f);
  try {
    // Messages age before the goals run, and also while the goals are held. One whose time is up
    // is gone before a goal could use it in this step.
    for (AIMsg& message : _aiMsgList) message._thisSeconds += seconds;
    std::erase_if(_aiMsgList,
                  [](const AIMsg& message) { return message._thisSeconds >= message.maxSeconds; });
    const bool isHeld =
        IsInInterruptBehaviourTree() || _interruptInAI || PawnManager::instance->IsPauseAllPawns();
    if (_goalAgent && !isHeld) _goalAgent->Tick(seconds);
    // Goes on while the goals are held, so the near seat stays up to date. Without a detector, the
    // scene isn't even looked up.
    if (const Ref<BaseScene> scene = _aiDector ? Scene() : nullptr) _aiDector->TickCheck(*scene);
  } catch (const std::exception&) {
    // An error ends only this step of this townsperson. The time was already taken from
    // _unthought, so it isn't given to the goals again.
    LogCurrentException(Path());
    TotalGameManager::instance->TExceptionHandler()->UploadWarnning("AIController Tick Error");
  }
}

void AIController::TickMinute() {
  constexpr int kMinutesToChoice = 10;
  PawnController::TickMinute();
  if (IsInShow()) return;
  if (GetIsHungry() && CheckEatFood()) return;
  // CreateDeleveryOrder also returns true when an order already exists. Without the two checks
  // before it, a waiting order would end this method each minute, and the count below would stand
  // still.
  if (_isInStableStatus && !ThisWaittingDeleveryOrder() && !ThisRunningDeleveryOrder() &&
      CreateDeleveryOrder())
    return;
  // Runs from 0 to 9, so a new choice comes after ten minutes in which the townsperson neither ate
  // nor ordered.
  _accMinute = (_accMinute + 1) % kMinutesToChoice;
  if (_accMinute == 0) ChooseAgain();
}

void AIController::ChooseAgain() {
  if (_goalAgent && !_interruptInAI) _goalAgent->TickChangeBigGoal();
}

// Where it is

Ref<BaseScene> AIController::Scene() {
  // The last known scene is asked first, and the search through the manager is made only when the
  // townsperson has left it. The result can be null, so callers check it.
  if (!_scene || !_scene->HasPawn(this)) _scene = BaseSceneManager::instance->GetPawnScene(this);
  return _scene;
}

ScenePosPair AIController::GetScenePosPair() {
  const Ref<BaseScene> scene = Scene();
  return {scene ? scene->SceneId() : "", Host().Position()};
}

ScenePosPair AIController::GetRandomLoveLandMarkPos() {
  if (_loveLandMarks.empty()) return GetScenePosPair();
  return Random::OneOf(_loveLandMarks)->Random_SPP();
}

void AIController::StayHere() { SetTargetPos(Host().Position()); }

void AIController::controllerFixedUpdate() {
  PawnController::controllerFixedUpdate();
  const Vec2 at = Host().Position();
  // The exchange stores the new position in any case and compares the old one. Who hasn't moved,
  // is shown or is held by a seat or bed needs no correction.
  if (std::exchange(_lastPos, at) != at && !IsShow() && !HoldPeopleItem()) KeepAboveGround();
}

// Nobody walks up to the player who proposes to somebody or kisses. Who is already between the two goes on.
bool AIController::IsWaiting() const {
  constexpr float kMiddle = 0.6f, kBetween = 1.5f, kAway = 3.2f, kSameFloor = 2;  // units
  const PlayerController& player = Hero();
  if (!player.IsCourting() || IsInShow() || TVehicle()) return false;
  const Vec3 at = Host().Position(), there = player.Host().Position();
  // The middle between the two lies 0.6 in front of the player. For a player at 10 who faces left
  // it is 9.4, and for a townsperson at 12 the way is -2.6.
  const float way = there.x + (player.IsLeft() ? -kMiddle : kMiddle) - at.x, distance = std::abs(way);
  // The last two bits of the id give 3.2, 3.8, 4.4 or 5 units. The townsperson at distance 2.6
  // waits, being between 1.5 and any of these, but only if the target lies to the left too: the
  // product below is positive only for who walks towards the middle.
  const float room =
      kAway + 0.6f * static_cast<float>(_player->UUID() & 3);  // they don't all stand in one spot
  return distance > kBetween && distance < room && std::abs(there.y - at.y) < kSameFloor &&
         way * (TargetPos().x - at.x) > 0;
}

// Unseen people walk in long steps, which could end inside a slope. Who is too deep is put back on the
// ground. So is anybody who has fallen through it, and out of sight.
void AIController::KeepAboveGround() {
  constexpr float kDeepest = 20;
  const Ref<VehicleBase> vehicle = TVehicle();
  const float slack = vehicle ? 0.3f : 0.05f;  // the top of a bridge rises between the wheels
  const Ref<BaseScene> scene = Scene();
  // A vehicle is corrected only while it is driven, and a boat never, as it has no ground under
  // it.
  if (!scene || (vehicle && (TDriveState() != DriveState::DRIVE || vehicle->Host().Get<Boat>()))) return;
  const Vec2 foot = (vehicle ? vehicle->FootPos() : FootPos())->Position();
  Vec2 ground;
  Ref<GroundActiveSpace> space;
  if (!scene->GetPosInGroundActiveSpace(foot, ground, space, kDeepest)) return;
  // On foot at height 1, ground at 1.04 is within the slack and nothing happens, while ground at
  // 1.2 lifts the townsperson by 0.2. A vehicle would be left alone at 1.2 as well, but only if it
  // is on its wheels. Otherwise it is turned to the slope and put down.
  if (ground.y < foot.y + slack && (!vehicle || vehicle->IsOnItsWheels())) return;
  Object& mover = vehicle ? vehicle->Host() : Host();
  if (vehicle) mover.SetLocalRotation(space->GetPointRotation(ground));
  // Adds the difference instead of setting the ground's height, because the object's position
  // needn't be that of its foot.
  mover.SetPosition(mover.Position() + Vec3(0, ground.y - foot.y));
  // It stands there. Else its fall would go on, ever faster, and the physics would have to watch it closely.
  if (const Ref<Body> body = mover.Get<Body>())
    body->SetVelocity({body->Velocity().x, std::max(body->Velocity().y, 0.f)});
}

bool AIController::IsInSleep() const {
  const Ref<SII_HoldPeople> bed = HoldPeopleItem();
  return bed && bed->HoldPState() == PawnState::Sleep;
}

void AIController::StopMove() {
  DeleteAllActGroup();
  if (!TVehicle()) SetPState(PawnState::Idle);
  StayHere();
}

void AIController::OnDectored(Ref<Object> object, bool hasEntered) {
  if (const Ref<VehicleBase> stall = object->Get<VehicleBase>(); stall && stall->IsInStall() && !TVehicle())
    if (const Ref<Worker> role = Host().Get<Worker>()) role->OnBuyFromStall(stall);
  // Leaving counts only for the remembered seat. Who enters the reach of A, then of B, and then
  // leaves A still has B near.
  if (const Ref<SII_HoldPeople> seat = object->Get<SII_HoldPeople>();
      seat && (hasEntered || seat == _nearSeat))
    _nearSeat = hasEntered ? seat : nullptr;
}

// Who can see it

void AIController::SetSeen(bool& flag, bool isSeen) {
  flag = isSeen;
  updateAIShowStatus();
}

void AIController::updateAIShowStatus() {
  const bool isBystander = ShowSystem::instance->IsStageCleared() && !IsInShow();
  const bool isInTheWay = isBystander && !TVehicle();  // a rider fades with the vehicle
  // One of the three flags is enough, so losing sight through a window doesn't hide somebody who
  // follows the player. On a cleared stage none of them helps a bystander on foot.
  SetIsShow(!isInTheWay && (_isInPlayerSight || _isInSceneWindowShow || _isInFlowing));
  Host().Child("dialog_cloud")->SetActive(!isBystander);
  if (isInTheWay) _pawn->TBody()->SetActive(false);  // at once, while the screen is still black
}

// The base class goes first, because updateAIShowStatus asks IsInShow. The goal is dropped at the
// beginning and at the end, as either can leave the townsperson in another position than the one
// it was planned from.
void AIController::SetIsInShow(bool isInShow) {
  PawnController::SetIsInShow(isInShow);
  if (isInShow)
    AddInterrupt();
  else
    RemoveInterrupt();
  BeginAnew();
  updateAIShowStatus();
}

// While something goes on with it

void AIController::SetInterruptBehaviourTreeCount(int count) {
  // A count, because reasons can overlap: a show and a dialogue make 2, and the end of the
  // dialogue leaves 1, which still holds the goals. Each AddInterrupt needs exactly one
  // RemoveInterrupt. One too many would leave -1, and the next AddInterrupt would hold nobody.
  _interruptBehaviourTreeCount = count;
  if (_goalAgent) _goalAgent->SetIsInPause(IsInInterruptBehaviourTree());
  if (IsInInterruptBehaviourTree()) StayHere();
}

void AIController::SetInterruptAI(bool interrupts) {
  _interruptInAI = interrupts;
  if (interrupts) BeginAnew();
  // Has an effect only when the interruption ends. While the flag is set, ChooseAgain returns
  // without a choice.
  ChooseAgain();
}

void AIController::ReturnToPlace() {
  const GoalBase::Ptr goal = _goalAgent ? _goalAgent->RunningGoal() : nullptr;
  if (!goal) return;
  goal->ForceCancelChildGoal();
  goal->Schedule();
}

void AIController::BeginAnew() {
  if (_goalAgent) _goalAgent->ForceCancelThisBigGoal();
}

void AIController::GoOn() {
  constexpr int kMostSteps = 30;
  if (!_goalAgent || !IsJustLoaded()) return;
  // A tick may finish one step and only then begin the next, so it is repeated. With 0 seconds,
  // nothing that needs time moves on, and the fixed number ends the loop even if the goals never
  // settle.
  for (int step = 0; step < kMostSteps; ++step) _goalAgent->Tick(0);
  StayHere();  // the first picture shows everybody where they were
  _unthought = 0;
}

void AIController::SetIsInDialog(bool isInDialog) {
  PawnController::SetIsInDialog(isInDialog);
  if (isInDialog)
    AddInterrupt();
  else
    RemoveInterrupt();
  const auto talk = isInDialog ? InGameManager::instance->PawnDialogMgr().GetDialog(this) : nullptr;
  if (isInDialog && HoldPeopleItem() && HoldPeopleItem()->HoldPState() == PawnState::Play_Piano) {
    BeginAnew();  // ends the piece
    CheckAndUnHoldItem();
  }
  // Asked again, because a pianist has just been let go and can now turn to the partner.
  const Ref<SII_HoldPeople> holder = HoldPeopleItem();
  if (!talk || (holder && holder->HoldPState() != PawnState::Idle)) return;  // who sits or lies can't turn
  const Ref<DialogableTarget> partner = talk->player_0.Get() == this ? talk->player_1 : talk->player_0;
  // Faces the partner: one at x = 3 makes a townsperson at x = 5 look left.
  if (partner) SetIsLeft(partner->GetObj()->Position().x < Host().Position().x);
}

void AIController::SetIsInDialogWithOtherAI(bool talks) {
  _isInDialogWithOtherAI = talks;
  constexpr float kForever = 1000000;
  if (talks)
    ShowDialogCloud(DialogType::IN_DIALOG_, "", kForever);
  else
    HideDialogCloud();
}

// Messages and timers

std::optional<AIMsg> AIController::CheckAndUseAiMsg(std::string_view id) {
  const auto found = std::ranges::find(_aiMsgList, id, &AIMsg::msg_id);
  if (found == _aiMsgList.end()) return {};
  // Moved out before the erase, which destroys the element.
  AIMsg message = std::move(*found);
  _aiMsgList.erase(found);
  return message;
}

void AIController::RemoveAIMsg(std::string_view id) {
  const auto found = std::ranges::find(_aiMsgList.rbegin(), _aiMsgList.rend(), id, &AIMsg::msg_id);
  // A reverse iterator's base lies one element further on, hence the step. In a, b, a the search
  // finds index 2, whose base is 3, and after the step it is 2 again.
  if (found != _aiMsgList.rend()) _aiMsgList.erase(std::next(found).base());
}

bool AIController::HasAIActionTimer(const std::string& id) const {
  const auto end = _aiActionTimerDict.find(id);
  return end != _aiActionTimerDict.end() && end->second > GameSeconds();
}

void AIController::SetAIActionTimer(const std::string& id, int seconds) {
  int64_t& end = _aiActionTimerDict[id];
  // A new entry starts at 0, so the present time wins. At second 100, adding 20 to a timer that
  // ends at 130 gives 150, and to one that ended at 80 gives 120.
  end = std::max(end, GameSeconds()) + seconds;
}

void AIController::Describe(Fields& fields) {
  PawnController::Describe(fields);
  FIELDS(_isInPlayerSight, _isInStableStatus);
  fields.Read("_isInSleep", [this] { return IsInSleep(); });
  fields.Read("_interruptBehaviourTreeCount", [this] { return _interruptBehaviourTreeCount; });
  fields.Read("Scene", [this] { return _goalAgent ? GetScenePosPair().scene_id : ""; });
  fields.Call("InterruptAI", [this](const Json& interrupts) {
    SetInterruptAI(interrupts.AsBool());
    StayHere();
  });
}

}  // namespace seaside
