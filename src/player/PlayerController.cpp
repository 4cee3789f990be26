/*
 * Turns keys, screen buttons and mouse signals into what the player's character does, and keeps
 * track of what is within reach. The detector's signal chooses the entrance and the usable thing
 * and refreshes the options. Each frame handles coins and the marked thing, while each fixed step
 * reads the input first and then runs the base controller. The input lock is a counter that most
 * of these paths ask, so each AddLockPlayerInput needs its own RemoveLockPlayerInput.
 */
#include "player/PlayerController.h"

#include "ai/AIController.h"
#include "characters/Pawn.h"
#include "characters/PawnActivity.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/time/ClockManager.h"
#include "dialog/FateManager.h"
#include "dialog/ShowSystem.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"
#include "farm/PlantItem.h"
#include "homes/furniture/SII_YaoYaoMa.h"
#include "items/bags/TBeg.h"
#include "minigames/GuitarPlayManager.h"
#include "player/SceneDector.h"
#include "player/input/InputAxisManager.h"
#include "player/input/MouseInputManager.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceFertManager.h"
#include "player/placing/PlaceItemManager.h"
#include "player/tools/HandedItem.h"
#include "player/tools/ItemGuideManager.h"
#include "social/PeopleInteract.h"
#include "tables/ItemConfig.h"
#include "tasks/HeadArrowManager.h"
#include "tasks/events/HiddenThings.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/panels/hud/MainScreenInteractPanel.h"
#include "ui/panels/sheet/MainPropertyPanel.h"
#include "world/SceneEntrance.h"
#include "world/buildings/DynamicBuildingItem.h"
#include "world/effects/TimingEffect.h"
#include "world/objects/CoinItem.h"
#include "world/vehicles/Boat.h"
#include "world/vehicles/Bus.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(PlayerController);

bool Fires(std::string_view axis) { return InputAxisManager::instance->GetAxis(axis, /*onlyOneUsed=*/false); }

PhoneTouchManager& Controls() { return *PhoneTouchManager::instance; }

// Adds or removes a story mark. An unchanged mark sends no message.
void Mark(const char* mark, bool isSet) {
  FateManager& story = Story();
  if (story.HasMark(mark) == isSet) return;
  if (isSet)
    story.AddMark(mark);
  else
    story.RemoveMark(mark);
}

// Returns 0 while the keys work a panel.
float KeyAxis(std::string_view axis) {
  return UIManager::instance->PanelWithKeys() ? 0 : Input::instance().Axis(axis);
}

// The hands are on the vehicle.
void RefuseOnBoard(const PlayerController& player) {
  // The rod check shows its own message, so returning here keeps a second one from following it.
  if (player.CheckRodAtHelm()) return;
  const TBeg& bag = *player.Player()->MainBeg();
  const std::shared_ptr<BegItem> item = bag.GetItem(bag.ThisUseItemIndex());
  const int kind = item ? item->Config().ItemType : 0;
  if (kind == BegItemType::TOOL_ || kind == BegItemType::SEED_ || kind == BegItemType::FERT_ ||
      kind == BegItemType::REMOVE_LICENSE_)
    CommonUIUtils::AddQuickMsgInDeltaTime("先下来再说吧");
}

}  // namespace

void PlayerController::Init() {
  PawnController::Init();
  // A detector that is already set is kept; otherwise the first one found below this object
  // serves.
  if (!_mainDector) _mainDector = Host().GetBelow<SceneDector>();
  _mainDector->OnDectoredObjChanged.Set(
      this, [this](Ref<Object> obj, bool isAdd) { OnDectoredObjChanged(obj, isAdd); });
  MouseInputManager::instance->onClick.Set(this, [this] { OnClick(); });
  MouseInputManager::instance->onLongPress.Set(this, [this] { OnLongPress(); });
  MouseInputManager::instance->onPressUp.Set(this, [this] { _isLongPressDone = false; });
  GText::onLanguageChanged.Set(this, [this] { LookAround(); });  // the options keep their translated names
  ClockManager::instance->displayUpdate.Set(this, [this] { RenewOptions(); });
  // This return ends Init for a character without a head detector, so whatever such a character
  // needs as well must be connected above it.
  if (!_headDector) return;
  _headDector->OnDectoredObjChanged.Set(this, [this](Ref<Object> object, bool isInside) {
    if (object && object->Tag() == "water") _pawn->SetIsHeadInWater(isInside);
  });
}

