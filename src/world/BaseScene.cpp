/*
 * Keeps one place running: who and what is in it, whether it is seen, how the camera shows it and
 * what is saved. Init comes first, as it fills the lists that most queries here read. Characters
 * come in through EnterPawn, DirectEnterPawn or ReInitGetPawnsInScene, which all pass through
 * Welcome, and leave through ExitPawn. SetIsShow sets the shown flag, on which scenery, weather
 * objects and sound depend. ArchiveSave writes the keys that ArchiveLoad reads, so the two must
 * change together.
 */
#include "world/BaseScene.h"

#include "ai/AIController.h"
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/GlobalDefinition.h"
#include "core/InGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/DataTranslateTool.h"
#include "core/save/LoadEach.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Sequence.h"
#include "farm/FarmLandBlock.h"
#include "farm/animals/AnimalPawn.h"
#include "farm/animals/BreedAnimalManager.h"
#include "farm/animals/BreedAnimalPawn.h"
#include "farm/animals/FishContainer.h"
#include "farm/animals/PetPawn.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "homes/furniture/SII_Light.h"
#include "homes/panels/HouseStatusPanel.h"
#include "minigames/CardFightSystem.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "player/placing/PlaceItemCollider.h"
#include "player/placing/UsePlaceItem.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/widgets/GSceneButton.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/GroundActiveSpace.h"
#include "world/LandOwnerShip.h"
#include "world/SceneEntrance.h"
#include "world/SceneLandMark.h"
#include "world/buildings/SceneBuilding.h"
#include "world/buildings/SceneWindows.h"
#include "world/objects/SceneItemID.h"
#include "world/sky/TimeSetter.h"
#include "world/sky/WeatherManager.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <limits>
#include <unordered_map>
#include <unordered_set>

