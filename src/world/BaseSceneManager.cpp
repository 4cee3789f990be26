/*
 * Keeps the lists of places, houses, landmarks, windows and entrances, and moves characters from
 * place to place. Init gathers the lists, and StartUse then starts each place and announces the
 * player's first one. A townsperson who takes an entrance is moved at once, while the player's
 * move waits in ChangePlayerScene until the screen is black; both end in InternalPawnChangeScene.
 * Routes are worked out lazily: whatever changes places or entrances here marks them as old, and
 * the next GetRoute runs FindRoutes. Places made during a game join the same lists, and whoever
 * adds one must keep lists and routes in step.
 */
#include "world/BaseSceneManager.h"

#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/ArchiveManager.h"
#include "core/save/LoadEach.h"
#include "economy/shops/ShopManager.h"
#include "economy/shops/WorkPlace.h"
#include "engine/animation/Figure.h"
#include "engine/assets/Templates.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Sequence.h"
#include "farm/FarmLandBlock.h"
#include "farm/animals/AnimalPawn.h"
#include "farm/animals/FishContainer.h"
#include "farm/animals/PetPawn.h"
#include "homes/HouseState.h"
#include "social/roles/Worker.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "world/AILandMark.h"
#include "world/SceneEntrance.h"
#include "world/buildings/SceneWindows.h"
#include "world/buildings/VritualHouse.h"
#include "world/objects/SceneItemID.h"
#include "world/objects/TaskSceneItem.h"
#include "world/sky/Backdrop.h"
#include "world/sky/DayLightManager.h"
#include "world/vehicles/SII_Station.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(BaseSceneManager);

// The first of the list for which `test` holds, or none.
template <class T, class Test>
Ref<T> First(const std::vector<Ref<T>>& list, Test test) {
  // Empty entries are passed over, so a test may use its argument without checking it. If several
  // fit, the order of the list decides.
  for (const Ref<T>& one : list)
    if (one && test(*one)) return one;
  return nullptr;
}

// It has to stay above the cost of the longest real route, which would otherwise count as missing,
// and small enough that adding a step to it can't overflow an int.
constexpr int kNoRoute = 10000;  // the cost of a route that doesn't exist

std::string TextOf(Vec3 pos) {
  // A longer text is cut at 63 characters, so huge coordinates shorten the message instead of
  // running over the buffer.
  char text[64];
  std::snprintf(text, sizeof text, "(%.2f, %.2f, %.2f)", pos.x, pos.y, pos.z);
  return text;
}

std::string NameOf(const Ref<BaseScene>& scene) { return scene ? scene->SceneId() : "null"; }

// Told by a component on the place's own object. ArchiveSave leaves such places out of its list of
// places.
bool IsPlayerBuilt(const BaseScene& scene) { return scene.Host().Get<HouseState_Building>() != nullptr; }

template <class T>
void InitAll(const Object& root) {
  for (const Ref<T>& one : root.AllBelow<T>()) Guarded([&] { one->Init(); }, [&] { return one->Path(); });
}

// Initialises the content of the town, or of a new place.
void InitContent(const Object& root) {
  InitAll<SceneItem>(root);
  InitAll<AILandMark>(root);
  InitAll<FarmLandBlock>(root);
  InitAll<SceneCollideInteractItem>(root);
  InitAll<AnimalGeneratorContainer>(root);
}

// Switches on what hidden places have switched off while they are saved or loaded, because searches find only
// active objects.
class AllActive {
 public:
  // Remembers just the places whose scenery was off, so those already on are left alone by
  // PutBack. The list is read only here and may change afterwards.
  explicit AllActive(const std::vector<Ref<BaseScene>>& scenes) {
    for (const Ref<BaseScene>& scene : scenes) {
      const Ref<Object> scenery = scene ? scene->Scenery() : nullptr;
      if (!scenery || scenery->IsActiveSelf()) continue;
      _hidden.push_back(scene);
      scenery->SetActive(true);
    }
  }
  ~AllActive() { PutBack(); }
  // Taking the list out with exchange makes a second call do nothing. So it can be called early,
  // and the destructor still does the work when a function is left before that.
  void PutBack() {
    for (const Ref<BaseScene>& scene : std::exchange(_hidden, {}))
      if (scene) SetShown(scene->Scenery(), scene->IsShow());  // a window that was loaded may show it now
  }

 private:
  std::vector<Ref<BaseScene>> _hidden;
};