// The input lock

void PlayerController::AddLockPlayerInput() {
  Log::Info("AddLockPlayerInput");
  // Stands before the early return, as its counterpart does in RemoveLockPlayerInput, so that
  // requests and removals stay paired however deep the locks are nested.
  TotalGameManager::instance->AddRequestLowFrameRate();
  // The steps below run for each lock that brings the count to 1 or more, but the release happens
  // only at exactly 0. Two adds and two removes count 1, 2, 1, 0: the character is stopped twice
  // and set free once. A remove that comes first gives -1, and the next add then reaches 0 and
  // stops nothing.
  if (++_lockPlayerInputNum < 1) return;
  SetTargetPos(Host().Position());  // else it would go on to its target
  SetLockIsLeft(false);  // an angler turns to whoever he talks to, and takes the rod up again afterwards
  PlaceItemManager::instance->ForceCancel();
  Controls().SetIsShow(false);
}

void PlayerController::RemoveLockPlayerInput() {
  Log::Info("RemoveLockPlayerInput");
  TotalGameManager::instance->RemoveRequestLowFrameRate();
  if (--_lockPlayerInputNum != 0) return;
  UseBegSlotAgain();
  Controls().SetIsShow(true);
}

void PlayerController::UseBegSlotAgain() {
  // Does nothing when the player has no main bag.
  if (const auto bag = _player->MainBeg()) bag->RenewUsedItem();
}

void PlayerController::SetLockChangeUseItemTime(float seconds) {
  // The longer wait wins: with 0.5 seconds left, asking for 0.2 changes nothing, and asking for 1
  // extends it. OnFrame counts it down to 0.
  _lastLockChangeUseIndexTime = std::max(_lastLockChangeUseIndexTime, seconds);
}

// What is near

void PlayerController::OnDectoredObjChanged(Ref<Object> obj, bool isAdd) {
  const bool isSeated = TDriveState() == DriveState::PASSENGER;  // and uses nothing on the way
  Ref<SceneEntrance> entrance;
  Ref<SceneInteractItem> usable;
  // Takes the first fitting entrance and the first fitting usable thing in the detector's order.
  // People and hidden things never become the usable thing, and an entrance that isn't chosen
  // doesn't become one either.
  for (const Ref<SceneInteractItem>& item : _mainDector->GetSceneInteractItems()) {
    if (auto* door = dynamic_cast<SceneEntrance*>(item.Get())) {
      if (!entrance && !isSeated && door->AnswersPlayer()) entrance = door;
    } else if (!usable && !item->Host().Get<PeopleInteract>() && !HiddenThings::IsOne(item->Host())) {
      usable = item;
    }
  }
  // Both are set even when nothing was found, since a null clears the old choice together with its
  // story mark.
  SetTEntrance(entrance);
  SetTSceneInteractItem(usable);
  if (obj) {
    UpdateLabels(*obj, isAdd);
    if (obj->Tag() == "water") _pawn->SetIsInWater(isAdd);
    if (!obj->Get<SceneEntrance>() && !HiddenThings::IsOne(*obj)) UpdateOptions(*obj, isAdd);
  }
  CheckAndRemoveOptions();
}

void PlayerController::SetSInterateItem(Ref<SceneInteractItem> item) {
  if (!item || !item->CanInteracted(this)) return;
  _sInteractItem = item;
  item->OnSceneInteractItemSelected(this, /*enableDirectInvokeOption=*/false);
  // The item is tested again because selecting it may have removed it.
  if (item && item->DirectMainScreenOptions()) UpdateSceneItemOptions(item, false);
  CheckAndRemoveOptions();
}

void PlayerController::SetTEntrance(Ref<SceneEntrance> entrance) {
  if (entrance && entrance == _entrance) return;  // none may follow one that was destroyed
  _entrance = entrance;
  Mark("in_entrance", static_cast<bool>(entrance));
  Controls().SetShowEntranceBtn(static_cast<bool>(entrance));
}

void PlayerController::SetTSceneInteractItem(Ref<SceneInteractItem> item) {
  // A null passes this test even if nothing was set before, so the mark is cleared also when the
  // former item no longer exists.
  if (item && item == _sceneInteractItem) return;
  _sceneInteractItem = item;
  Mark("in_interact_item", static_cast<bool>(item));
}

