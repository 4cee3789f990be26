/*
 * Runs one scripted scene at a time in the middle of the running game. BeginShow looks up the
 * actors, brings the characters on the stage, locks the input and hides the display; Tick then
 * advances the scene until it is over, and EndShow takes all of this back. The input lock and the
 * hidden display are counted, so each of the two functions must do its half exactly once per
 * scene. Both send their message last, when the new state is complete.
 */
#include "dialog/ShowSystem.h"

#include "ai/AIController.h"
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/audio/BGMManager.h"
#include "dialog/FateManager.h"
#include "dialog/Traffic.h"
#include "dialog/shows/Show.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "minigames/GuitarPlayManager.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "social/SocialManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/hud/ShowBlackUpDownPanel.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/objects/SceneItemID.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(ShowSystem);

// Passes a failed search on as a null object, so that the lookups below need no test of their own.
template <class T>
Ref<Object> HostOf(Ref<T> component) {
  return component ? &component->Host() : nullptr;
}

// Gives null for an actor who isn't in the world. The scene starts all the same, and CharactersOf
// leaves that actor out.
Ref<Object> Find(const Show::Actor& actor) {
  const std::string& id = actor.actor_id;
  switch (actor.actor_type) {
    case Show::ActorType::PLAYER:
      // The id "player_marriage" is a role and not a name: it stands for whomever the town's
      // activities name as the marriage partner at the moment the scene begins.
      return HostOf(PawnManager::instance->GetPlayerByPeopleNameId(
          id == "player_marriage" ? InGameManager::instance->IngameTownActivityMgr().MarriagePlayerNameId()
                                  : id));
    case Show::ActorType::VEHICLE:
      return HostOf(PawnManager::instance->GetVehilce(id));
    case Show::ActorType::SCENE_ITEM:
      return HostOf(BaseSceneManager::instance->GetSceneItemID(id));
    case Show::ActorType::ENTRANCE:
      return HostOf(BaseSceneManager::instance->GetSceneEntrance(id));
  }
  return nullptr;
}

// Leaves out vehicles, things, entrances and characters who weren't found. The callers dereference
// each entry, so an object found for a PLAYER actor must have a PawnController.
std::vector<Ref<PawnController>> CharactersOf(const Show& show) {
  std::vector<Ref<PawnController>> cast;
  for (const Show::Actor& actor : show.actor_list)
    if (actor.actor_type == Show::ActorType::PLAYER && actor.actor_obj)
      cast.push_back(actor.actor_obj->Get<PawnController>());
  return cast;
}

// Puts a character on the stage, in front of all others, or takes it off again.
void SetOnStage(PawnController& pawn, bool isOn) {
  pawn.CheckAndDownVehicle();
  if (isOn) pawn.CheckAndUnHoldItem();
  pawn.HideDialogCloud();
  pawn.SetIsInShow(isOn);
  // Makes the present spot the target, so that an earlier walk doesn't carry the character off.
  pawn.SetTargetPos(pawn.Host().Position());
  pawn.ResetStandingOrder();  // somebody may come from behind a counter
  // Counts from the order that was just reset, so an order left from a talk, such as the player's
  // 110, isn't raised further. When leaving the stage, the reset alone is enough.
  if (isOn) pawn.SetStandingOrder(pawn.StandingOrder() + 1);
  if (pawn.IsPlayer()) {  // takes the tool up again as soon as he can act
    if (isOn) pawn.WithDrawHandItem(/*addToBeg=*/true);
    return;
  }
  // Done on the way in and on the way out, so that neither a work tool gets into the scene nor a
  // prop out of it.
  pawn.SetRightHandItem(nullptr);
  pawn.SetLeftHandItem(nullptr);
  pawn.SetBodyHandItem(nullptr);
  // The two ends differ: what the character was busy with stops at the start, while something worn
  // on the face may stay for the scene and goes at its end.
  if (isOn)
    pawn.SetSecondPState(SecondPawnState::None);
  else
    pawn.SetFaceHandItem(nullptr);
}

// Raises the count twice, because the dialogue box lowers it by one. Else the display would flash with every
// line.
void HideDisplay(bool isHidden) {
  for (int i = 0; i < 2; ++i)
    isHidden ? UIManager::instance->VisualHideAllMainScreenPanels()
             : UIManager::instance->VisualShowAllMainScreenPanels();
}

}  // namespace

void ShowSystem::ReparseConfig(const std::vector<std::string>& textAssets) {
  // A scene that is running survives this, because _thisShow owns it as well.
  _allShowList.clear();
  // Each asset is guarded separately and reported under its name. Scenes that were added before
  // the broken one in the same asset stay in the list.
  for (const std::string& name : textAssets)
    Guarded([&] { AddShows(GameDataAssetConfigFile::LoadTextAsset(name)); }, [&] { return name; });
}

void ShowSystem::AddShows(const Json& asset) {
  for (const Json& script : asset.At("show_list").Items())
    _allShowList.push_back(std::make_shared<Show>(script));
}

// With a duplicate id, the one loaded first is found. Null if there is none.
std::shared_ptr<Show> ShowSystem::GetShowById(std::string_view show_id) const {
  for (const std::shared_ptr<Show>& show : _allShowList)
    if (show->show_id == show_id) return show;
  return nullptr;
}