// Its pictures, and those of the people and vehicles there, are composed while the screen turns black.
void PrepareView(const SceneEntrance& arrival) {
  // The arrival's place must be set, because it is used here without a check; both callers test it
  // before.
  constexpr float kFar = 15;
  const Vec3 point = arrival.Host().Position() + arrival.InOffset();
  float size = 0;
  Vec3 offset;
  // Size and offset are filled for the point where the character will stand, so that the pictures
  // are prepared for the view that the camera will have there.
  arrival._scene->GetCamDataByPos(point, size, offset);
  for (const Ref<Backdrop>& backdrop : arrival._scene->Host().AllBelow<Backdrop>(Inactive::Include))
    backdrop->Settle(point + offset);
  for (const Ref<PawnController>& pawn : arrival._scene->GetAllPawns()) {
    // Only the horizontal distance counts: with the point at x = 4, somebody at x = 20 is 16 away
    // and is skipped, but somebody on another floor at x = 10 is prepared.
    if (!pawn || std::abs(pawn->Host().Position().x - point.x) > kFar) continue;
    for (const Ref<Figure>& figure : pawn->Host().AllBelow<Figure>(Inactive::Include)) figure->Prepare();
  }
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return;
  // Vehicles hang below the PawnManager's object and not below the place, so preparing the place
  // alone would miss them.
  if (const Ref<Object> vehicles = PawnManager::instance->Host().Child("vehicles"))
    for (const Object* vehicle : vehicles->Children())
      if (Length(Vec2(vehicle->Position() - point)) < kFar)
        camera->Prepare(*vehicle, vehicle->Position(), size);
  camera->Prepare(arrival._scene->Host(), point + offset, size);
}

}  // namespace

// Stages

void BaseSceneManager::Init() {
  // The places must be on before anything is gathered, because searches find only active objects.
  // InitAllScenes later replaces this list with what the search finds.
  for (const auto& scene : _allScenes)
    if (scene) scene->Host().SetActive(true);
  InitContent(Host());
  _allLandMarks = Host().AllBelow<SceneItem>();
  // The items have been initialised by now, so IsLandMark is asked of finished items.
  std::erase_if(_allLandMarks, [](const Ref<SceneItem>& item) { return !item->IsLandMark(); });
  _allAILandMarks = Host().AllBelow<AILandMark>();
  InitAllScenes();
  _playerTriggerWindowList = Host().AllBelow<SceneWindows>();
  InitAllHouse();
  // This has to come last: it switches off the items that start hidden, and the searches above
  // would then miss them.
  InitSceneItemIDDict();
}

void BaseSceneManager::InitAllScenes() { _allScenes = Host().AllBelow<BaseScene>(); }
void BaseSceneManager::InitAllHouse() { _allHouseList = Host().AllBelow<HouseState>(); }

// Hidden items stay in the dictionary, so GetSceneItemID still finds them when a search of the
// active objects would not.
void BaseSceneManager::InitSceneItemIDDict() {
  _sceneItemIDDict.clear();
  for (const auto& item : Host().AllBelow<SceneItemID>()) {
    // emplace keeps the first item of an id; a later one with the same id is only logged.
    if (!_sceneItemIDDict.emplace(item->ID(), item).second)
      Log::Error("already has sceneitemid : " + item->ID());
    else if (item->StartHide())
      item->Host().SetActive(false);
  }
}

void BaseSceneManager::StartUse() {
  SingletonManager::StartUse();
  for (const auto& scene : _allScenes) {
    scene->Init();
    // The house looks at who owns its items only after its place has been initialised.
    if (const auto house = scene->ReleventHouseState()) house->ReInitHouseItemsOwning();
  }
  UpdateSceenShowStatus();
  const Ref<PawnController> player = Hero();
  const Ref<BaseScene> scene = GetPawnScene(player);
  MessageDispatcher& bus = Messages();
  // The first message has no place that was left and no entrances, so listeners must cope with
  // empty ones. The list of entrances is gathered only further down, so they can't rely on it yet.
  Send(MESSAGE_TYPE::SCENE_CHANGED, {player, Ref<BaseScene>(), scene, Ref<SceneEntrance>()});
  const auto tellAll = [this] {
    for (const auto& place : _allScenes)
      if (place) place->OnWeatherChanged();
  };
  bus.AddListener(
      MESSAGE_TYPE::WEATHER_CHANGED, [tellAll](const AH_Message&) { tellAll(); }, "BaseSceneWeather", this);
  if (scene) scene->ForceCamUseCamData();
  InitEntrances();
  UpdateEntranceRoute();
  if (ShopManager::instance) ShopManager::instance->InitShopList();
  // The listener hears only of later changes, so the places are told here of the weather that
  // holds at the start.
  tellAll();
}

// The size is read anew in each round, so a place added meanwhile gets its turn in the same call.
// The pointer leads to the place itself and not into the list, so it stays good when the list
// grows.
void BaseSceneManager::Tick() {
  // By index, because a place can be added when a character leaves.
  for (size_t i = 0; i < _allScenes.size(); ++i)
    if (BaseScene* scene = _allScenes[i].Get()) scene->Tick();
  if (const auto player = PawnManager::instance->MainController())
    SceneItem::UpdateShownItems(player->Host().Position());
}