void PlayerController::SetTVehicle(Ref<VehicleBase> vehicle) {
  // Must be read before the base call, which replaces the vehicle. It is needed below to tell
  // getting off from never having been on one.
  const Ref<VehicleBase> before = TVehicle();
  PawnController::SetTVehicle(vehicle);
  Controls().SetShowDownVehicleBtn(static_cast<bool>(vehicle));
  LookAround();  // other things can be used from the seat than on foot
  // Once aboard, the offer to get on a vehicle is withdrawn. The steps after this line are for
  // getting off.
  if (vehicle) return SetThisNearOwnVehicle(nullptr);
  if (!before) return;
  StayWith(before->Host());
  UseBegSlotAgain();  // the hands were on the vehicle
}

void PlayerController::LookAround() {
  // Walks over a copy, so that a change to the detector's list while a thing is handled can't
  // upset the loop. An entry may be null, hence the test.
  for (const Ref<Object>& near : std::vector(_mainDector->DectectedObjList()))
    if (near) OnDectoredObjChanged(near, true);
}

void PlayerController::RenewOptions() {
  // Nothing is renewed under the lock; the next update of the clock's display after it catches up.
  if (LockPlayerInput()) return;
  // Unlike LookAround, this leaves the chosen entrance, the usable thing and the water state alone
  // and refreshes only the options.
  for (const Ref<Object>& near : std::vector(_mainDector->DectectedObjList()))
    if (near && !near->Get<SceneEntrance>() && !HiddenThings::IsOne(*near) &&
        (near->Get<SceneInteractItem>() || near->GetAbove<PlantItem>()))
      UpdateOptions(*near, /*isAdd=*/true);
  CheckAndRemoveOptions();
  OfferTalk();
}

void PlayerController::SetThisNearOwnVehicle(Ref<VehicleBase> vehicle) {
  _thisNearOwnVehicle = vehicle;
  // The second value tells the button whether the vehicle is a boat. The test before it keeps a
  // null vehicle from being asked.
  Controls().SetShowUpVehicleBtn(static_cast<bool>(vehicle), vehicle && vehicle->Host().Get<Boat>());
}

void PlayerController::OnFrame() {
  // Waiting for the start counts as a lock, so the first free frame afterwards rests the input as
  // it does after a talk.
  if (TotalGameManager::instance->IsInWaitToStartGame()) return void(_wasLocked = true);
  // Stands above the lock test, so the time also runs out while the input is locked.
  _lastLockChangeUseIndexTime = std::max(_lastLockChangeUseIndexTime - Time::instance().Frame(), 0.f);
  // Their things are gone.
  std::erase_if(_interactOptionList, [](const CommonOption& option) { return !option.reveleventItem; });
  const bool isLocked = LockPlayerInput();
  // The exchange stores the present state and returns the former one. The condition therefore
  // holds only in the one frame where locked turns into free.
  if (std::exchange(_wasLocked, isLocked) && !isLocked) Input::instance().Rest();  // a talk, say, is over
  if (isLocked) return void(_marked = nullptr);
  if (Input::instance().IsAxisDown("Furnish")) RefuseToFurnish();  // else HouseStatusPanel hears the key
  LookForCoins();
  MarkNext();
}

void PlayerController::LookForCoins() {
  const Ref<CoinItem> coin = _mainDector->GetCoinItem(_player->MainBeg().get());
  Mark("can_get_item", static_cast<bool>(coin));
  Controls().SetShowPickUpBtn(static_cast<bool>(coin));
  // Read as held rather than pressed, so holding it takes one coin after another, one in each
  // frame.
  const bool picksUp = Controls().GetAxisVal("PickUp") > 0;
  // After a refusal, the held key tries no further until it is released. Without this, a coin that
  // can't be taken would be tried again in each frame.
  if (!picksUp) _isPickUpRefused = false;
  if (!coin) return;
  Mark("has_find_item_to_get", true);
  if (!picksUp || _isPickUpRefused) return;
  _isPickUpRefused = !PickUp(*coin);
}

bool PlayerController::PickUp(CoinItem& coin) {
  // The story mark and the sound belong to a coin that was really taken; a refusal leaves both out
  // and is reported to LookForCoins.
  if (!coin.BeGet()) return false;
  Mark("has_get_item", true);
  PlaySound("get_item", 0.5f);
  return true;
}