void ShowSystem::BeginShow(std::string_view show_id) {
  if (_thisShow) return Log::Warning("already in show");
  // An unknown id leaves _thisShow null, so the system still counts as idle, and nothing has been
  // locked or hidden yet.
  _thisShow = GetShowById(show_id);
  if (!_thisShow) return Log::Warning("show can't found: " + std::string(show_id));
  GuitarPlayManager::instance->EndPlay();
  // The list holds one object per scene, which is used again at each performance. Hence the traces
  // of the last one are cleared and the actors are looked up anew, as they may be other objects by
  // now.
  _thisShow->Clear();
  for (Show::Actor& actor : _thisShow->actor_list) actor.actor_obj = Find(actor);
  for (const Ref<PawnController>& pawn : CharactersOf(*_thisShow)) SetOnStage(*pawn, true);
  Hero().AddLockPlayerInput();
  UIManager::instance->ShowPanel(UIPanelIndex::ShowBlackUpDownPanel);
  HideDisplay(/*isHidden=*/true);
  Send(MESSAGE_TYPE::ON_SHOW_BEGIN, {_thisShow->show_id});
}

// Must be more than three seconds: 2.9 and a tick of 0.2 make 3.1 and are enough, while exactly 3
// isn't.
bool ShowSystem::CanSurprisePlayer() const {
  constexpr float kBreather = 3;
  return _freeSeconds > kBreather;
}

void ShowSystem::Tick(float seconds) {
  // Counted before the early return below, so that it goes on between scenes. One tick in which
  // the player isn't free starts it again from 0.
  _freeSeconds = Hero().IsFree() ? _freeSeconds + seconds : 0;
  if (_isStageCleared) traffic::FadeOut(seconds);
  // A reference of its own keeps the scene alive during Step, even if something in it ends the
  // show and resets _thisShow.
  const std::shared_ptr<Show> show = _thisShow;
  if (!show) return;
  // Asked before the step, so a scene that finishes in one tick is cleaned up in the next.
  if (show->IsOver())
    EndShow();
  else
    show->Step(seconds);
}

// Does nothing without a running scene, so a second call can't release the input lock twice. The
// local copy is needed to the end, because the message uses the id after _thisShow is gone.
void ShowSystem::EndShow() {
  const std::shared_ptr<Show> show = _thisShow;
  if (!show) return;
  Story().AddMark(show->show_id + "_finished");
  PlayerController& player = Hero();
  Ref<Object> partner;
  for (const Ref<PawnController>& pawn : CharactersOf(*show)) {
    SetOnStage(*pawn, false);
    // Marks the acquaintance directly and not through GetToKnow, so that a scene gives no
    // friendliness or popularity for it.
    Social().SetKnow(player.Player()->PlayerNameId(), pawn->Player()->PlayerNameId());
    const auto wayTo = [&player](const Object& one) {
      return Length(one.Position() - player.Host().Position());
    };
    // Keeps the character nearest to the player: of distances 4, 2 and 3, the one at 2. It stays
    // null if the player was alone on the stage.
    if (!pawn->IsPlayer() && (!partner || wayTo(pawn->Host()) < wayTo(*partner))) partner = pawn->Host();
  }
  player.StayWith(partner);
  // Reset before the stage is released, so that the minds updated there already see that no show
  // runs.
  _thisShow = nullptr;
  SetIsStageCleared(false);
  player.SetAutoInputNormalSpeedUp(true);  // a walk that was interrupted has switched it off
  player.RemoveLockPlayerInput();
  NCamera::instance->_pawn = player.Host();
  NCamera::instance->SetIsBeyondMaxDelta(true);  // moves the camera back to its usual height
  UIManager::instance->GetPanel<ShowBlackUpDownPanel>()->HideSelf();
  HideDisplay(/*isHidden=*/false);
  BGMManager::instance->UpdateBGM();
  Input::instance().Rest(1);  // the player finds himself somewhere, with something else in front of him
  // Comes last: whoever hears it finds the mark set and the input released, and may begin the next
  // scene at once.
  Send(MESSAGE_TYPE::ON_SHOW_END, {show->show_id});
}

// Setting the same value again does nothing. The new value is stored before the minds are updated,
// so they can ask for it, and they hear of both changes.
void ShowSystem::SetIsStageCleared(bool isCleared) {
  if (std::exchange(_isStageCleared, isCleared) == isCleared) return;
  if (!isCleared) traffic::ShowAgain();
  for (const Ref<PlayerState>& person : PawnManager::instance->AllPawns())
    if (const Ref<AIController> mind = person->Host().Get<AIController>()) mind->updateAIShowStatus();
}

void ShowSystem::dispatchShowMsg(std::string_view message) {
  // The example "change_friendly&hai_ge&player&20" gives four parts: the command, two name ids and
  // the change. With fewer parts nothing happens, and further ones are ignored.
  const std::vector<std::string_view> parts = Split(message, '&');
  if (!message.starts_with("change_friendly") || parts.size() < 4) return;
  int change = 0;
  ParseInt(parts[3], change);
  Social().AddFriendly(parts[1], parts[2], change, /*showMsg=*/true);
}

void ShowSystem::Describe(Fields& fields) {
  fields.Read("IsInShow", [this] { return IsInShow(); });
  // Empty between scenes.
  fields.Read("ThisShow", [this] { return _thisShow ? _thisShow->show_id : std::string(); });
}

}  // namespace seaside