// Places

Ref<BaseScene> BaseSceneManager::GetScene(std::string_view scene_id) const {
  return First(_allScenes, [&](const BaseScene& scene) { return scene.SceneId() == scene_id; });
}

bool BaseSceneManager::IsMainStreetScene(std::string_view scene_id) const {
  const auto& ids = _main_street_scene_id_list;
  return Contains(ids, scene_id);
}

// Where areas overlap, the place that is earlier in the list wins.
Ref<BaseScene> BaseSceneManager::GetPointScene(Vec2 point) const {
  return First(_allScenes, [&](const BaseScene& scene) { return scene.CheckPointIsInScene(point); });
}

Ref<BaseScene> BaseSceneManager::GetNearestStreet(float x) const {
  Ref<BaseScene> nearest;
  float least = INFINITY;
  for (const std::string& id : _main_street_scene_id_list) {
    const Ref<BaseScene> street = GetScene(id);
    // The distance to the nearer edge, which is negative inside the street. For a street from 0 to
    // 100 and x = 30 it is max(-30, -70) = -30, while the next one from 100 to 200 gives 70. A
    // street that isn't found counts as infinitely far.
    const float distance = street ? std::max(street->Area().x - x, x - street->Area().xMax()) : INFINITY;
    // On a tie the street further left stays. A missing street never passes this test, so the
    // result is empty only if no street is found.
    if (distance >= least) continue;
    nearest = street;
    least = distance;
  }
  return nearest;
}

Ref<BaseScene> BaseSceneManager::GetSceneItemScene(Ref<SceneItem> item) const {
  return First(_allScenes, [&](const BaseScene& scene) { return scene.HasSceneItem(item); });
}

Ref<BaseScene> BaseSceneManager::GetAnimalScene(Ref<AnimalPawn> animal) const {
  // Animals are found by where they stand, not by a list, which is why AnimalChangeScene needs to
  // set only the position.
  const Ref<BaseScene> scene = GetPointScene(animal->Host().Position());
  if (!scene) Log::Warning("can't find animal scene " + animal->Path());
  return scene;
}

// More than a lookup: a townsperson whom no place lists is entered into the starting place and
// moved there, so a call can change the world. Other characters in no place just give an empty
// result.
Ref<BaseScene> BaseSceneManager::GetPawnScene(Ref<PawnController> pawn) {
  if (!pawn) return nullptr;
  if (const auto scene = First(_allScenes, [&](const BaseScene& place) { return place.HasPawn(pawn); }))
    return scene;
  // Without any places nobody can be put back, so this ends quietly instead of logging a warning
  // for each character.
  if (_allScenes.empty()) return nullptr;
  const Ref<PlayerState> state = pawn->_player;
  Log::Warning("can't find pawn scene . pawn uuid : " + std::to_string(state ? state->UUID() : 0) +
               "  name: " + (state ? state->_people_name : "") + " pos: " + TextOf(pawn->Host().Position()));
  const auto townsperson = dynamic_cast<AIController*>(pawn.Get());
  if (!townsperson || !townsperson->_pawnGenData) return nullptr;

  const ScenePosPair start = townsperson->_pawnGenData->_pawnInitPos;
  const Ref<BaseScene> scene = GetScene(start.scene_id);
  if (!scene) return nullptr;
  scene->DirectEnterPawn(pawn);
  // For someone at the wheel the vehicle is moved; setting the character alone would leave the
  // vehicle behind.
  const bool isDriving = pawn->TVehicle() && pawn->TDriveState() == DriveState::DRIVE;
  (isDriving ? pawn->TVehicle()->Host() : pawn->Host()).SetPosition(start.pos);
  // Told after the move, so that the worker starts from the new position.
  if (const auto worker = pawn->Host().Get<Worker>()) worker->OnResetPos();
  return scene;
}

Ref<BaseScene> BaseSceneManager::GetMainPlayerScene() {
  return GetPawnScene(PawnManager::instance->MainController());
}

void BaseSceneManager::ReInitAllScenePawns() {
  for (const auto& scene : _allScenes)
    if (scene) scene->ReInitGetPawnsInScene();
}

// Things in them

Ref<SceneItemID> BaseSceneManager::GetSceneItemID(std::string_view key) const {
  const auto item = _sceneItemIDDict.find(std::string(key));
  return item == _sceneItemIDDict.end() ? nullptr : item->second;
}

Ref<AILandMark> BaseSceneManager::GetAILandMarkById(std::string_view id) const {
  return First(_allAILandMarks, [&](const AILandMark& landmark) { return landmark.AILandMarkId() == id; });
}

Ref<HouseState> BaseSceneManager::GetHouse(std::string_view houseId) const {
  return First(_allHouseList, [&](const HouseState& house) { return house._house_id == houseId; });
}