// People stand further apart when they talk than the player reaches.
void PlayerController::OfferTalk() {
  std::vector<Ref<PeopleInteract>> people = PeopleInteract::InEarshotOf(*this, _company);
  std::erase_if(people, [this](const Ref<PeopleInteract>& person) { return !person->CanInteracted(this); });
  // Stores the new list and walks through the old one. Whoever is missing from the new list loses
  // his option, unless the detector still touches him, in which case OnDectoredObjChanged looks
  // after it.
  for (const Ref<PeopleInteract>& before : std::exchange(_inEarshot, people))
    if (before && !Contains(people, before) && !_mainDector->CheckIsInDectected(before->Host()))
      UpdateOptions(before->Host(), /*isAdd=*/false);
  for (const Ref<PeopleInteract>& person : people)
    if (!GetOption(person->Host()).optionCallback) UpdateOptions(person->Host(), /*isAdd=*/true);
}

// Each fixed step

void PlayerController::controllerFixedUpdate() {
  // The input comes first so that the base step works with the values of this step and not with
  // those of the one before.
  CheckInput();
  PawnController::controllerFixedUpdate();
}

float PlayerController::GetAxisX() const {
  // A stick that is off its centre wins over the keys, which count only when it gives exactly 0.
  const float stick = Controls().GetAxisValX();
  return stick != 0 ? stick : KeyAxis("Horizontal");
}

float PlayerController::GetAxisY() const {
  const float stick = Controls().GetAxisValY();
  return stick != 0 ? stick : KeyAxis("Vertical");
}

void PlayerController::CheckInput() {
  const DriveState drive = TDriveState();  // the same key gets on and off, so a press must not do both
  Walk();
  const bool holdsAction =
      Input::instance().Axis("Tool") > 0 || PhoneTouchManager::instance->GetAxisVal("Action") > 0;
  if (!holdsAction) EndPlayAction();  // also when a panel came in between
  // Repeated striking ends as soon as the key is released or the input is locked, so it doesn't
  // resume by itself after a talk.
  _isStriking = _isStriking && holdsAction && !LockPlayerInput();
  // One press undoes one thing: first the furnishing mode, then whatever is being placed. Only if
  // there was neither, and the input isn't resting, does it open the options.
  if (Fires("Cancel") && !LockPlayerInput()) {
    if (Controls().IsInPlaceItemMode())
      Controls().SetIsInPlaceItemMode(false);
    else if (!PlaceItemManager::instance->ForceCancel() && !Input::instance().IsResting())
      CommonUIUtils::ShowMainPropertyBeg(MainPropertyPanel::kOptions);
  }
  // A press for something near uses up the step, even if nothing came of it, so the same step
  // can't also jump, strike or get on a vehicle.
  if (UseNearItem(drive)) return;
  CheckMoves(drive);
  CheckActions(drive);
  CheckVehicle(drive);
}

void PlayerController::Walk() {
  // The lock stops only the horizontal value here. The vertical one is still stored, so those who
  // use it must ask for the lock themselves.
  SetInputVal_Horizontal(LockPlayerInput() || _cantMoveOrJump ? 0 : GetAxisX());
  SetInputVal_Vertical(GetAxisY());
  if (LockPlayerInput() || TDriveState() != DriveState::NONE || ShowSystem::instance->IsInShow()) return;
  // Walking by hand breaks off an activity that is still on its way, as both would set the target.
  if (InputVal_Horizontal() != 0 && TActivity() && TActivity()->IsOnTheWay()) DeleteAllActGroup();
  if (InputVal_Horizontal() != 0) _company = nullptr;
  // The target lies just ahead by the input: at x 4 with an input of -1 it is 3. Without input it
  // is the present position, so the character stands still.
  SetTargetPos(Host().Position() + Vec3(InputVal_Horizontal(), InputVal_Vertical()));
}

bool PlayerController::IsInUseItem() const {
  return _isInUseItem || SecondPState() == SecondPawnState::Reading;
}

