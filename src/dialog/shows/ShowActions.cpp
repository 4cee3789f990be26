/*
 * Holds the kinds of action that a cut-scene script can name, each with the values it needs and
 * the handler that carries it out. Find and CheckValues are used while a show is read, so a bad
 * record fails before the show starts; Tick then calls the handler in every step until it returns
 * kDone. Most handlers do their work in one call. Those that last keep their progress in the
 * action itself, in acc_float_val or can_be_finished, because the kinds are shared by all shows. A
 * handler may throw: the show then counts that action as completed.
 */
#include "dialog/shows/ShowActions.h"

#include "ai/AIController.h"
#include "ai/HomeGoals.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/audio/BGMManager.h"
#include "core/audio/CommonSoundPlayer.h"
#include "core/resources/ResourceManager.h"
#include "core/time/G_Time.h"
#include "dialog/ShowSystem.h"
#include "dialog/Talk.h"
#include "economy/DeleveryManager.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/Giving.h"
#include "items/bags/BegItem.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "player/tools/HandedItem.h"
#include "social/mail/MailManager.h"
#include "social/roles/SimpleWorker.h"
#include "tables/ItemConfig.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/effects/DialogCloud.h"
#include "world/objects/SceneItemID.h"
#include "world/sky/DayLightManager.h"
#include "world/vehicles/VehicleBase.h"

#include <stdexcept>