Ref<WorkPlace> BaseSceneManager::GetWorkPlaceById(std::string_view place_Id) const {
  // Searched anew on each call, unlike houses and landmarks. That finds workplaces added later
  // without any registration, but it costs a walk through all objects and misses those that are
  // switched off.
  return First(Host().AllBelow<WorkPlace>(),
               [&](const WorkPlace& place) { return place._work_place_id == place_Id; });
}

// Whether they are seen

void BaseSceneManager::UpdateSceenShowStatus() {
  const Ref<PawnController> player = Hero();
  for (const auto& scene : _allScenes) {
    if (!scene) continue;
    const Ref<SceneWindows> window = GetWindows(scene->SceneId());
    // Either reason is enough: the player is in the place, or a window to it is triggered.
    scene->SetIsShow(scene->HasPawn(player) || (window && window->IsInTriggered()));
  }
  // Comes after the loop, so that it runs with the new state of all places.
  if (DayLightManager::instance) DayLightManager::instance->Tick();
}

// Prefers a window that the player sees.
Ref<SceneWindows> BaseSceneManager::GetWindows(std::string_view sceneid) const {
  const auto leadsThere = [&](const SceneWindows& window) { return window.SceneId() == sceneid; };
  const Ref<SceneWindows> seen = First(_playerTriggerWindowList, [&](const SceneWindows& window) {
    return leadsThere(window) && window.IsInTriggered();
  });
  // Several windows can lead to one place. If the first were returned although another is
  // triggered, UpdateSceenShowStatus would hide a place that the player can look into.
  return seen ? seen : First(_playerTriggerWindowList, leadsThere);
}

// Adding a window twice does no harm. Neither adding nor removing one changes what is shown; that
// waits for the next UpdateSceenShowStatus.
void BaseSceneManager::AddSceneWindow(Ref<SceneWindows> window) {
  auto& windows = _playerTriggerWindowList;
  if (window && !Contains(windows, window)) windows.push_back(window);
}

void BaseSceneManager::RemoveSceneWindow(Ref<SceneWindows> window) {
  std::erase(_playerTriggerWindowList, window);
}

// Going from one to another

void BaseSceneManager::CheckCanLeave(const PawnController& pawn) const {
  // This only logs. The callers go on with the move whatever it finds.
  if (!pawn.IsAllActGroupCanBeCanceled())
    Log::Error("when change scene ,all act group should can be canceled !");
}

// Between the open air and a house, or between two rooms. Stairs have none.
static bool IsDoor(const SceneEntrance& from, const SceneEntrance& to) {
  return (from._scene->IsClose() || to._scene->IsClose()) && !from.IsStairs();
}

void BaseSceneManager::PawnChangeScene(Ref<PawnController> pawn, Ref<SceneEntrance> entrance) {
  // An entrance knows its counterpart only by id, so a wrong id shows up here as an empty arrival
  // and is refused below.
  const Ref<SceneEntrance> arrival = entrance ? GetSceneEntrance(entrance->ToEntranceId()) : nullptr;
  if (!pawn || !arrival || !arrival->_scene)
    return Log::Error("this entrance leads nowhere : " + (entrance ? entrance->EntranceId() : "null"));
  CheckCanLeave(*pawn);
  // For the player this runs 0.7 s later. It therefore holds its own references and tests the
  // arrival again, which may have gone by then; the place left is the one known at the time of the
  // call.
  const auto change = [=, this, from = entrance->_scene] {
    InternalPawnChangeScene(pawn, from, arrival ? arrival->_scene : nullptr, entrance, arrival);
  };
  if (!PawnManager::instance->CheckIsPlayer(pawn)) return change();
  Log::Info("GG main player change scene : " + entrance->EntranceId());
  // Done before the change is scheduled, so that the pictures have the time of the fade to get
  // ready.
  PrepareView(*arrival);
  if (!IsDoor(*entrance, *arrival)) return ChangePlayerScene(change);
  // While a change is running, ChangePlayerScene ignores this call, so the door must stay silent
  // too.
  if (!_isInMainPlayerChangeScene) PlaySound("door_open", 0.4f);
  ChangePlayerScene([change] {
    change();
    PlaySound("door_close", 0.4f);
  });
}

void BaseSceneManager::DirectPawnChangeScene(Ref<PawnController> pawn, Ref<SceneEntrance> to_entrance) {
  if (!pawn || !to_entrance || !to_entrance->_scene) return Log::Error("there is no entrance to go to");
  CheckCanLeave(*pawn);
  // No place to leave is given, so InternalPawnChangeScene looks it up when the move really
  // happens.
  const auto change = [=, this] {
    InternalPawnChangeScene(pawn, nullptr, to_entrance ? to_entrance->_scene : nullptr, nullptr, to_entrance);
  };
  if (!PawnManager::instance->CheckIsPlayer(pawn)) return change();
  PrepareView(*to_entrance);
  ChangePlayerScene([=] {
    change();
    // The entrance may have gone during the wait, so it is tested again. The camera data is
    // applied only after the player has entered.
    if (to_entrance && to_entrance->_scene) to_entrance->_scene->UseSceneData();
  });
}