bool PlayerController::UseNearItem(DriveState drive) {
  // A passenger can't use entrances; only walkers and drivers can.
  if (Fires("Scene") && !LockPlayerInput() && (drive == DriveState::NONE || drive == DriveState::DRIVE)) {
    UseEntrance(drive);
    return true;
  }
  if (!Fires("Interact") || LockPlayerInput() || IsInEating() || IsInReading() || IsInPlayGuitar())
    return false;
  UseNearestItem();
  return true;
}

// Uses the entrance that came into reach first. If all are locked, that one says why.
void PlayerController::UseEntrance(DriveState drive) {
  Ref<SceneEntrance> chosen;
  bool isForWalkers = false;
  for (const Ref<Object>& near : _mainDector->DectectedObjList()) {
    const Ref<SceneEntrance> door = near ? near->Get<SceneEntrance>() : nullptr;
    if (!door || !door->AnswersPlayer()) continue;
    // A door that takes no vehicles is passed over by a driver, but remembered, so that he is told
    // to get off if no other door answers.
    if (drive == DriveState::DRIVE && !door->CanEnterVehicle())
      isForWalkers = true;
    else if (!chosen || (!chosen->IsUnlocked() && door->IsUnlocked()))
      chosen = door;
  }
  if (chosen)
    chosen->OnSceneInteractItemSelected(this, /*enableDirectInvokeOption=*/false);
  else if (isForWalkers)
    CommonUIUtils::AddQuickMsg("先下来再说吧");
}

void PlayerController::UseNearestItem() {
  PlaceItemManager& placing = *PlaceItemManager::instance;
  if (placing.IsPlayerIsPlacingItem() || placing.IsPlayerMovingItem()) return;  // the key sets it down
  if (Controls().IsInPlaceItemMode()) {
    if (!PlaceFertManager::instance->IsInFerting()) placing.TakeUpNearest();
    return;
  }
  const auto options = UIManager::instance->GetPanel<MainScreenInteractPanel>();
  // An option chosen in the panel goes before the marked thing; the code below runs only if the
  // panel used none.
  if (options->UseChosen()) return;
  // Kept in a local because using the thing may change what is marked.
  const Ref<Object> thing = _marked;
  const Ref<SceneInteractItem> item = thing ? thing->Get<SceneInteractItem>() : nullptr;
  if (const Ref<DynamicBuildingItem> building = thing ? thing->Get<DynamicBuildingItem>() : nullptr)
    building->GetOption().optionCallback();
  else if (item && item->CanInteracted(this))
    item->OnSceneInteractItemSelected(this, /*enableDirectInvokeOption=*/true);
  else if (thing && !item)
    GetOption(thing).optionCallback();
  if (item && item->DirectMainScreenOptions()) UpdateSceneItemOptions(item, false);
  CheckAndRemoveOptions();
}

void PlayerController::CheckMoves(DriveState drive) {
  const bool isFree = !LockPlayerInput();
  const bool carries = InTransportMediumItem() || InTransportLargeItem();
  const bool canRun =
      isFree && !IsInEating() && !carries && !IsInReading() && !IsInPlayGuitar() && !_isInUsingBigTool;
  // The automatic faster pace also holds during a show, where the lock may forbid running by key.
  SetIsInputNormalSpeedUp(_autoInputNormalSpeedUp && (canRun || ShowSystem::instance->IsInShow()));
  SetIsInputSpeedUp(Fires("SpeedUp") && canRun);
  const bool jumps = Fires("Jump");
  if (jumps && !LockPlayerInput() && drive == DriveState::NONE && !carries && !_cantMoveOrJump) {
    // Down must be held almost fully to drop instead of jump: -0.9 drops, while -0.5 still jumps.
    if (InputVal_Vertical() < -0.8f)
      DownJump();
    else
      Jump();
  }
  // The hint is left out while the panel has something to choose from.
  if (isFree && InputVal_Vertical() > 0.8f && _pawn->IsHeadInWater() && !_pawn->IsInJump() &&
      !UIManager::instance->GetPanel<MainScreenInteractPanel>()->CanChoose())
    CommonUIUtils::AddQuickMsgInDeltaTime("先跳起来，再向上游");
}