namespace seaside {

namespace {

REGISTER_COMPONENT(BaseScene);

template <class T>
void SortByX(std::vector<Ref<T>>& list) {
  // Stable, so that cells with the same x keep the order in which they were found.
  std::stable_sort(list.begin(), list.end(), [](const Ref<T>& a, const Ref<T>& b) {
    return a->Host().Position().x < b->Host().Position().x;
  });
}

float InverseLerp(float from, float to, float value) {
  // The test avoids a division by zero when both ends coincide. Values beyond the ends are
  // clamped: from 10 to 20, 15 gives 0.5 and 25 gives 1.
  return from == to ? 0 : Clamp01((value - from) / (to - from));
}

template <class T>
void FindAndInit(Ref<T>& part, const Object& root) {
  // A part that is already set is kept; the search below the root only fills a gap. A place
  // without such a part simply goes without.
  if (!part) part = root.GetBelow<T>();
  if (part) part->Init();
}

// The picture that windows of other places show
constexpr int kWindowWidth = 480, kWindowHeight = 320;  // pixels

void UpdateWindowCam(const BaseScene& scene, bool staysOn) {
  const Ref<Camera> camera = scene.WindowCam();
  if (!camera) return;
  const Ref<SceneWindows> window = BaseSceneManager::instance->GetWindows(scene.SceneId());
  // The camera is needed only while somebody looks in from elsewhere. Once the hero is inside, the
  // place is no longer seen through its window.
  const bool isLookedInto = window && window->IsInTriggered() && !scene.HasPawn(Hero());
  if (camera->IsEnabled() == isLookedInto) return;
  camera->SetEnabled(isLookedInto);
  if (isLookedInto && !staysOn)  // one picture will do
    Sequence().Wait(0.5f).Call(camera, [camera] { camera->SetEnabled(false); });
}

}  // namespace

// The order matters in places: the light must be known before the characters are listed, and the
// lists are filled before the house is initialised.
void BaseScene::Init() {
  for (const auto& space : Host().AllBelow<AnimalActiveSpace>()) space->Init();
  RefreshGroundActiveSpaces();
  InitAllSceneItems();
  InitAllSceneButton();
  ReGetAllSceneEntrances();
  InitAllPetAnimals();
  // Must come before ReInitGetPawnsInScene, whose Welcome puts this light on each character.
  // Without it, Welcome would remove the light they carry instead.
  if (!_sceneMat) _sceneMat = Host().Get<SceneLight>();
  ReInitGetPawnsInScene();
  for (const auto& building : Host().AllBelow<SceneBuilding>()) building->Init(this);
  if (const Ref<HouseState> house = ReleventHouseState()) house->InitHouse();
  FindAndInit(_sceneSea, Host());
  FindAndInit(_sceneSun, Host());
  FindAndInit(_sceneMoon, Host());
  FindAndInit(_sceneCloud, Host());
  FindAndInit(_sceneGlow, Host());
  ReGetAllCells();
  if (_windowCam) _windowCam->SetTarget(std::make_shared<Target>(kWindowWidth, kWindowHeight));
}

void BaseScene::ReGetAllCells() {
  // Both lists must stay sorted by x, because GetCamDataByPos and
  // GetRroundedMapSceneRecordCellByPos take neighbours in the list for neighbours in the world.
  SortByX(_allSceneDataCellList = Host().AllBelow<SceneCamDataCell>());
  SortByX(_allMapSceneRecordCells = Host().AllBelow<MapSceneRecordCell>());
}

void BaseScene::RefreshGroundActiveSpaces() {
  for (const auto& space : Host().AllBelow<GroundActiveSpace>()) space->RegenerateGroundPointList();
  // The points of every ground space found are regenerated above, but only those of this type are
  // listed for GetPosInGroundActiveSpace.
  _allGroundActiveSpace = Host().AllBelow<SceneGroundActiveSpace>();
}

void BaseScene::InitAllSceneItems() {
  _allSceneItems = Host().AllBelow<SceneItem>();
  // Cleared first, so that the method can run again after the items have changed without listing a
  // chair or an id twice.
  _allChairs.clear();
  _allSceneItemID.clear();
  for (const auto& item : _allSceneItems) {
    const Ref<SII_HoldPeople> holder = item->Host().Get<SII_HoldPeople>();
    if (holder && holder->IsSeat()) _allChairs.push_back(holder);
    if (const auto id = item->Host().Get<SceneItemID>()) _allSceneItemID.push_back(id);
  }
}

void BaseScene::InitAllSceneButton() {
  for (const auto& button : Host().AllBelow<GSceneButton>()) button->Init();
}

void BaseScene::ReGetAllSceneEntrances() { _allSceneEntrances = Host().AllBelow<SceneEntrance>(); }

void BaseScene::InitAllPetAnimals() {
  for (const auto& pet : Host().AllBelow<PetPawn>()) pet->Init();
}

Ref<HouseState> BaseScene::ReleventHouseState() const { return Host().GetAbove<HouseState>(); }

// Where it is

WorldRect BaseScene::Area() const {
  return _sceneRootLandMark ? _sceneRootLandMark->GetRect() : SceneRect_World();
}

Ref<SceneGroundActiveSpace> BaseScene::Ground() const {
  const Ref<Object> line = Host().Child("ground");
  return line ? line->Get<SceneGroundActiveSpace>() : nullptr;
}

bool BaseScene::GetPosInGroundActiveSpace(Vec2 pos, Vec2& out_ground_pos, Ref<GroundActiveSpace>& out_space,
                                          float enable_offset) const {
  // Holds the distance to beat, and shrinks with each hit. With an offset of 6 and points 4 and
  // 2.5 away, the first is taken and then replaced by the second. A point exactly 6 away is
  // refused.
  float best = enable_offset;
  for (const auto& space : _allGroundActiveSpace) {
    if (!space) continue;
    const float ratio = space->GetRatioByPos(pos);
    if (ratio <= 0 || ratio >= 1) continue;  // beyond its ends
    const Vec2 point = space->GetPosByRatio(ratio);
    const float distance = Length(pos - point);
    if (distance >= best) continue;
    out_ground_pos = point;
    out_space = space;
    best = distance;
  }
  // Only a hit lowers it, so this tells whether the outputs were written.
  return best < enable_offset;
}

Ref<FarmLandBlock> BaseScene::GetPointFarmlandblock(Vec2 pos, int& cell_idx, float enable_offset) const {
  Ref<FarmLandBlock> nearest;
  float best = enable_offset;
  // Stays -1, with a null result, if no block is nearer than the offset.
  cell_idx = -1;
  for (const auto& block : Host().AllBelow<FarmLandBlock>()) {
    // If the call below leaves the distance alone, the block counts as 10 away.
    float distance = 10;
    const int cell = block->GetMinDistDellIdxAndDist(pos, distance);
    if (distance >= best) continue;
    nearest = block;
    cell_idx = cell;
    best = distance;
  }
  return nearest;
}

float BaseScene::GetRroundedMapSceneRecordCellByPos(Vec2 pos, Ref<MapSceneRecordCell>& cell_left,
                                                    Ref<MapSceneRecordCell>& cell_right) const {
  const auto x = [](const Ref<MapSceneRecordCell>& cell) { return cell->Host().Position().x; };
  const auto& cells = _allMapSceneRecordCells;
  // Outside the outer cells both outputs are the same cell and the ratio is 0. With cells at x 0,
  // 10 and 30, a point at 15 lies between the second and third with ratio 0.25, while one at 35
  // gets the third twice.
  if (!cells.empty()) {
    cell_left = cell_right = cells.front();
    if (pos.x < x(cell_left)) return 0;
    cell_left = cell_right = cells.back();
    if (pos.x > x(cell_left)) return 0;
  }
  for (size_t i = 0; i + 1 < cells.size(); ++i) {
    const float left = x(cells[i]), right = x(cells[i + 1]);
    if (pos.x < left || pos.x > right) continue;
    cell_left = cells[i];
    cell_right = cells[i + 1];
    return InverseLerp(left, right, pos.x);
  }
  if (cells.size() == 1) return 0;  // right on the only one
  // An empty list ends up here. The outputs are cleared, so callers must expect null cells.
  Log::Warning("GetRroundedMapSceneRecordCellByPos Error");
  cell_left = cell_right = nullptr;
  return 0;
}

// Who is in it

bool BaseScene::HasPawn(Ref<PawnController> pawn) const { return Contains(_allPawns, pawn); }

void BaseScene::ReInitGetPawnsInScene() {
  _allPawns.clear();
  const WorldRect area = Area();
  for (const Ref<PlayerState>& state : PawnManager::instance->AllPawns()) {
    // The last test keeps a controller from being listed twice if two states share it.
    if (!state || !state->Controller() || !area.Contains(state->Host().Position()) ||
        HasPawn(state->Controller()))
      continue;
    _allPawns.push_back(state->Controller());
    Welcome(state->Controller());
    if (PawnManager::instance->CheckIsPlayer(state->Controller())) RefreshHouseStatusPanel();
  }
}

// Lights the character with the light of the place, and reports the visit to the home.
void BaseScene::Welcome(Ref<PawnController> pawn) {
  // Counted across all places, so no two arrivals share a number. If this place gets 1 and another
  // one 2, the next arrival here gets 3. Comparing for inequality is enough to notice a newcomer.
  static uint64_t arrivals = 0;
  _arrivals = ++arrivals;
  if (_sceneMat)
    GlobalDefinition::ChangeAllMats(pawn->Host(), _sceneMat);
  else if (const Ref<SceneLight> light = pawn->Host().Get<SceneLight>())
    light->Destroy();  // left by the previous place
  if (const Ref<HouseState> house = ReleventHouseState()) house->OnEnterPawn(pawn);
}

void BaseScene::EnterPawn(Ref<PawnController> pawn, Ref<SceneEntrance> entrance) {
  // Only an entrance of this place will do. Both checks come before anything is changed, so a
  // refused call leaves the character and the list as they were.
  if (!entrance || !Contains(_allSceneEntrances, entrance)) return Log::Error("entrance error");
  if (HasPawn(pawn)) return Log::Warning("pawn is already in this scene : " + _scene_id);
  _allPawns.push_back(pawn);

  Vec2 arrival = entrance->Host().Position() + entrance->InOffset();
  Ref<GroundActiveSpace> ground;
  // `arrival` can be input and output at once because the position is passed by value. If no
  // ground is found within 6 units it stays at the entrance plus its offset, and the character
  // still enters there.
  if (entrance->UseSceneYOffset() && !GetPosInGroundActiveSpace(arrival, arrival, ground, 6))
    Log::Error("GetPosInGroundActiveSpace 失败 ： " + pawn->Path() + " " + entrance->EntranceId() + " " +
               _scene_id);
  const float x = arrival.x, y = arrival.y + 0.05f;
  if (const Ref<VehicleBase> vehicle = pawn->TVehicle()) {
    // Only the driver brings the vehicle along. A passenger isn't moved here, or the vehicle would
    // be placed again for everyone who sits in it.
    if (pawn->TDriveState() == DriveState::DRIVE) {
      vehicle->OnChangeVehicleScene(entrance);
      vehicle->SetWorldPosBySetFootPos(x, y);
    }
  } else {
    pawn->SetWorldPosBySetFootPos(x, y);
    // Makes the character's target the spot where it now stands, so that one set in the previous
    // place doesn't draw it away.
    pawn->SetTargetPos(pawn->Host().Position());
  }
  Welcome(pawn);
  // What follows concerns the view, which goes along with the player only.
  if (!PawnManager::instance->CheckIsPlayer(pawn)) return;
  OnWeatherChanged();
  ForceCamUseCamData();
  // Also covers a player in a vehicle, for whom the branch above sets no target.
  pawn->SetTargetPos(pawn->Host().Position());
}

void BaseScene::DirectEnterPawn(Ref<PawnController> pawn) {
  if (HasPawn(pawn)) return Log::Warning("pawn is already in this scene : " + _scene_id);
  _allPawns.push_back(pawn);
  Welcome(pawn);
}

void BaseScene::ExitPawn(Ref<PawnController> pawn) {
  if (!HasPawn(pawn)) return Log::Warning("pawn is not in this scene : " + _scene_id);
  // The light of this place stays on the character until the Welcome of the next place replaces or
  // removes it.
  std::erase(_allPawns, pawn);
  if (const Ref<HouseState> house = ReleventHouseState()) house->OnExitPawn(pawn);
}

void BaseScene::Tick() {
  const Ref<PlayerController> player = PawnManager::instance->MainController();
  const Ref<SceneEntrance> entrance = player ? player->TEntrance() : nullptr;
  // Passengers don't trigger an entrance themselves. The last test lets only the place that lists
  // the player act, however many places tick.
  if (!entrance || !entrance->IsAuto() || player->TDriveState() == DriveState::PASSENGER || !HasPawn(player))
    return;
  BaseSceneManager::instance->PawnChangeScene(player, entrance);
  // Forgotten after use, so that the next Tick doesn't send the player through the same entrance
  // again.
  player->SetTEntrance(nullptr);
}

// What is in it

bool BaseScene::HasSceneItem(Ref<SceneItem> item) const { return Contains(_allSceneItems, item); }

Ref<SceneEntrance> BaseScene::GetSceneEntrance(std::string_view entrance_id) const {
  for (const auto& entrance : _allSceneEntrances)
    if (entrance && entrance->EntranceId() == entrance_id) return entrance;
  return nullptr;
}

Ref<SceneEntrance> BaseScene::GetNearestEntranceToOuter(Vec3 pos) {
  // Indoors `pos` plays no part. The first door on the route to the main scene is looked up, and
  // its counterpart on the other side is the result. It is null if there is no route, the route is
  // empty or the door is unknown.
  if (_isClose) {
    BaseSceneManager& scenes = *BaseSceneManager::instance;
    const auto route = scenes.GetRoute(this, scenes.MainScene());
    const Ref<SceneEntrance> door =
        route && !route->empty() ? scenes.GetSceneEntrance(route->front()) : nullptr;
    return door ? scenes.GetSceneEntrance(door->ToEntranceId()) : nullptr;
  }
  Ref<SceneEntrance> nearest;
  float best = std::numeric_limits<float>::max();
  for (const auto& entrance : _allSceneEntrances) {
    // A missing entrance gets the best distance so far, so the comparison below skips it.
    const float distance = entrance ? Length(entrance->Host().Position() - pos) : best;
    if (distance >= best) continue;
    nearest = entrance;
    best = distance;
  }
  return nearest;
}

bool BaseScene::HasUsableOutdoorLand() const {
  for (const auto& land : Host().AllBelow<LandOwnerShip>())
    if (land->LOwnerType() == LandOwnerType::OWNER_ && land->HasPlayerUseRight(Player())) return true;
  return false;
}

// Whether it is seen

void BaseScene::SetIsShow(bool isShown) {
  // The first call counts as a change even if it hides the place, because `_isShow` starts as
  // false and would otherwise look up to date while the scenery is still on.
  const bool hasChanged = !_hasShowStatus || _isShow != isShown;
  _isShow = isShown;
  _hasShowStatus = true;
  // UpdateShowStatus also updates the window flag. Without a change that flag is still refreshed,
  // as somebody may step up to a window while the place itself stays as it is.
  if (hasChanged)
    UpdateShowStatus();
  else
    UpdateWindowShowPawn();
  UpdateWindowCam(*this, _dontDisableCam);
  const Ref<AudioSource> sound = Host().Get<AudioSource>();
  if (!sound) return;
  // Evaluated only when SetIsShow is called, so it takes another call for the sound to stop after
  // the hero leaves or a card fight begins.
  const bool isHeard =
      _isShow && HasPawn(Hero()) && !(CardFightSystem::instance && CardFightSystem::instance->IsInFight());
  if (isHeard && !sound->IsPlaying()) sound->Play();
  if (!isHeard && sound->IsPlaying()) sound->Stop();
}

void BaseScene::UpdateShowStatus() {
  Log::Info("GG UpdateShowStatus scene: " + _scene_id + " isshow: " + (_isShow ? "True" : "False"));
  UpdateWindowShowPawn();
  OnWeatherChanged();
  SetShown(Scenery(), _isShow);
  // Comes after the scenery is switched on, so that ground below it can be found.
  if (_isShow) RefreshGroundActiveSpaces();
  // Inactive items are included because the scenery may just have been switched off, and the items
  // below it must hear of that too. Items that haven't been initialised yet are passed over.
  for (const auto& item : Host().AllBelow<SceneItem>(Inactive::Include))
    if (item->HasInit()) item->SetOwningSceneIsShow(_isShow);
  for (const auto& animal : Host().AllBelow<AnimalPawn>()) animal->SetOwningSceneIsShow(_isShow);
}

void BaseScene::UpdateWindowShowPawn() {
  const Ref<SceneWindows> window = BaseSceneManager::instance->GetWindows(_scene_id);
  const bool isLookedInto = window && window->IsInTriggered();
  // Characters that aren't run by an AIController are skipped by the cast.
  for (const auto& pawn : _allPawns)
    if (const auto townsperson = dynamic_cast<AIController*>(pawn.Get()))
      townsperson->SetIsInSceneWindowShow(isLookedInto);
}

void BaseScene::OnWeatherChanged() {
  const WeatherType weather = InGameManager::instance->WeatherMgr().TWeather();
  // Every weather other than RAIN_ counts as dry here. Rain and the lights of the sky exclude each
  // other, and a hidden place shows neither, which is why UpdateShowStatus calls this as well.
  const bool isRaining = weather == WeatherType::RAIN_;
  if (_sceneCloud) _sceneCloud->ApplyWeather(weather);
  SetShown(_obj_rain, isRaining && _isShow);
  for (const Ref<TimeSetter>& light :
       std::initializer_list<Ref<TimeSetter>>{_sceneSun, _sceneMoon, _sceneGlow})
    if (light) light->Host().SetActive(!isRaining && _isShow);
}

void BaseScene::RefreshHouseStatusPanel() {
  UIManager& ui = *UIManager::instance;
  Ref<HouseState> house = ReleventHouseState();
  // A house marked as an NPC's is treated like no house at all.
  if (house && house->_isNpcHouse) house = nullptr;
  // Without a house, the panel still appears in the two places named here and wherever the player
  // may use outdoor land. It is then given a null house, so it has to cope with that.
  if (!house && _scene_id != "scene_zhuzilin" && _scene_id != "small_bird_scene" && !HasUsableOutdoorLand())
    return ui.HidePanel(UIPanelIndex::HouseStatusPanel);
  if (const auto panel = ui.GetPanel<HouseStatusPanel>()) panel->SetTHouseState(house);
  ui.ShowPanel(UIPanelIndex::HouseStatusPanel);
}

float BaseScene::LightOnCountRatio() {
  if (!_useSceneLampStates) return _lightOnCountRatio;
  float sum = 0;
  // Inactive lamps are searched too, so that lamps in hidden scenery still count. Lamps whose
  // nearest BaseScene above is another one are left to that place.
  for (const auto& lamp : Host().AllBelow<SII_Light>(Inactive::Include))
    if (lamp->IsOn() && lamp->Host().GetAbove<BaseScene>() == Ref<BaseScene>(this) &&
        lamp->HasInit())  // else it is still being placed
      sum += lamp->LightContribution();
  return sum;
}

void BaseScene::SetLightOnCountRatio(float ratio) {
  // Ignored in a place that counts its lamps, since the stored value isn't read there.
  if (!_useSceneLampStates) _lightOnCountRatio = ratio;
}

// With a maximum of 2, a sum of 1 gives 0.5, and 3 is clamped to 1. The lower limit keeps a
// maximum of 0 from dividing by zero.
float BaseScene::LightOnRatio() { return Clamp01(LightOnCountRatio() / std::max(_maxLightCount, 0.01f)); }

// How the camera shows it

void BaseScene::GetCamDataByPos(Vec3 pos, float& camsize, Vec3& camoffset) const {
  const auto& cells = _allSceneDataCellList;
  // Finds the first cell to the right of the position; the one before it is the left neighbour. A
  // position exactly on a cell has that cell on its left.
  const auto right = std::find_if(cells.begin(), cells.end(), [&](const Ref<SceneCamDataCell>& cell) {
    return pos.x < cell->Host().Position().x;
  });
  // Beyond the outer cells, the view changes to that of `_camData` toward the ends of `_sceneRect`. Both are
  // relative to the root, while the cells have world positions.
  struct Data {
    float x, size;
    Vec3 offset;
  };
  const auto dataOf = [](const Ref<SceneCamDataCell>& cell) {
    return Data{cell->Host().Position().x, cell->_targetCamSize, cell->_offset};
  };
  const Data edge{0, _camData.size, _camData.relativePos};
  Data from = edge, to = edge;
  from.x = _sceneRect.x;
  to.x = _sceneRect.xMax();
  // Between cells at x 10 with size 5 and x 20 with size 7, a position at 15 gets size 6. Without
  // cells both ends keep the values of `_camData`, so the result is the same everywhere.
  if (right != cells.begin()) from = dataOf(*(right - 1));
  if (right != cells.end()) to = dataOf(*right);
  const float share = InverseLerp(from.x, to.x, pos.x);
  camsize = Lerp(from.size, to.size, share);
  camoffset = Lerp(from.offset, to.offset, share);
}

Vec2 BaseScene::FitRoomCamera(float& size, float aspect) const {
  const float root = WorldPos().x;
  float min = _camData.moveRange.x + root, max = _camData.moveRange.y + root;
  // Fitting to the room limits both sides and takes precedence over the single limits, but only if
  // its bounds have a width. Otherwise the viewport bounds and their two switches apply.
  const bool isRoom = _fitCameraToRoom && _cameraRoomXBounds.y > _cameraRoomXBounds.x;
  const bool left = isRoom || _limitCameraViewportLeft, right = isRoom || _limitCameraViewportRight;
  const Vec2 bounds = isRoom ? _cameraRoomXBounds : _cameraViewportXBounds;
  if (!left && !right) return {min, max};
  aspect = std::max(aspect, 0.01f);
  // `size` is half the height of the view, so the view is 2 * aspect * size wide. With bounds from
  // -8 to 8 and aspect 2, size 5 is cut to 4, and the camera can only stand in the middle. Size 3
  // is kept and leaves x from -2 to 2 around the root.
  if (left && right && bounds.y > bounds.x) size = std::min(size, (bounds.y - bounds.x) / (2 * aspect));
  const float halfWidth = aspect * size;
  // A limited side replaces the end of the move range, it doesn't narrow it. The other side keeps
  // its own.
  if (left) min = bounds.x + root + halfWidth;
  if (right) max = bounds.y + root - halfWidth;
  // The range must not be reversed. A single limited side wins: with min 12 from the left wall and
  // max 10, the camera stays at 12. If both are limited it takes the middle.
  if (min > max) {
    const float x = !right ? min : !left ? max : (min + max) / 2;
    min = max = x;
  }
  return {min, max};
}

void BaseScene::ForceCamUseCamData() {
  const Ref<NCamera> camera = NCamera::instance;
  if (!camera) return;
  const Ref<Camera> view = camera->Host().Get<Camera>();
  float size = _camData.size;
  camera->_setRelativePos = _camData.relativePos;
  // FitRoomCamera may reduce `size`, so the target size is set only afterwards. Without a Camera
  // on the object an aspect of 1 is assumed.
  camera->_moveXRange = FitRoomCamera(size, view ? view->Aspect() : 1);
  camera->_targetOrthSize = size;
  camera->shakeRange = _camData.shakeRange;
  // Comes after all settings, so that the jump already goes by the values of this place.
  camera->ForceCamMoveToTarget();
  camera->OnChangeScene();
}

// Saving. What stood in the place from the beginning is found again by its id, what came later is made anew.

namespace {

// Whether a load will find it again: by its id, or as something made from a template during the game.
bool IsSaved(const SceneItem& item) {
  const Ref<ResourceTag> tag = item.Host().Get<ResourceTag>();
  return item.EnableArchive() && (!item.OfflineUUID().empty() || (tag && !item.Host().TemplateId().empty()));
}

}  // namespace

Json BaseScene::ArchiveSave() {
  Json record = Json::MakeObject();
  const auto [buildings, allItems, allBlocks, allAnimals, allContainers] =
      Host().AllBelow<SceneBuilding, SceneItem, FarmLandBlock, BreedAnimalPawn, FishContainer>();
  // Written even for a place that isn't archived; ArchiveLoad has its test at the same point. Only
  // the first building found is saved.
  if (!buildings.empty()) record["scene_building"] = buildings.front()->ArchiveSave();
  if (!_is_archive) return record;

  Json items = Json::MakeArray();
  items.Items().reserve(allItems.size());
  for (const auto& item : allItems) {
    const Ref<SceneItem> above = item->Host().Parent()->GetAbove<SceneItem>();
    // Left out are items below another saved item, those with a UsePlaceItem and those on
    // farmland. Only the nearest item above is looked at.
    if (!IsSaved(*item) || (above && IsSaved(*above)) || item->Host().Get<UsePlaceItem>() ||
        item->Host().GetAbove<FarmLandBlock>())
      continue;
    Json entry = item->ArchiveSave();
    // The item above isn't saved itself, or this one would have been skipped. Its name and the
    // index of the collider, 2 for the third one, let LoadCreatedItem find the spot again. An
    // index of -1 makes that attempt fail with a warning.
    if (above && item->DependPCollider()) {
      const auto colliders = above->GetPlaceColliders();
      const auto place = std::find(colliders.begin(), colliders.end(), item->DependPCollider());
      entry["parent"] = above->Host().Name();
      entry["parent_collider_index"] =
          place == colliders.end() ? -1 : static_cast<int>(place - colliders.begin());
    }
    items.Push(std::move(entry));
  }
  record["all_items"] = std::move(items);

  Json blocks = Json::MakeArray(), animals = Json::MakeArray(), containers = Json::MakeArray();
  // Without an id ArchiveLoad couldn't match the block, so it isn't written.
  for (const auto& block : allBlocks)
    if (!block->OfflineUUID().empty() && !block->Host().GetAbove<SceneItem>())
      blocks.Push(block->ArchiveSave());
  for (const auto& animal : allAnimals) animals.Push(animal->ArchiveSave());
  for (const auto& container : allContainers) containers.Push(container->ArchiveSave());
  record["all_farmlandblocks"] = std::move(blocks);
  record["all_animals"] = std::move(animals);
  record["fish_container_list"] = std::move(containers);
  return record;
}

void BaseScene::ArchiveLoad(const Json& json) {
  const Ref<SceneBuilding> building = Host().GetBelow<SceneBuilding>();
  if (building && json.Has("scene_building")) building->ArchiveLoad(json["scene_building"]);
  if (!_is_archive) return;
  Log::Info("GG begin load scene : " + _scene_id);
  // If the key is absent, nothing is removed. An empty list, however, makes LoadItems remove every
  // removable item that has an id.
  if (json.Has("all_items")) LoadItems(json["all_items"]);
  LoadEach(json["all_farmlandblocks"], "farmland of the save can't be read", [this](const Json& entry) {
    const std::string id = entry.Get("offline_uuid", "");
    for (const auto& block : Host().AllBelow<FarmLandBlock>())
      if (!id.empty() && block->OfflineUUID() == id) return block->ArchiveLoad(entry);
    Log::Warning("can't find farmlandblock , offlineuuid: " + id);
  });
  // Unlike farmland and fish containers, which are matched by id, animals are created from their
  // entries.
  LoadEach(json["all_animals"], "an animal of the save can't be read", [this](const Json& entry) {
    BreedAnimalManager::CreateAnimalByJsonData(entry, _scene_id,
                                               DataTranslateTool::JsonToVec(entry.At("pos")));
  });
  LoadEach(json["fish_container_list"], "fish of the save can't be read", [this](const Json& entry) {
    const std::string id = entry.Get("container_id", "");
    // A blank id matches no container, not even one whose own id is blank.
    for (const auto& container : Host().AllBelow<FishContainer>())
      if (!Trim(id).empty() && container->ContainerID() == id) return container->ArchiveLoad(entry);
  });
}

void BaseScene::LoadItems(const Json& items) {
  // Collected before any entry is loaded, so what the load creates isn't in it and can't fall to
  // the removal at the end.
  std::unordered_map<std::string, Ref<SceneItem>> authored;
  for (const auto& item : Host().AllBelow<SceneItem>())
    if (!item->OfflineUUID().empty()) authored[item->OfflineUUID()] = item;
  std::unordered_set<std::string> loaded;
  LoadEach(items, "an item of the save can't be read", [&](const Json& entry) {
    const std::string id = entry.Get("offline_uuid", "");
    if (id.empty()) return LoadCreatedItem(entry);
    const auto item = authored.find(id);
    if (item == authored.end()) return Log::Warning("can't find obj , offlineuuid: " + id);
    // The first entry for an id counts, later ones are ignored. The id is noted before the item is
    // loaded, so an item whose entry can't be read isn't taken for a removed one.
    if (!loaded.insert(id).second) return Log::Warning("重复offline_uuid : " + id);
    if (item->second) SceneItem::LoadGuarded(*item->second, entry);
  });
  for (const auto& [id, item] : authored) {  // what the player has taken away stays away
    if (!item || !item->CanBeRemoved() || loaded.contains(id)) continue;
    if (item->Host().Get<ResourceTag>())
      Resources().DestoryInstanceObj(item);
    else
      item->Host().Destroy();
  }
}

void BaseScene::LoadCreatedItem(const Json& entry) {
  const std::string id = entry.Get("res_id", "");
  if (id.empty()) return;
  // Created below KeepShow at first. Only an entry with a parent moves on to a collider of its
  // owner.
  const Ref<SceneItem> item = SceneItem::CreateFromSave(id, entry, KeepShow());
  if (!item || !entry.Has("parent")) return;
  // Names may repeat: the nearest of them is the one it stood on.
  const std::string name = entry.Get("parent", "");
  const int index = entry.Get("parent_collider_index", -1);
  Ref<SceneItem> owner;
  for (const auto& other : Host().AllBelow<SceneItem>()) {
    // The new item may bear the same name as its owner, and at distance 0 it would win against all
    // others.
    if (other == item || other->Host().Name() != name) continue;
    const auto distance = [&](const Ref<SceneItem>& to) {
      return Length(to->Host().Position() - item->Host().Position());
    };
    if (!owner || distance(other) < distance(owner)) owner = other;
  }
  // A missing owner gives an empty list, so the one test below covers that case as well as an
  // index out of range. The item then stays below KeepShow.
  const auto colliders = owner ? owner->GetPlaceColliders() : std::vector<Ref<PlaceItemCollider>>();
  if (index < 0 || static_cast<size_t>(index) >= colliders.size())
    return Log::Warning("archive load item failed : " + id);
  owner->AddSceneItem(item, colliders[static_cast<size_t>(index)]);
}

Ref<Object> BaseScene::KeepShow() {
  // A sibling of the scenery, not a part of it, so hiding the place doesn't switch off what was
  // created during the game.
  Ref<Object> root = Host().Child("KeepShow");
  if (!root) root = World::instance().Create("KeepShow", Host());
  return root;
}

void BaseScene::Describe(Fields& fields) {
  FIELDS(_scene_id, _scene_name, _isClose, _is_city, _sceneRect, _hangOutSceneRect, _sceneRootLandMark,
         _groundY, _is_archive, _sceneSea, _sceneSun, _sceneMoon, _sceneCloud, _sceneGlow, _obj_rain,
         _sceneMat, _windowCam, _dontDisableCam, _lightOnCountRatio, _useSceneLampStates, _maxLightCount,
         _camData, _fitCameraToRoom, _cameraRoomXBounds, _limitCameraViewportLeft, _limitCameraViewportRight,
         _cameraViewportXBounds);
  // Offered for reading only, since these two result from SetIsShow and from characters coming and
  // going.
  fields.Read("IsShow", [this] { return _isShow; });
  fields.Read("pawns", [this] { return _allPawns; });
}

}  // namespace seaside