// Runs `change` while the screen is black. Until then, further calls do nothing.
void BaseSceneManager::ChangePlayerScene(std::function<void()> change) {
  // A call during a change is dropped and not kept for later, so a caller who needs the move must
  // ask again.
  if (_isInMainPlayerChangeScene) return;
  _isInMainPlayerChangeScene = true;
  // Whoever alters these times or the wait below must see that the wait still ends while the
  // screen is black.
  CommonUIUtils::PlayBlack(0.3f, 0.8f, 0.2f);
  // The sequence is kept in a member so that DirectSetPawnSceneAndPos can stop it before it moves
  // the player.
  _playerChange = Sequence().Wait(0.7f).Call(this, [this, change = std::move(change)] {
    Guarded(change, [this] { return Path(); });
    // If the flag stayed set, each later move of the player through an entrance would be ignored.
    // It is still set while the change runs, so a listener to SCENE_CHANGED can't start another
    // such move; after this line one can be started again.
    _isInMainPlayerChangeScene = false;
    InGameManager::instance->IngameTownActivityMgr().OnMainPlayerChangeScene();
  });
}

void BaseSceneManager::InternalPawnChangeScene(Ref<PawnController> pawn, Ref<BaseScene> from_scene,
                                               Ref<BaseScene> to_scene, Ref<SceneEntrance> from_entrance,
                                               Ref<SceneEntrance> to_entrance) {
  if (!pawn || !to_scene) return;
  pawn->CheckAndUnHoldItem();  // a seat may stand within reach of a door
  // This also serves DirectPawnChangeScene, which passes no place. For a townsperson in no place
  // the lookup first enters the starting place, which is then left in the usual way.
  if (!from_scene || !from_scene->HasPawn(pawn)) from_scene = GetPawnScene(pawn);  // it has moved meanwhile
  // Leaving comes before entering; otherwise two places would list the character for a moment, and
  // GetPawnScene would return whichever is first in the list.
  if (from_scene) from_scene->ExitPawn(pawn);
  to_scene->EnterPawn(pawn, to_entrance);
  const bool isPlayer = PawnManager::instance->CheckIsPlayer(pawn);
  if (isPlayer)
    UpdateSceenShowStatus();  // only the player's moves change what is shown
  else
    to_scene->UpdateWindowShowPawn();
  // Sent after the lists and the shown places are up to date, so that listeners already find the
  // character in the new place.
  Send(MESSAGE_TYPE::SCENE_CHANGED, {pawn, from_scene, to_scene, from_entrance, to_entrance});
  if (!isPlayer) return;
  Send(MESSAGE_TYPE::PLAYER_SCENE_CHANGED, {to_scene});
  if (ArchiveManager::instance) ArchiveManager::instance->HourCache();
  to_scene->RefreshHouseStatusPanel();
}

// Works at once and without a black screen. A waiting move of the player is cancelled first, and
// because the condition asks for the player before it clears the flag, moving a townsperson leaves
// that waiting move alone.
void BaseSceneManager::DirectSetPawnSceneAndPos(Ref<PawnController> pawn, Vec3 pos,
                                                std::string_view sceneId) {
  if (const Ref<AIController> townsperson = pawn->Host().Get<AIController>()) townsperson->BeginAnew();
  // Else the bus, say, would take the player along after all.
  if (PawnManager::instance->CheckIsPlayer(pawn) && std::exchange(_isInMainPlayerChangeScene, false))
    _playerChange->Kill();
  const Ref<BaseScene> from = GetPawnScene(pawn), to = GetScene(sceneId);
  // Within one place no list changes, so setting the position is enough.
  if (from && from == to) return pawn->Host().SetPosition(pos);
  // With an unknown id the character stays where it is, in the place that lists it.
  if (!to) return Log::Error("there is no place called " + std::string(sceneId));
  if (from) from->ExitPawn(pawn);
  to->DirectEnterPawn(pawn);
  pawn->Host().SetPosition(pos);
  // The target moves along, or the character could still head for a point in the place it has
  // left.
  pawn->SetTargetPos(pos);
  // As no message is sent, what the player's arrival needs is called here directly: weather,
  // camera, house panel and music.
  if (PawnManager::instance->CheckIsPlayer(pawn)) {
    to->OnWeatherChanged();
    to->ForceCamUseCamData();
    to->RefreshHouseStatusPanel();
    BGMManager::instance->onChangeScene();
  }
  UpdateSceenShowStatus();
}