void PlayerController::CheckActions(DriveState drive) {
  const bool usesC = Input::instance().IsAxisDown("Tool");
  // Aboard, a press for the tool only explains itself, and the next test then ends the method.
  if (drive != DriveState::NONE && !LockPlayerInput() && (usesC || Fires("Action") || Fires("Action_1")))
    RefuseOnBoard(*this);
  if (LockPlayerInput() || InTransportMediumItem() || InTransportLargeItem() || drive != DriveState::NONE ||
      IsInEating() || IsInReading() || IsInPlayGuitar())
    return;
  if (usesC) {
    UseTool();
  } else if (Fires("Action")) {
    Strike();
  } else if (Fires("Action_1")) {
    PlayAction(/*isClick=*/true, 1);
  } else if (_isStriking && !_pawn->IsInAction()) {
    Strike();
  }
}

bool PlayerController::CheckRodAtHelm() const {
  // Looks at the selected slot and not at the hands. Besides answering, a true result shows the
  // message, so call it only when the player has tried something.
  const std::shared_ptr<BegItem> item = _player->MainBeg()->GetItem(_player->MainBeg()->ThisUseItemIndex());
  const bool isRodAtHelm = item && item->itemId == "yu_gan" && TDriveState() == DriveState::DRIVE &&
                           dynamic_cast<Boat*>(TVehicle().Get());
  if (isRodAtHelm) CommonUIUtils::AddQuickMsgInDeltaTime("掌舵时腾不出手，回码头上再钓吧");
  return isRodAtHelm;
}

void PlayerController::UseTool() {
  // If this press only took the tool up, it doesn't strike yet. Setting the flag lets CheckActions
  // strike in a later step while the key is still held.
  if (ItemGuideManager::instance->TakeTool())
    _isStriking = ItemGuideManager::instance->IsToolInHand();  // begins at once if the key stays held
  else
    Strike();
}

void PlayerController::Strike() {
  PlayAction(/*isClick=*/true, 0);
  // Only a tool whose action really began is repeated while the key is held; other items are used
  // once for each press.
  _isStriking = _thisActionType == TOOL_ && _pawn->IsInAction();
  if (_thisActionType == TOOL_) PlayAction(/*isClick=*/false, 0);  // a bow is drawn for as long as it is held
}

// One key gets off and on: who gets off a ride doesn't get on what stands beside it.
void PlayerController::CheckVehicle(DriveState drive) {
  const bool getsOff = Fires("DownVehicle"), getsOn = Fires("UpVehicle");
  auto* ride = dynamic_cast<SII_YaoYaoMa*>(HoldPeopleItem().Get());
  auto* bus = dynamic_cast<Bus*>(TVehicle().Get());
  // The driver may ask to get off at once, a bus passenger only while the bus is in a stop. Other
  // passengers get the message further down.
  if (getsOff && (drive == DriveState::DRIVE || (bus && bus->IsInStop()))) {
    TVehicle()->PawnDownCar(this);
  } else if (getsOff && ride) {
    ride->UnHoldPawn(this);
  } else if (getsOff && TVehicle()) {
    CommonUIUtils::AddQuickMsg(dynamic_cast<Boat*>(TVehicle().Get()) ? "靠岸才能下船" : "到站才能下车");
  } else if (getsOn && drive == DriveState::NONE && _thisNearOwnVehicle) {
    _thisNearOwnVehicle->PawnDriveCar(this);
  }
}

// What it does

void PlayerController::PlayAction(bool isClick, int index) {
  const Ref<SII_HoldPeople> seat = HoldPeopleItem();
  const bool isAtWork = _thisActionType != TOOL_ || THandedItem();
  // Sitting doesn't hinder work, but the other ways of being held do. A tool action with nothing
  // in the hand isn't work and passes.
  if (isAtWork && seat && seat->HoldPState() != PawnState::SitDown) {  // on a swing or in bed, say
    // Strike calls again with isClick false for tools, and that second call must not repeat the
    // message.
    if (isClick) CommonUIUtils::AddQuickMsg("这会儿腾不出手用工具，先起身吧");
    return;
  }
  ItemGuideManager::instance->FaceWork();
  // Items other than tools are applied directly, so the index matters only to tools.
  if (_thisActionType != TOOL_) return ApplyItemInUse();
  void(_pawn->PlayPawnAction(isClick, index));
}
void PlayerController::EndPlayAction() { _pawn->EndPawnAction(); }
bool PlayerController::IsInRunningAction() const { return _pawn->IsInRunningAction(); }
bool PlayerController::NeedsVertical() const {
  return (_pawn->IsInWater() && _pawn->IsInJump()) || IsInRunningAction() ||
         PlaceItemManager::instance->HasInHand();
}