namespace seaside {

namespace {

constexpr bool kDone = true, kGoesOn = false;

Vec3 VectorOf(const Json& record) {
  return {record.At("x").AsFloat(), record.At("y").AsFloat(), record.At("z").AsFloat()};
}

// Throws both for an action without a known actor and for an actor whose object wasn't found.
// Show::Completes catches this and ends the action, so those waiting for it still get their event.
Object& ObjectOf(const Show::Actor* actor) {
  if (!actor || !actor->actor_obj) throw std::runtime_error("its actor is not there");
  return *actor->actor_obj;
}

Ref<PawnController> PawnOf(const ShowStep& step) { return ObjectOf(step.actor).Get<PawnController>(); }

// The item is named by the action's value; the actor is whoever uses it, if anyone does.
Object& SceneItemOf(const ShowStep& step) {
  return BaseSceneManager::instance->GetSceneItemID(step["value"].AsText())->Host();
}

// ---- Where actors are

void Place(Object& actor, Vec3 position) {
  actor.SetPosition(position);
  if (const Ref<PawnController> pawn = actor.Get<PawnController>()) pawn->SetTargetPos(position);
}

// Puts a character into a scene at once, without a walk or an entrance.
bool tickAction_SetScenePos(const ShowStep& step) {
  const Ref<PawnController> pawn = PawnOf(step);
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  ScenePosPair to{step["scene_id"].AsText(), VectorOf(step["pos"])};
  // Both ids stand for the character's own home. The position in the script is then replaced, and
  // `is_local` has no effect.
  if (to.scene_id == "home" || to.scene_id == "scene_como_room")
    to = pawn->Player()->ThisHomePos();
  else if (step.action.values.Get("is_local", false))
    to.pos = to.pos + scenes.GetScene(to.scene_id)->WorldPos();
  // Comes before the move, so that the character is free of the item it uses in the old scene.
  pawn->CheckAndUnHoldItem();
  scenes.DirectSetPawnSceneAndPos(pawn, to.pos, to.scene_id);
  // Needed after the scene change for the walking target, which Place sets to the new spot, too.
  Place(pawn->Host(), to.pos);
  pawn->SetIsLeft(step.action.values.Get("is_left", true));
  HomeRound::checkNightAndOpenLight(*pawn);
  ShowSystem::instance->SetIsStageCleared(true);
  return kDone;
}

bool tickAction_SetPos(const ShowStep& step) {
  Place(ObjectOf(step.actor), VectorOf(step["value"]));
  return kDone;
}

// Keeps y and z as they are at this moment and changes only x.
bool tickAction_SetPosX(const ShowStep& step) {
  Vec3 position = ObjectOf(step.actor).Position();
  position.x = step["value"].AsFloat();
  Place(ObjectOf(step.actor), position);
  return kDone;
}

// Runs again in every step until the character is less than 0.1 from x. With a target of 5, a
// character at 4.8 goes on and one at 4.95 has arrived. Only then does the action end and raise
// its event, so others can wait for the arrival.
bool tickAction_MoveToX(const ShowStep& step) {
  constexpr float kNear = 0.1f;
  const Ref<PawnController> pawn = PawnOf(step);
  const Vec3 at = pawn->Host().Position();
  float x = step["value"].AsFloat();
  // As in set_scene_pos, a local x counts from the origin of the scene, here the one the character
  // is in now.
  if (step.action.values.Get("is_local", false))
    x += BaseSceneManager::instance->GetPawnScene(pawn)->WorldPos().x;
  const bool runs = step.action.values.Get("is_run", false);
  const bool isThere = std::abs(at.x - x) < kNear;

  // An actor without an AIController is taken for the player's own character, whose speed is set
  // through Hero().
  if (const Ref<AIController> townsperson = pawn->Host().Get<AIController>()) {
    // A townsperson who still uses a piece of furniture has to leave it before walking.
    townsperson->CheckAndUnHoldItem();
    // The speed-up is cancelled on arrival, so it doesn't last beyond this action.
    if (runs && !isThere)
      townsperson->AISpeedUp();
    else
      townsperson->AICancelSpeedUp();
  } else {
    Hero().SetAutoInputNormalSpeedUp(runs || isThere);
  }
  // Set anew in each step, so a target set by something else in between doesn't stop the walk. The
  // current y and z are used, which leaves only x to cover.
  if (!isThere) pawn->SetTargetPos({x, at.y, at.z});
  return isThere;
}

bool tickAction_SetIsLeft(const ShowStep& step) {
  PawnOf(step)->SetIsLeft(step["value"].AsBool());
  return kDone;
}

// The value is the id of another actor of this show, the entrance, and not the id of a scene.
bool tickAction_ChangeScene(const ShowStep& step) {
  const Object& entrance = ObjectOf(step.show.GetActorById(step["value"].AsText()));
  BaseSceneManager::instance->PawnChangeScene(PawnOf(step), entrance.Get<SceneEntrance>());
  return kDone;
}

// The method is a template argument, so each use is a plain function that fits the table, and
// boarding as driver or as passenger shares one body.
template <void (VehicleBase::*kBoard)(Ref<PawnController>)>
bool tickAction_Vehicle(const ShowStep& step) {
  (*PawnManager::instance->GetVehilce(step["value"].AsText()).*kBoard)(PawnOf(step));
  return kDone;
}

bool tickAction_UseHoldItem(const ShowStep& step) {
  SceneItemOf(step).Get<SII_HoldPeople>()->ToHoldPawn(PawnOf(step));
  return kDone;
}

// ---- What they do and say

template <void (PawnController::*kDeed)()>
bool tickAction_Do(const ShowStep& step) {
  (*PawnOf(step).*kDeed)();
  return kDone;
}

// The loading check only makes sure that `value` is an object. A missing `content` or `time`
// inside it therefore shows up only when the action runs.
bool tickAction_DialogCloud(const ShowStep& step) {
  PawnOf(step)->ShowDialogCloud(step["value"].At("content").AsText(),
                                static_cast<float>(step["value"].At("time").AsInt()));
  return kDone;
}

// Shows a cloud of the given type without text; `type` is the number of a DialogType and is cast
// without a range check.
bool tickAction_DialogCloudExpression(const ShowStep& step) {
  PawnOf(step)->ShowDialogCloud(static_cast<DialogType>(step["value"].At("type").AsInt()), "",
                                step["value"].At("time").AsFloat());
  return kDone;
}

// The first call opens the page and later ones only wait. The action ends when the page's
// follow-up sets can_be_finished, which Show::Completes looks at before it calls the handler
// again.
bool tickAction_RawDialog(const ShowStep& step) {
  // acc_float_val serves as a mark here: 0 means that the page hasn't been opened yet, 1 that it
  // has.
  if (step.action.acc_float_val > 0) return kGoesOn;
  const Ref<PlayerState> speaker = ObjectOf(step.actor).Get<PlayerState>();
  // The callbacks below hold this pointer, so the show and the action inside it stay alive as long
  // as the page can still call them.
  const std::shared_ptr<Show> show = ShowSystem::instance->ThisShow();
  talk::Answers answers;
  // A choice raises an event just as a finished action does: the id "yes" gives "yes_finished",
  // which a trigger can wait for. That is how a show branches.
  for (const Json& choice : step["selection_list"].Items())
    answers.push_back(talk::Option(choice.At("content").AsText(),
                                   [show, id = choice.At("id").AsText()] { show->AddFinished(id); }));
  const talk::Page page = talk::Then(talk::Text(step["value"].AsText()),
                                     [show, action = &step.action] { action->can_be_finished = true; });
  // Without an id of its own, the page could be taken for another one and dropped.
  page->id = show->show_id + "_" + step.action.action_id;
  // The player, and an actor without a PlayerState, speak under the fixed name instead.
  if (speaker && !speaker->IsPlayer())
    talk::Say(speaker, page, answers);
  else
    talk::Say("自己", page, answers);
  step.action.acc_float_val = 1;
  if (step.action.values.Has("invoke_msg"))
    for (const std::string_view message : Split(step["invoke_trigger"].AsText(), '#'))
      ShowSystem::dispatchShowMsg(message);
  return kGoesOn;
}

bool tickAction_SetWorkingState(const ShowStep& step) {
  using enum SimpleWorker::WorkingState;
  // An actor that isn't a SimpleWorker is only logged; the action still completes, so the show
  // goes on.
  if (const Ref<SimpleWorker> worker = ObjectOf(step.actor).Get<SimpleWorker>())
    worker->SetTWorkingState(step["value"].AsBool() ? IN_WORK : OUT_OF_WORK);
  else
    Log::Error("only player can set workingstate : PLAYER");
  return kDone;
}

bool tickAction_SecondPawnState(const ShowStep& step) {
  using enum SecondPawnState;
  static constexpr std::pair<const char*, SecondPawnState> kStates[] = {{"yahoo", Yahoo},
                                                                        {"reading", Reading},
                                                                        {"greet", Greet},
                                                                        {"tick_head", Tick_Head},
                                                                        {"sleep_on_chair", SLEEP_ON_CHAIR},
                                                                        {"curse", Curse},
                                                                        {"look_up", Look_up},
                                                                        {"haircut", HairCut},
                                                                        {"squat", Squatting}};
  // A name that isn't in the table leaves None, so a script can use such a name to end a state.
  SecondPawnState chosen = None;
  for (const auto& [name, state] : kStates)
    if (step["value"].AsText() == name) chosen = state;
  PawnOf(step)->SetSecondPState(chosen);
  return kDone;
}

bool tickAction_PawnState(const ShowStep& step) {
  const std::string& name = step["value"].AsText();
  // Names other than these two lead to Idle, which is how a script lets someone stand up or stop
  // repairing.
  PawnOf(step)->SetPState(name == "sit_down" ? PawnState::SitDown_1
                          : name == "repair" ? PawnState::Repair
                                             : PawnState::Idle);
  return kDone;
}

bool tickAction_kiss(const ShowStep& step) {
  // The actor is the one being kissed, and the player's character is the one who acts. Nothing
  // happens if the actor has no AIController.
  if (const Ref<AIController> partner = ObjectOf(step.actor).Get<AIController>()) Hero().Kiss(partner);
  return kDone;
}

// The text "null" stands for no item, so the same action that hands out a prop can also take it
// away.
Ref<HandedItem> MakeProp(const std::string& templateId) {
  return templateId == "null" ? nullptr : Resources().InstanceObj(templateId)->Get<HandedItem>();
}

// Shared by the hand and the face; the template argument decides where the prop goes.
template <void (PawnController::*kHold)(Ref<HandedItem>)>
bool tickAction_UseProp(const ShowStep& step) {
  (*PawnOf(step).*kHold)(MakeProp(step["value"].AsText()));
  return kDone;
}

// The action is done at once, while the drinking goes on for `time` seconds. An action that should
// follow the last sip needs a wait of its own.
bool tickAction_DrinkItem(const ShowStep& step) {
  const Ref<PawnController> pawn = PawnOf(step);
  // One prefab serves for every drink and only its picture is changed. An unknown item id leaves
  // the prefab's own picture.
  const Ref<HandedItem> drink = MakeProp("hand_mian_bao");
  if (const ItemConfig* item = ItemConfig::GetData(step["value"].AsText()))
    drink->Host().GetBelow<SpriteRenderer>(Inactive::Include)->SetSprite(item->Sprite());
  pawn->SetRightHandItem(drink);
  pawn->SetSecondPState(SecondPawnState::Drink);
  CommonSoundPlayer::instance->PlayAudio("drink");
  // Undoes all three effects together: the pose, the sound and the item in the hand. The callback
  // holds its own reference to the pawn, since this function has long returned by then.
  Sequence().Wait(step["time"].AsFloat()).Call(pawn, [pawn] {
    pawn->SetSecondPState(SecondPawnState::None);
    CommonSoundPlayer::instance->StopAudio("drink");
    pawn->SetRightHandItem(nullptr);
  });
  return kDone;
}

// ---- The camera

// A value below -100 means: don't change this axis.
Vec3 OffsetOf(const Json& record, bool isRelative) {
  // With the offset at (2, 5, -10), a record of (1, -999, 0) gives (3, 5, -10) if relative and (1,
  // 5, 0) if not. Exactly -100 still counts as a value.
  const Vec3 now = NCamera::instance->_setRelativePos, given = VectorOf(record);
  const auto choose = [=](float old, float value) {
    return value < -100 ? old : isRelative ? old + value : value;
  };
  return {choose(now.x, given.x), choose(now.y, given.y), choose(now.z, given.z)};
}

void SetOffset(Vec3 offset) {
  NCamera::instance->_setRelativePos = offset;
  NCamera::instance->SetIsBeyondMaxDelta(true);  // else the camera would keep its height
}

bool tickAction_SetCameraRelativePos(const ShowStep& step) {
  // The presence of the key is what counts, not its value.
  SetOffset(OffsetOf(step["value"], step.action.values.Has("is_relative")));
  return kDone;
}

// The goal is worked out once, at the start, so an axis that isn't to change keeps the value it
// has now. The action ends at once and the tween runs on, which lets other actions play during the
// camera's move.
bool tickAction_MoveCamera(const ShowStep& step) {
  const Ref<NCamera> camera = NCamera::instance;
  // SetOffset is called for each value on the way, so the limit on the height stays lifted during
  // the whole move.
  Sequence().Tween(
      camera, OffsetOf(step["value"], /*isRelative=*/false), step["time"].AsFloat(),
      [camera] { return camera->_setRelativePos; }, SetOffset);
  return kDone;
}

bool tickAction_SetCameraTarget(const ShowStep& step) {
  // The value is the id of an actor of this show. If its object isn't there, ObjectOf throws and
  // the camera keeps its target.
  NCamera::instance->_pawn = ObjectOf(step.show.GetActorById(step["value"].AsText()));
  return kDone;
}

bool tickAction_SetCameraSize(const ShowStep& step) {
  NCamera::instance->_targetOrthSize = step["value"].AsFloat();
  return kDone;
}

// ---- The stage

// Whoever has to deliver, or to open a mail, has as long as before.
bool tickAction_SetTime(const ShowStep& step) {
  G_Time& clock = Clock();
  // Has to be read before the clock is set, as the difference is what the jump skipped.
  const int before = GameSeconds();
  clock.DirectSetTime(step["hour"].AsInt(), step["minute"].AsInt());
  const int skipped = GameSeconds() - before;
  // Tasks, deliveries and mails all move by the same amount, so the time left for each stays the
  // same.
  for (const auto& task : PlayerTaskManager::OfPlayer()->AllTasks()) task->Postpone(skipped);
  InGameManager::instance->DeleveryMgr().Postpone(skipped);
  MailManager::instance->Postpone(skipped);
  // The light is given the seconds since midnight, for example 18 * 3600 + 30 * 60 = 66600 at
  // 18:30, and changes right away with the clock.
  DayLightManager::instance->UpdateDayLight(clock.Hour() * 3600 + clock.Minute() * 60 + clock.Second());
  return kDone;
}

// The camera glides to the stage. What is left of its way is skipped while nobody sees it.
void RaiseCurtain(float seconds) {
  NCamera::instance->ForceCamMoveToTarget();
  CommonUIUtils::PlayBlackOut(seconds);
}

// The value lists the seconds for going black, staying black and clearing again; a negative number
// leaves a part out. [1, -1, -1] only goes black, [-1, -1, 2] only clears, and [1, 2, 1] does all
// three. The action doesn't wait for the fade.
bool tickAction_PlayBlack(const ShowStep& step) {
  const float in = step["value"][0].AsFloat(), stay = step["value"][1].AsFloat(),
              out = step["value"][2].AsFloat();
  if (stay < 0 && out < 0)
    CommonUIUtils::PlayBlackIn(in);
  else if (in < 0 && stay < 0)
    RaiseCurtain(out);
  else
    CommonUIUtils::PlayBlack(in, stay, out);
  return kDone;
}

bool tickAction_PlayBgm(const ShowStep& step) {
  BGMManager::instance->playBGM(step["value"].AsText());
  return kDone;
}

bool tickAction_PlayShot(const ShowStep& step) {
  const std::string& clip = step["value"].AsText();
  PlaySound(clip);
  return kDone;
}

// Adds up the length of each step. A wait of 1 second with steps of 0.4 reaches 0.4, 0.8 and 1.2,
// so it ends in the third call, a little late rather than early.
bool tickAction_WaitSeconds(const ShowStep& step) {
  step.action.acc_float_val += step.seconds;
  return step.action.acc_float_val >= step["value"].AsFloat();
}

bool tickAction_AddItems(const ShowStep& step) {
  // Gives one item per entry, so an id that is listed twice is given twice.
  for (const Json& id : step["value"].Items()) Give(id.AsText());
  return kDone;
}

bool tickAction_SendShowMsg(const ShowStep& step) {
  // The show's id goes along, so a listener can tell which show the text comes from.
  Send(MESSAGE_TYPE::ON_SHOWSYSTEM_MSG, {step.show.show_id, step["value"].AsText()});
  return kDone;
}

// Unlike most actions it needs no actor, since the value names the item to show or hide.
bool tickAction_ShowSceneItem(const ShowStep& step) {
  SceneItemOf(step).SetActive(step["is_show"].AsBool());
  return kDone;
}

// Each row has the type, the values that must be there, the handler and, for some, a message. A
// message also restricts the kind to characters, see Tick. Optional values such as `is_local` or
// `is_run` aren't listed and so aren't checked at loading. The handler of the last row never
// reports an end by itself; that action goes on until its can_be_finished is set.
const std::vector<ShowActionKind>& Kinds() {
  using enum ShowActionKind::Value;
  using Pawn = PawnController;
  // Built at the first call and never changed afterwards, so the pointers that Find hands out, and
  // that actions keep, stay valid.
  static const std::vector<ShowActionKind> kinds{
      {"set_scene_pos",
       {{"scene_id", Text}, {"pos", Vector}},
       tickAction_SetScenePos,
       "only player can setscene : "},
      {"set_pos", {{"value", Vector}}, tickAction_SetPos},  // sic
      {"set_pos_x", {{"value", Number}}, tickAction_SetPosX},
      {"move_to_x", {{"value", Number}}, tickAction_MoveToX, "actor can't moveto: "},
      {"set_isleft", {{"value", Flag}}, tickAction_SetIsLeft, "actor can't set isleft: "},
      {"change_scene", {{"value", Text}}, tickAction_ChangeScene, "only player can changscene : "},
      {"drive_vehicle",
       {{"value", Text}},
       tickAction_Vehicle<&VehicleBase::PawnDriveCar>,
       "only player can drivevehicle : "},
      {"by_vehicle",
       {{"value", Text}},
       tickAction_Vehicle<&VehicleBase::PawnByCar>,
       "only player can byvehicle : "},
      {"down_vehicle", {}, tickAction_Do<&Pawn::CheckAndDownVehicle>, "only player can downvehicle : "},
      {"use_holditem", {{"value", Text}}, tickAction_UseHoldItem, "only player can use hold item : "},

      {"greet_far", {}, tickAction_Do<&Pawn::Greet_Far>, "only player can greet far : "},
      {"curse", {}, tickAction_Do<&Pawn::Curse>, "only player can curse : "},
      {"laugh", {}, tickAction_Do<&Pawn::Laugh>, "only player can laugh : "},
      {"shrug", {}, tickAction_Do<&Pawn::Shrug>, "only player can shrug : "},
      {"nod", {}, tickAction_Do<&Pawn::Nod>, "only player can nod : "},
      {"dialog_cloud", {{"value", Record}}, tickAction_DialogCloud, "only player can dialogcloud : "},
      {"dialog_cloud_expression",
       {{"value", Record}},
       tickAction_DialogCloudExpression,
       "only player can dialogcloud : "},
      {"raw_dialog", {{"value", Text}}, tickAction_RawDialog},
      {"set_workingstate",
       {{"value", Flag}},
       tickAction_SetWorkingState,
       "only player can set workingstate : "},
      {"set_secondpstate",
       {{"value", Text}},
       tickAction_SecondPawnState,
       "only player can set secondpawnstate : "},
      {"set_pstate", {{"value", Text}}, tickAction_PawnState, "only player can set pawnstate : "},
      {"kiss", {}, tickAction_kiss, "only player can kiss : "},
      {"use_handitem",
       {{"value", Text}},
       tickAction_UseProp<&Pawn::SetRightHandItem>,
       "only player can use hand item : "},
      {"use_faceitem",
       {{"value", Text}},
       tickAction_UseProp<&Pawn::SetFaceHandItem>,
       "only player can use face item : "},
      {"drink_item",
       {{"value", Text}, {"time", Number}},
       tickAction_DrinkItem,
       "only player can use drink item : "},

      {"set_camera_relative_pos", {{"value", Vector}}, tickAction_SetCameraRelativePos},
      {"move_camera", {{"value", Vector}, {"time", Number}}, tickAction_MoveCamera},
      {"set_camera_target", {{"value", Text}}, tickAction_SetCameraTarget},
      {"set_camera_size", {{"value", Number}}, tickAction_SetCameraSize},

      {"set_time", {{"hour", Number}, {"minute", Number}}, tickAction_SetTime},
      {"play_black", {{"value", List}}, tickAction_PlayBlack},
      {"play_bgm", {{"value", Text}}, tickAction_PlayBgm},
      {"play_shot", {{"value", Text}}, tickAction_PlayShot},
      {"wait_seconds", {{"value", Number}}, tickAction_WaitSeconds},
      {"add_items", {{"value", List}}, tickAction_AddItems},
      {"send_showmsg", {{"value", Text}}, tickAction_SendShowMsg},
      {"show_sceneitem", {{"value", Text}, {"is_show", Flag}}, tickAction_ShowSceneItem},
      {"show_proposal", {}, [](const ShowStep&) { return kDone; }},
      {"wait_proposal_vote_finished", {}, [](const ShowStep&) { return kGoesOn; }}};
  return kinds;
}

// Looks only at the outer shape of a value. For a Vector that means three numbers, but the entries
// of a List and the keys of a Record are left to the handler.
bool Is(const Json& given, ShowActionKind::Value value) {
  using enum ShowActionKind::Value;
  // Has no default, so that compilers can warn when a new kind of value is added without a case
  // here.
  switch (value) {
    case Text:
      return given.IsText();
    case Number:
      return given.IsNumber();
    case Flag:
      return given.IsBool();
    case Vector:
      return given["x"].IsNumber() && given["y"].IsNumber() && given["z"].IsNumber();
    case List:
      return given.IsArray();
    case Record:
      return given.IsObject();
  }
  return false;
}

}  // namespace

// Compares whole names, with upper and lower case distinct. Null tells the caller that the type is
// unknown.
const ShowActionKind* ShowActionKind::Find(std::string_view type) {
  for (const ShowActionKind& kind : Kinds())
    if (type == kind.type) return &kind;
  return nullptr;
}

// Throws at the first value that is missing or of the wrong kind. A move_to_x without its number
// gives: move_to_x has no fitting "value".
void ShowActionKind::CheckValues(const Json& record) const {
  for (const Key& key : keys)
    if (!Is(record[key.name], key.value))
      throw std::runtime_error(Format("{0} has no fitting \"{1}\"", {type, key.name}));
}

// The handler runs if the kind has no message, if the action has no known actor, or if the actor
// is a character. Without an actor, it is up to the handler to throw if it needs one.
bool ShowActionKind::Tick(const ShowStep& step) const {
  // In the order of Show::ActorType, whose value is the index; a new actor type needs its name at
  // the same place here.
  static constexpr const char* kActorTypes[] = {"PLAYER", "VEHICLE", "SCENE_ITEM", "ENTRANCE"};
  if (!onlyCharacters || !step.actor || step.actor->actor_type == Show::ActorType::PLAYER)
    return handler(step);
  // The kind's message is completed with the actor's type, for example "only player can laugh :
  // VEHICLE".
  Log::Error(std::string(onlyCharacters) + kActorTypes[static_cast<int>(step.actor->actor_type)]);
  // Counts as done, so a wrong actor costs the show one action and doesn't hold up those that wait
  // for it.
  return kDone;
}

}  // namespace seaside