void BaseSceneManager::AnimalChangeScene(Ref<AnimalPawn> animal, Ref<SceneEntrance> entrance) {
  // Without a counterpart the animal stays where it is.
  const Ref<SceneEntrance> arrival = GetSceneEntrance(entrance->ToEntranceId());
  if (arrival) animal->Host().SetPosition(arrival->Host().Position() + arrival->InOffset());
}

// Entrances and routes

Ref<SceneEntrance> BaseSceneManager::GetSceneEntrance(std::string_view id) const {
  return First(_allSceneEntrance, [&](const SceneEntrance& entrance) { return entrance.EntranceId() == id; });
}

void BaseSceneManager::InitEntrances() {
  // Routes are stored as indices into this list, so after it is gathered again they must be marked
  // as old, as both callers in this class do.
  _allSceneEntrance = Host().AllBelow<SceneEntrance>();
  for (const auto& entrance : _allSceneEntrance) entrance->_scene = entrance->Host().GetAbove<BaseScene>();
}

// Finds the shortest route between any two places (Floyd-Warshall). Of equally short ones, the first found
// stays.
void BaseSceneManager::FindRoutes() {
  _areRoutesOld = false;
  const size_t count = _allScenes.size();
  std::unordered_map<const BaseScene*, size_t> numbers;
  // Numbers the places by their position in the list; GetRoute computes its slot from the same
  // positions, so the two must agree.
  for (size_t i = 0; i < count; ++i) numbers[_allScenes[i].Get()] = i;
  scene_routes.assign(count * count, {});
  std::vector<int> costs(count * count, kNoRoute);
  // Staying costs nothing, so a round trip through another place doesn't replace the empty route
  // of a place to itself.
  for (size_t i = 0; i < count; ++i) costs[i * count + i] = 0;
  for (size_t i = 0; i < _allSceneEntrance.size(); ++i) {
    const Ref<SceneEntrance> entrance = _allSceneEntrance[i];
    const Ref<SceneEntrance> other = entrance ? GetSceneEntrance(entrance->ToEntranceId()) : nullptr;
    const auto from = entrance ? numbers.find(entrance->_scene.Get()) : numbers.end();
    const auto to = other ? numbers.find(other->_scene.Get()) : numbers.end();
    // Left out are entrances that are gone, that lead nowhere, or whose place isn't listed, and
    // those that lead back into the same place.
    if (from == numbers.end() || to == numbers.end() || from == to) continue;
    const size_t slot = from->second * count + to->second;
    costs[slot] = entrance->EntranceCount();
    scene_routes[slot] = {i};
  }
  // The place passed through must be the outermost loop. Each round builds on the best routes
  // through all earlier ones, and with another order some routes would come out too long.
  for (size_t through = 0; through < count; ++through)
    for (size_t from = 0; from < count; ++from) {
      const int first = costs[from * count + through];
      if (first >= kNoRoute || from == through) continue;
      for (size_t to = 0; to < count; ++to) {
        const int cost = first + costs[through * count + to];
        // With 1 from A to B and 1 from B to C, the way through B costs 2 and replaces the 10000
        // of A to C. If B to C has no route, the sum is 10001 and the slot stays as it is.
        if (cost >= costs[from * count + to]) continue;
        costs[from * count + to] = cost;
        // A copy, because the second half is appended to it and the stored route to the place in
        // the middle must not change.
        std::vector<size_t> route = scene_routes[from * count + through];
        const std::vector<size_t>& rest = scene_routes[through * count + to];
        route.insert(route.end(), rest.begin(), rest.end());
        scene_routes[from * count + to] = std::move(route);
      }
    }
}

std::optional<std::vector<std::string>> BaseSceneManager::GetRoute(Ref<BaseScene> startscene,
                                                                   Ref<BaseScene> endscene) {
  if (_areRoutesOld) FindRoutes();
  const auto from = std::find(_allScenes.begin(), _allScenes.end(), startscene);
  const auto to = std::find(_allScenes.begin(), _allScenes.end(), endscene);
  std::vector<std::string> ids;
  // The references are tested as well, because an empty one could match an empty entry of the
  // list.
  if (startscene && endscene && from != _allScenes.end() && to != _allScenes.end()) {
    // The empty list means that there is nothing to pass, which callers must tell apart from the
    // missing value below.
    if (from == to) return ids;
    const size_t slot = static_cast<size_t>(from - _allScenes.begin()) * _allScenes.size() +
                        static_cast<size_t>(to - _allScenes.begin());
    for (const size_t entrance : scene_routes[slot])
      if (_allSceneEntrance[entrance]) ids.push_back(_allSceneEntrance[entrance]->EntranceId());
    // An empty slot between two different places means that no route exists, so it goes on to the
    // error.
    if (!ids.empty()) return ids;
  }
  Log::Error(NameOf(startscene) + " " + NameOf(endscene) + " route is null");
  // Gives an optional without a value, not an empty list.
  return {};
}