bool PlayerController::IsFree() const {
  // Asks for more than the input lock: also no dialog, no running action, no panel that takes the
  // keys and no music being played.
  return !LockPlayerInput() && !_player->IsInDialog() && !_cantMoveOrJump && !_isInUseItem &&
         !IsInRunningAction() && !UIManager::instance->PanelWithKeys() &&
         !GuitarPlayManager::instance->IsInPlay() && !_player->BuffMgr()->GetHasBuffHasTags("piano");
}

bool PlayerController::AddNewItemToMainBeg(const std::shared_ptr<BegItem>& item) {
  const std::string name = GText::GetLocalizeText(item->Config().textName);
  const bool isAdded = _player->MainBeg()->AddItem(item, -1, /*canFold=*/true);
  // The message appears only if the bag took the item. Otherwise the caller gets false and still
  // has to deal with it.
  if (isAdded) CommonUIUtils::AddQuickMsg(GText::GFormat("您获取了<color=yellow>{0}</color>", {name}), 3);
  return isAdded;
}

void PlayerController::Kiss(Ref<AIController> lover) {
  constexpr float kAboveHeads = 1.9f;
  // Refused before anything is locked or interrupted, so there is nothing to undo.
  if (TVehicle() || lover->TVehicle()) return CommonUIUtils::AddQuickMsg("不能在载具上亲吻", 3);
  _isKissing = true;
  AddLockPlayerInput();
  UIManager::instance->VisualHideAllMainScreenPanels();  // nothing else is looked at now
  lover->AddInterrupt();
  CheckAndUnHoldItem();
  lover->CheckAndUnHoldItem();
  const Ref<PlayerController> self = this;
  // The time is counted from here and not from the kiss, so the walk takes its share of the 1.8
  // seconds. The call undoes the lock, the hidden panels and the interrupt set above; whatever is
  // added there needs its counterpart here.
  Sequence().Wait(1.8f).Call(this, [self, lover] {
    self->_isKissing = false;
    self->SetSecondPState(SecondPawnState::None);
    self->RemoveLockPlayerInput();
    UIManager::instance->VisualShowAllMainScreenPanels();
    // The player's side is restored before this test, so he gets his input back even if the other
    // is gone by then.
    if (!lover) return;
    lover->RemoveInterrupt();
    lover->SetSecondPState(SecondPawnState::None);
    lover->ReturnToPlace();
  });

  const Vec3 mine = Host().Position(), other = lover->Host().Position();
  const bool isRight = mine.x > other.x;
  const auto kiss = [lover](Ref<PawnController> player) {
    if (!lover) return;
    // Compares the positions at the moment of the kiss, since the player has walked since it was
    // arranged.
    lover->SetIsLeft(player->Host().Position().x < lover->Host().Position().x);
    player->SetSecondPState(SecondPawnState::Kiss);
    lover->SetSecondPState(SecondPawnState::Kiss);
    PlaySound("kiss", 0.8f);
    // The effect appears halfway between the two: with x at 3.61 and 3 it is at 3.305, raised
    // above their heads.
    const Vec3 between = (player->Host().Position() + lover->Host().Position()) * 0.5f;
    TimingEffect::PlayAt("Effect_Love", between + Vec3(0, kAboveHeads));
  };
  // The player stops 0.61 units from the other on the side where he already is. With the other at
  // 3, he walks from 5 to 3.61, or from 1 to 2.39, and the kiss follows as the last step.
  AddActGroup(PawnActivity::Create(
      {ActivityCell::ToPos(other.x + (isRight ? 0.61f : -0.61f), mine.y, /*isRun=*/false),
       ActivityCell::SetDirection(isRight), ActivityCell::Delegate(kiss)}));
}

void PlayerController::Describe(Fields& fields) {
  PawnController::Describe(fields);
  FIELDS(_mainDector, _headDector);
  fields.Read("_thisActionType", [this] { return _thisActionType; });
  // This value and the next are worked out when asked for, and are empty texts when nothing is
  // marked or no entrance is in reach.
  fields.Read("Marked", [this] { return _marked ? _marked->Name() : ""; });
  fields.Read("TEntrance", [this] { return _entrance ? _entrance->EntranceId() : ""; });
}

}  // namespace seaside