// Places made during a game

Ref<VritualHouse> BaseSceneManager::GetVirtualHouse(std::string_view toentranceid) const {
  return First(_allVirtualHouse,
               [&](const VritualHouse& house) { return house.ToEntranceId() == toentranceid; });
}

Ref<VritualHouse> BaseSceneManager::CreateNewVirtualHouse(std::string_view entrance_Id) {
  // Asking again for the same entrance gives the house that exists, so callers needn't check
  // first.
  if (const auto house = GetVirtualHouse(entrance_Id)) {
    Log::Info("this entrance has already one virtual house : " + house->Host().Name());
    return house;
  }
  const std::string own = "home_" + std::string(entrance_Id);  // furnished for those who live there
  const Ref<Object> object =
      Resources().InstanceObj(Templates::instance().Has(own) ? own : "virtual_house", _virtual_house_root);
  const Ref<VritualHouse> house = object ? object->Get<VritualHouse>() : nullptr;
  if (!house) return nullptr;
  // The houses stand 10 apart in the order of their making: the first at 0, the third at 20. The
  // size must be read before the new house joins the list.
  object->SetLocalPosition({static_cast<float>(_allVirtualHouse.size()) * 10, 0});
  InitContent(*object);
  house->Init(entrance_Id);
  // InitContent has already run this once, so AILandMark::Init has to bear a second call.
  InitAll<AILandMark>(*object);  // only now has their place its id
  _allVirtualHouse.push_back(house);
  // Each townsperson has one made at the start of a game, so only what is new is gathered.
  _allScenes.push_back(object->Get<BaseScene>());
  for (const auto& entrance : object->AllBelow<SceneEntrance>()) _allSceneEntrance.push_back(entrance);
  for (const auto& home : object->AllBelow<HouseState>()) _allHouseList.push_back(home);
  // A new place changes the size of the route table and so the meaning of its slots: from place 1
  // to place 2 is slot 5 among 3 places, but slot 6 among 4.
  UpdateEntranceRoute();
  return house;
}

Ref<BaseScene> BaseSceneManager::CreateDynamicScene(std::string_view scenePerfabId,
                                                    std::string_view dynamicSceneId) {
  const Ref<Object> object =
      TotalGameManager::instance->EditorRscMgr().InstanceObj(scenePerfabId, _dynamic_scene_root);
  const Ref<BaseScene> scene = object ? object->Get<BaseScene>() : nullptr;
  if (!scene) return nullptr;
  auto& slots = _dynamicScenePosIndexList;
  size_t slot = slots.size();  // the last that is free, else a new one
  for (size_t i = 0; i < slots.size(); ++i)
    if (!slots[i]) slot = i;
  if (slot == slots.size()) slots.emplace_back();
  // Occupied before the rebuild below, so that the next place made can't get the same position.
  slots[slot] = scene;
  // The slot gives the position, 200 apart: slot 0 stands at 0 and slot 2 at 400.
  object->SetLocalPosition({static_cast<float>(slot) * 200, 0});
  // Without a given id a number is added to the place's own: "cave" with the number 7 becomes
  // "cave_7", and the next one gets 8. It is set before InitContent because landmarks need the id
  // of their place.
  scene->SetSceneId(dynamicSceneId.empty() ? scene->SceneId() + "_" + std::to_string(DynamicUUID())
                                           : std::string(dynamicSceneId));
  InitContent(*object);
  scene->Init();
  _allDynamicScenes.push_back(scene);
  ReInitSceneEntranceRouteAndHouse();
  return scene;
}

void BaseSceneManager::RemoveDynamicScene(std::string_view sceneId) {
  const Ref<BaseScene> scene = GetScene(sceneId);
  if (!scene) return;
  // The slot is emptied and not erased, because its index is a position: after an erase the later
  // places would no longer match theirs, and a new one could be put on top of another.
  std::replace(_dynamicScenePosIndexList.begin(), _dynamicScenePosIndexList.end(), scene, Ref<BaseScene>());
  std::erase(_allDynamicScenes, scene);
  ReInitSceneEntranceRouteAndHouse();
}

// Gathers everything from the objects instead of patching the lists, which costs more than the
// appending in CreateNewVirtualHouse but also drops what has gone. The places fetch their
// entrances only after the manager has its own list.
void BaseSceneManager::ReInitSceneEntranceRouteAndHouse() {
  InitAllScenes();
  InitEntrances();
  UpdateEntranceRoute();
  InitAllHouse();
  for (const auto& scene : _allScenes) scene->ReGetAllSceneEntrances();
  // Who is parked looks for its place again: it may have gone.
  for (const auto& vehicle : World::instance().All<VehicleBase>()) vehicle->OnMoved();
}

// Saving

Json BaseSceneManager::ArchiveSave() {
  Json record = Json::MakeObject(), houses = Json::MakeArray(), scenes = Json::MakeArray();
  Json tasks = Json::MakeArray(), pets = Json::MakeArray();
  // Must come before the search below, which would otherwise leave out whatever is in a hidden
  // place.
  AllActive active(_allScenes);
  // One search collects all three kinds while everything is on, so pets in hidden places are in
  // the list too.
  const auto [allHouses, allTasks, allPets] = Host().AllBelow<HouseState, TaskSceneItem, PetPawn>();
  for (const auto& house : allHouses) {
    if (!house->_isRealHouse || house->Host().Get<HouseState_Building>()) continue;
    Json entry = house->ArchiveSave();
    // The key is added to what the object saved itself; ArchiveLoad finds the right object by it.
    // Places and task items work the same way.
    entry["house_id"] = house->GetUniqueId();
    houses.Push(std::move(entry));
  }
  for (const auto& scene : _allScenes) {
    if (!scene || IsPlayerBuilt(*scene)) continue;  // the house outside saves what is in it
    Json entry = scene->ArchiveSave();
    entry["scene_id"] = scene->SceneId();
    scenes.Push(std::move(entry));
  }
  for (const auto& task : allTasks) {
    const Ref<SceneItem> item = task->GetSceneItem();
    if (!item) continue;
    Json entry = item->ArchiveSave();
    entry["task_sceneitem_id"] = task->GetTaskSceneItemID();
    tasks.Push(std::move(entry));
  }
  record["house_list"] = std::move(houses);
  record["scene_list"] = std::move(scenes);
  record["task_sceneitem_list"] = std::move(tasks);
  // Reading the number also uses it up. With the counter at 7, 7 is saved and this game goes on
  // with 8, while a loaded one starts with 7, which no place here has taken.
  record["dynamic_uuid"] = DynamicUUID();
  // The pets were collected above and are saved only after the hidden places are off again.
  active.PutBack();
  for (const auto& pet : allPets) pets.Push(pet->ArchiveSave());
  record["all_pets"] = std::move(pets);
  return record;
}

void BaseSceneManager::ArchiveLoad(const Json& json) {
  AllActive active(_allScenes);
  LoadEach(json["house_list"], "a house of the save can't be read", [&](const Json& entry) {
    for (const auto& house : Host().AllBelow<HouseState>())
      if (house->_isRealHouse && house->GetUniqueId() == entry.Get("house_id", "")) house->ArchiveLoad(entry);
  });
  LoadEach(json["scene_list"], "a place of the save can't be read", [&](const Json& entry) {
    const std::string id = entry.Get("scene_id", "");
    // A place that no longer exists costs only its own entry; the rest of the save is still
    // loaded.
    if (const auto scene = GetScene(id))
      scene->ArchiveLoad(entry);
    else
      Log::Warning("can't find scene : " + id);
  });
  LoadEach(json["task_sceneitem_list"], "a task's item of the save can't be read", [&](const Json& entry) {
    // Stops at the first match, while the loop over the houses above goes on to the end.
    for (const auto& task : Host().AllBelow<TaskSceneItem>())
      if (task->GetTaskSceneItemID() == entry.Get("task_sceneitem_id", "") && task->GetSceneItem())
        return task->GetSceneItem()->ArchiveLoad(entry);
  });
  constexpr int kMostNumbered = 1'000'000'000;  // a limit for broken saves
  // A save without the number keeps the present one. The clamp turns -5 into 1, and its upper
  // limit leaves more than a billion numbers before an int would overflow.
  _dynamicUUID = std::clamp(json.Get("dynamic_uuid", _dynamicUUID), 1, kMostNumbered);
  active.PutBack();
  ReInitSceneEntranceRouteAndHouse();
  // Pets come last, when places, entrances and houses have been gathered again.
  LoadEach(json["all_pets"], "a pet of the save can't be read", [&](const Json& entry) {
    for (const auto& pet : Host().AllBelow<PetPawn>())
      if (pet->_petId == entry.Get("pet_id", "")) pet->ArchiveLoad(entry);
  });
}

void BaseSceneManager::Describe(Fields& fields) {
  FIELDS(_allScenes, _allBusStations, _mainScene, _main_street_scene_id_list, _dynamic_scene_root,
         _virtual_house_root);
  fields.Read("_isInMainPlayerChangeScene", [this] { return _isInMainPlayerChangeScene; });
  // This goes through GetPawnScene, so looking at the value can log a warning when no place lists
  // the player.
  fields.Read("MainPlayerScene", [this] { return NameOf(GetMainPlayerScene()); });
}

}  // namespace seaside
