/*
 * Runs a vehicle from its creation or loading through riding, driving, trunk and stall to saving.
 * Each fixed step takes the driver's input or target, lets it change the engine state and moves
 * the body; the state in turn sets poses, lights, sounds and animation. Driver and passengers are
 * kept in separate members, with seat 0 for the driver and the passengers from seat 1 on. A
 * rider's drive state, vehicle link, parent and pose have to change together, which AddDriver,
 * AddPassenger and RemovePlayer see to.
 */
#include "world/vehicles/VehicleBase.h"

#include "characters/Pawn.h"
#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GlobalDefinition.h"
#include "core/resources/ResourceManager.h"
#include "core/save/DataTranslateTool.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Drawable.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "tasks/HeadArrowManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/CellParts.h"
#include "world/BaseSceneManager.h"
#include "world/GroundActiveSpace.h"
#include "world/Walls.h"
#include "world/sky/TimeSetter.h"
#include "world/vehicles/Mabiao.h"
#include "world/vehicles/Parking.h"
#include "world/vehicles/SII_ChargingPile.h"

#include <numbers>

namespace seaside {

namespace {

REGISTER_COMPONENT(VehicleBase);

constexpr float kDeadZone = 0.1f;  // for input, and for the distance to the target
// The warning comes when the energy falls to the first value; with none left, input counts only
// for the second, which is 30 percent.
constexpr float kNearlyEmpty = 0.1f, kEmptyCrawl = 0.3f;
constexpr float kHelmetSpeed = 1.2f, kWaterSpeed = 0.1f, kUnseenSpeed = 2;
constexpr float kSecondsOverturned = 1.5f;
constexpr size_t kSavedPassengers = 3, kLoggedVisits = 50;
constexpr int kInFront = 9;  // added to the sorting order, which is up to 90, while the player drives

void SetPlaying(const Ref<AudioSource>& sound, bool plays) {
  if (sound) sound->SetPlaying(plays);
}

// Does nothing while there is no manager or no dashboard is loaded.
void RefreshDashboard() {
  if (const Ref<SceneMabiao> dashboard =
          MabiaoManager::instance ? MabiaoManager::instance->TSceneMabiao() : nullptr)
    dashboard->OnUpdateOnOffStatus();
}

// Without its own sorting group, a rider is drawn among the parts of the vehicle.
void SetDrawnAlone(const PawnController& pawn, bool isAlone) {
  if (const Ref<SortingGroup> group = pawn.Host().Get<SortingGroup>()) group->SetEnabled(isAlone);
}

std::string PassengerKey(size_t seat) { return "passenger_" + std::to_string(seat); }

}  // namespace

std::vector<const char*> NamesOf(VehicleState) { return {"SHUT_DOWN", "READY", "RUNNING"}; }

Ref<VehicleBase> VehicleBase::CreateForPlayer(const std::string& templateId, Vec3 pos) {
  ResourceManager& resources = Resources();
  const Ref<Object> object =
      resources.InstanceObj(templateId, PawnManager::instance->Host().Child("vehicles"));
  const Ref<VehicleBase> vehicle = object ? object->Get<VehicleBase>() : nullptr;
  if (!vehicle) {
    resources.DestoryInstanceObj(object);
    Log::Warning("\"" + templateId + "\" is no vehicle");
    return nullptr;
  }
  object->SetPosition(pos);
  // Added in 64 bits, because signed overflow in 32 bits would be undefined.
  player_vehicle_this_uuid = Wrap32(int64_t{player_vehicle_this_uuid} + 1);
  // The id of the head arrow is made from this, so it has to be set before an arrow can appear.
  vehicle->_vehilce_uuid = Format("player_vehilce_{0}", {player_vehicle_this_uuid});
  vehicle->Init();
  Player()->AddVehilce(vehicle);
  // The arrow needs the player to own the vehicle, which is the case only after AddVehilce.
  vehicle->updateHeadArrowState();
  return vehicle;
}

Ref<VehicleBase> VehicleBase::DeliverToPlayer(const std::string& templateId, Vec3 parkingPlace) {
  const Ref<VehicleBase> vehicle = CreateForPlayer(templateId, parkingPlace);
  if (vehicle) vehicle->ParkNear(parkingPlace);
  return vehicle;
}

// Only the x of the place counts; the height comes from the vehicle's own setting. The random
// shift of up to 5 units spreads out vehicles that are sent to the same place. It has to be
// applied before the search, which starts from the present position.
void VehicleBase::ParkNear(Vec3 place) {
  Host().SetLocalRotation(0);  // it may come from a slope
  Host().SetPosition(Vec2(place.x + Random::Real(-5, 5), _set_vehilce_pos_y));
  Host().SetPosition(FreeParkingPlace(*this, GetScenePosPair()).pos);
}

void VehicleBase::InitFunc() {
  SceneInteractItem::InitFunc();
  _isLeft = Host().LocalScale().x > 0;
  // These are the volumes at full loudness. They are kept because UpdateEngineSound overwrites the
  // volume of the sources.
  if (_audio_run) _runVolume = _audio_run->Volume();
  if (_audio_ready) _readyVolume = _audio_ready->Volume();
  updateHeadArrowState();
  // Without a size there is no trunk, and the pointer stays null.
  if (_begSize >= 1) _vehilceBeg = std::make_shared<TBeg>(nullptr, "", _begSize);
}

// Riders

std::vector<Ref<PawnController>> VehicleBase::AllPawns() const {
  std::vector<Ref<PawnController>> riders = _passengeres;
  riders.push_back(_driver);
  // Takes out the empty driver's seat as well as empty passenger seats, so callers need no null
  // test.
  std::erase(riders, nullptr);
  return riders;
}

// The sorting order changes by the difference between the new and the old driver. From 40 it goes
// to 49 when the player gets in and back to 40 when the player leaves. This has to happen before
// _driver is replaced. Null empties the seat and shuts the engine down.
void VehicleBase::SetDriver(Ref<PawnController> driver) {
  const auto change = [](const Ref<PawnController>& pawn) { return pawn && pawn->IsPlayer() ? kInFront : 0; };
  if (const Ref<SortingGroup> looks = Host().Get<SortingGroup>())
    looks->SetSortingOrder(looks->SortingOrder() + change(driver) - change(_driver));
  _driver = driver;
  if (!driver) {
    ToVehicleState(VehicleState::SHUT_DOWN);
    _thisSpeed = 0;
    SetShown(_obj_speedUp, false);
  }
  updateHeadArrowState();
}

// Seat 0 belongs to the driver, and passenger i sits on i + 1. The parent is set first, as scale,
// position and rotation are relative to it. A seat without an entry in the lists gets scale 1 and
// the origin of the parent.
void VehicleBase::Seat(PawnController& rider, size_t seat) {
  Object& body = rider.Host();
  body.SetParent(_driver_root ? _driver_root : Ref(Host()));
  body.SetLocalScale(seat < set_local_scales.size() ? Vec2(set_local_scales[seat]) : Vec2(1, 1));
  body.SetLocalPosition(seat < set_local_poss.size() ? set_local_poss[seat] : Vec3());
  body.SetLocalRotation(0);
  SetDrawnAlone(rider, false);
  UpdatePlayerPState(rider);
}

bool VehicleBase::AddDriver(Ref<PawnController> pawn) {
  if (_driver) {
    Log::Warning("该车当前已有司机 ：" + _vehilce_uuid);
    return false;
  }
  // Has to come first: leaving the old vehicle clears the drive state and the vehicle link that
  // are set below.
  pawn->CheckAndDownVehicle();
  // Before Seat, which picks the driver's pose by comparing with _driver.
  SetDriver(pawn);
  pawn->SetTDriveState(DriveState::DRIVE);  // first: only a driver gets the dashboard
  pawn->SetTVehicle(this);
  Seat(*pawn, 0);
  return true;
}

bool VehicleBase::AddPassenger(Ref<PawnController> pawn) {
  if (std::ssize(_passengeres) >= _maxPassengerNum) {
    Log::Warning("该车乘客数量已满 ： " + _vehilce_uuid);
    return false;
  }
  pawn->CheckAndDownVehicle();
  pawn->SetTDriveState(_passenger_can_move ? DriveState::PASSENGER_CAN_MOVE : DriveState::PASSENGER);
  pawn->SetTVehicle(this);
  _passengeres.push_back(pawn);
  // The size after the push is the seat number, so the first passenger gets seat 1.
  Seat(*pawn, _passengeres.size());
  return true;
}

// Returns false and changes nothing for a pawn that does not ride here. The pose is left as it is,
// so the caller has to set a new one, as PawnDownCar does.
bool VehicleBase::RemovePlayer(Ref<PawnController> pawn) {
  if (pawn && pawn == _driver) {
    SetDriver(nullptr);
  } else if (pawn && std::erase(_passengeres, pawn) > 0) {
    // They move up, so that the next passenger gets a free seat.
    for (size_t i = 0; i < _passengeres.size(); ++i)
      if (_passengeres[i]) Seat(*_passengeres[i], i + 1);
  } else {
    Log::Warning("乘客不属于该车 ： " + _vehilce_uuid);
    return false;
  }
  pawn->SetTDriveState(DriveState::NONE);
  pawn->SetTVehicle(nullptr);
  // The parent changes before rotation and scale, which would otherwise be relative to the
  // vehicle.
  pawn->Host().SetParent(PawnManager::instance->Host());
  pawn->Host().SetLocalRotation(0);
  pawn->Host().SetLocalScale({_isLeft ? 1.f : -1.f, 1});
  pawn->SetIsLeft(_isLeft);
  SetDown(*pawn, pawn->FootPos()->Position(), BaseSceneManager::instance->GetPawnScene(pawn));
  SetDrawnAlone(*pawn, true);
  return true;
}

void VehicleBase::SetDown(PawnController& pawn, Vec2 foot, Ref<BaseScene> place) {
  constexpr float kGroundReach = 1.25f;  // beside a car on a bridge, the ground can be that much higher
  Ref<GroundActiveSpace> ground;
  if (place) place->GetPosInGroundActiveSpace(foot, foot, ground, kGroundReach);
  // Slightly above the ground that was found, so that the feet do not start inside it.
  pawn.SetWorldPosBySetFootPos(foot.x, foot.y + 0.15f);
  // The target moves along, so that no target from before remains.
  pawn.SetTargetPos(pawn.Host().Position());
}

// Puts the character behind the vehicle, or in front of it if a wall is in the way.
void VehicleBase::SetDownBeside(PawnController& pawn) {
  constexpr float kHalfWidth = 0.25f, kInReach = 0.1f;
  const float halfLength = Host().Get<BoxCollider>()->Size().x / 2;  // the outline is wider on a slope
  // Behind a vehicle that faces left is to the right, so the way is positive. With a length of 4
  // it is 2 + 0.1 = 2.1.
  const float way = (halfLength + kInReach) * (_isLeft ? 1.f : -1.f);
  const Vec2 foot = FootPos()->Position();
  const Box feet{foot - Vec2(kHalfWidth, 0), foot + Vec2(kHalfWidth, kHalfWidth)};
  SetDown(pawn, foot + Vec2(seaside::FreeWay(feet, way) == way ? way : -way, 0), Place());
}

void VehicleBase::PawnDownCar(Ref<PawnController> pawn) {
  if (RemovePlayer(pawn)) pawn->SetPState(PawnState::Idle);
}

void VehicleBase::PawnByCar(Ref<PawnController> pawn) {
  pawn->CheckAndUnHoldItem();
  if (pawn->IsPlayer()) pawn->WithDrawHandItem(/*addToBeg=*/true);
  AddPassenger(pawn);
}

void VehicleBase::PawnDriveCar(Ref<PawnController> pawn) {
  pawn->CheckAndUnHoldItem();
  // Townspeople drive on with their lunch in hand. Else the boatman's passengers would sit there alone.
  if (!pawn->WithDrawHandItem(/*addToBeg=*/true) && pawn->IsPlayer())
    return CommonUIUtils::AddQuickMsg(pawn->IsInEating() ? "当前正在食用物品，请食用完毕后再使用物品"
                                                         : "请先收回手上的物品");
  AddDriver(pawn);
}

// SHUT_DOWN and READY share one pose; only RUNNING has its own. SetTVehicleState calls this for
// each rider, and Seat for a new one.
void VehicleBase::UpdatePlayerPState(Ref<PawnController> pawn) {
  const bool runs = _vehicleState == VehicleState::RUNNING;
  if (pawn == _driver)
    pawn->SetPState(runs ? _driver_drive_act : _driver_ready_act);
  else
    pawn->SetPState(runs ? _passenger_drive_act : _passenger_ready_act);
  pawn->SetIsLeft(_isLeft);
}

// Takes the passengers along; the driver's own change of scene is not made here.
void VehicleBase::OnChangeVehicleScene(Ref<SceneEntrance> entrance) {
  for (const Ref<PawnController>& rider : AllPawns())
    if (rider != _driver) BaseSceneManager::instance->DirectPawnChangeScene(rider, entrance);
}

// Where it is, and its look

Ref<Object> VehicleBase::FootPos() {
  // Looked up once and then kept. A vehicle without such a child uses its own origin instead.
  if (!_footPos) _footPos = Host().Child("FootPos");
  return _footPos ? _footPos : Ref(Host());
}

// Keeps the present offset between origin and foot: with the origin at 2 and the foot at 0.5, a
// foot height of 1 puts the origin at 2.5. The offset turns with the vehicle, so the rotation must
// be set before this.
void VehicleBase::SetWorldPosBySetFootPos(float x, float y) {
  Host().SetPosition(Vec2(x, y) + Vec2(Host().Position() - FootPos()->Position()));
}

bool VehicleBase::IsOnItsWheels() const {
  constexpr float kSteepest = 45;  // degrees; no ground is as steep
  // The remainder brings full turns back to nearly 0, so 350 degrees counts as -10.
  return std::abs(std::remainder(Host().LocalRotation(), 360.f)) < kSteepest;
}

// Turns it as the ground slopes between its wheels, and lifts it out of the ground.
void VehicleBase::StandOnGround() {
  constexpr float kGroundReach = 20;
  // Levelled first, so that the foot is measured without the old slope.
  Host().SetLocalRotation(0);
  const Vec2 foot = FootPos()->Position();
  const Ref<BaseScene> place = Place();
  const auto groundAt = [&](float x) {
    Vec2 point(x, foot.y);
    Ref<GroundActiveSpace> ground;
    if (place) place->GetPosInGroundActiveSpace(point, point, ground, kGroundReach);
    return point;
  };
  // The wheels are taken to be a quarter of the length from the foot, so 1 unit to each side for a
  // length of 4.
  const float toWheel = Host().Get<BoxCollider>()->Size().x / 4;
  const Vec2 left = groundAt(foot.x - toWheel), right = groundAt(foot.x + toWheel), way = right - left;
  // Ground that rises by 0.2 over the 2 units between the wheels gives about 5.7 degrees.
  Host().SetLocalRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
  // Only ever lifts: a foot at 1 goes up to a mean ground height of 1.2, but stays at 1 over 0.8.
  SetWorldPosBySetFootPos(foot.x, std::max(foot.y, (left.y + right.y) / 2));
}

// The middle decides first, so on a border the vehicle belongs to the place that holds its middle.
// The two ends count only if the middle is in no place. Null means that it is outside everywhere.
Ref<BaseScene> VehicleBase::Place() const {
  const Vec2 at = Host().Position();
  const Box outline = Outline();
  for (const float x : {at.x, outline.min.x, outline.max.x})
    if (const Ref<BaseScene> place = BaseSceneManager::instance->GetPointScene({x, at.y})) return place;
  return nullptr;
}

ScenePosPair VehicleBase::GetScenePosPair() {
  const Ref<BaseScene> place = Place();
  return {place ? place->SceneId() : "", Host().Position()};
}

Ref<Sea> VehicleBase::SeaAround() const {
  const Ref<BaseScene> place = Place();
  return place ? place->SceneSea() : nullptr;
}

Box VehicleBase::Outline() const { return Host().Get<BoxCollider>()->Bounds(); }

// A positive way leads to the right. The walls shorten it first, then the sea of the place, if
// there is one. A result equal to the argument means that nothing is in the way; callers compare
// the two with ==, and MoveTo takes 0 as blocked.
float VehicleBase::FreeWay(float way) const {
  const Box outline = Outline();
  way = seaside::FreeWay(outline, way);
  const Ref<Sea> sea = SeaAround();
  if (!sea) return way;
  const WorldRect water = sea->SeaRect();
  return seaside::FreeWay(outline, way, {{water.x, water.y}, {water.xMax(), water.yMax()}});
}

// Moves the vehicle to where it could be driven from the middle of its place. If it is outside of all places,
// it goes to the nearest street.
void VehicleBase::PutBack() {
  const Vec2 at = Host().Position();
  Ref<BaseScene> place = Place();
  // If there is no street either, the vehicle stays where it is.
  if (!place) place = BaseSceneManager::instance->GetNearestStreet(at.x);
  if (!place) return;
  const WorldRect area = place->Area();
  const bool isInside = area.Contains(at);
  const Vec2 middle(area.Center().x, isInside ? at.y : place->WorldPos().y);
  // It has to stand in the middle before FreeWay is asked, since that measures from the present
  // outline.
  Host().SetPosition(middle);
  const float way = at.x - middle.x, free = FreeWay(way);
  // The old spot can be reached, so the vehicle returns there with its rotation and velocity
  // untouched.
  if (isInside && free == way) return Host().SetPosition(at);

  // Otherwise it goes as far toward the old spot as it can: from a middle at 50 toward 58, with 5
  // units free, it ends at 55.
  Vec2 foot = middle + Vec2(free, 0);
  Ref<GroundActiveSpace> ground;
  place->GetPosInGroundActiveSpace(foot, foot, ground, area.height);
  Host().SetLocalRotation(0);
  SetWorldPosBySetFootPos(foot.x, foot.y + 0.05f);
  if (const Ref<Body> body = Host().Get<Body>()) body->SetVelocity({});
}

// A positive x scale faces left, which is also how InitFunc reads the direction back.
void VehicleBase::SetIsLeft(bool isLeft) {
  _isLeft = isLeft;
  const Vec2 scale{isLeft ? 1.f : -1.f, Host().LocalScale().y};
  if (scale != Host().LocalScale()) Host().SetLocalScale(scale);
}

void VehicleBase::SetIsLightOn(bool isOn) {
  _isLightOn = isOn;
  SetShown(_obj_lightOn, isOn);
  SetShown(_obj_lightOff, !isOn);
}

// The arrow marks a vehicle that the player owns and nobody drives. OnDestroy builds the same id,
// so the two must stay alike.
void VehicleBase::updateHeadArrowState() {
  const std::string id = "vehicle_" + _vehilce_uuid;
  if (!_driver && Player()->HasVehicle(this))
    HeadArrowManager::instance->CreateHeadArrow(id, Host(), 0);
  else
    HeadArrowManager::instance->RemoveHeadArrow(id);
}

// Engine and motion

void VehicleBase::SetTVehicleState(VehicleState state) {
  // Stored first, because the poses and sounds updated below read the member.
  const VehicleState before = std::exchange(_vehicleState, state);
  if (before == state) return;
  SetShown(_obj_inStall, _isInStall && state != VehicleState::RUNNING);  // folded while it drives
  // The lights follow only the switch between off and on, so a light that the player has turned
  // off stays off between READY and RUNNING.
  if (before == VehicleState::SHUT_DOWN || state == VehicleState::SHUT_DOWN)
    SetIsLightOn(state != VehicleState::SHUT_DOWN);
  if (_driver) UpdatePlayerPState(_driver);
  for (const Ref<PawnController>& rider : _passengeres)
    if (rider) UpdatePlayerPState(rider);
  UpdateEngineSound();
  if (!_animator) return;
  _animator->SetBool("ready", state == VehicleState::READY);
  _animator->SetBool("running", state == VehicleState::RUNNING);
  _animator->SetBool("shut_down", state == VehicleState::SHUT_DOWN);
}

// How loud the player hears it, from 0 to 1.
float VehicleBase::Loudness() const {
  constexpr float kFullWithin = 2, kSilentBeyond = 18;
  if (Hero().TVehicle() == Ref(this)) return 1;
  // Fades evenly between the two distances: at 10 units it is (18 - 10) / 16 = 0.5. The player's
  // own vehicle is at full loudness.
  const float distance = Length(Vec2(Host().Position() - Hero().Host().Position()));
  return std::clamp((kSilentBeyond - distance) / (kSilentBeyond - kFullWithin), 0.f, 1.f);
}

// Scales the volumes that InitFunc kept, so repeated calls do not fade the sound further. Each
// source belongs to one state, so when shut down both are silent.
void VehicleBase::UpdateEngineSound() {
  const float loudness = Loudness();
  const auto update = [&](const Ref<AudioSource>& engine, float volume, VehicleState state) {
    if (!engine) return;
    engine->SetVolume(volume * loudness);
    const bool plays = loudness > 0 && _vehicleState == state;
    if (engine->IsPlaying() != plays) engine->SetPlaying(plays);
  };
  update(_audio_run, _runVolume, VehicleState::RUNNING);
  update(_audio_ready, _readyVolume, VehicleState::READY);
}

// False means either that the state is already set or that the change is refused. Callers that
// need to know which one look at _vehicleState afterwards.
bool VehicleBase::ToVehicleState(VehicleState state) {
  if (state == _vehicleState || !CheckToVehicleState(state)) return false;
  SetTVehicleState(state);
  return true;
}

void VehicleBase::ManualStartUp() {
  if (!_needStartUp || _vehicleState != VehicleState::SHUT_DOWN) return;
  ToVehicleState(VehicleState::READY);
  PlaySound(_startUpClipId);
  RefreshDashboard();
}

void VehicleBase::ManualShutdown() {
  if (!_needStartUp || _vehicleState == VehicleState::SHUT_DOWN) return;
  ToVehicleState(VehicleState::SHUT_DOWN);
  RefreshDashboard();
}

// The player steers by input, other drivers go toward their target. Only for those is the sound
// updated here, as their distance to the player changes while the player's own vehicle stays at
// full loudness.
void VehicleBase::OnFixedStep() {
  if (_driver) {
    if (_driver->IsPlayer()) {
      MoveTo(_driver->InputVal_Horizontal());
    } else {
      MoveTo(_driver->TargetPos());
      UpdateEngineSound();
    }
  }
  CheckTurnOver();
  if (!_hasMoved) return;
  const Ref<BaseScene> place = BaseSceneManager::instance->GetPointScene(Host().Position());
  // The flag stays set here, so the next step looks again and gives the vehicle the material of
  // its new place.
  if (!place) return PutBack();
  _hasMoved = false;
  if (place->SceneMat()) GlobalDefinition::ChangeAllMats(Host(), place->SceneMat());
}

// One step under the player's control. The speed is cleared first, so that each early return
// leaves it at 0.
void VehicleBase::MoveTo(float h) {
  _thisSpeed = 0;
  // A blocked direction is treated like no input, so the engine goes back to READY instead of
  // running against the wall.
  if (std::abs(h) > kDeadZone && FreeWay(h * Time::kStep) == 0) {
    CommonUIUtils::AddQuickMsgInDeltaTime("这边过不去了");
    h = 0;
  }
  if (std::abs(h) <= kDeadZone) {
    if (_vehicleState == VehicleState::RUNNING) ToVehicleState(VehicleState::READY);
    return SetShown(_obj_speedUp, false);
  }
  // The first push only starts the engine; driving begins on a later step.
  if (_needStartUp && _vehicleState == VehicleState::SHUT_DOWN) {
    ManualStartUp();
    return PlaySound("vehicle_button");
  }
  // This may also reduce h, so it has to come before the speed is worked out.
  if (_driver->IsPlayer() && _needEnergy && !SpendEnergy(h)) return;
  ToVehicleState(VehicleState::RUNNING);
  if (_vehicleState != VehicleState::RUNNING) return;

  const bool speedsUp = _driver->IsInputSpeedUp();
  // Sounds only on the step in which speeding up begins, not while it lasts.
  if (!std::exchange(_lastIsSpeedUp, speedsUp) && speedsUp) PlaySound(_speedUp_clipId);
  const float helmet = _driver->_player->GetHasEquip("an_quan_mao") ? kHelmetSpeed : 1;
  const float water = _driver->OwnerPawn()->IsInWater() ? kWaterSpeed : 1;
  // All factors multiply: with a helmet in water, a step is 1.2 * 0.1 = 0.12 of the usual one.
  _thisSpeed = helmet * (h * Time::kStep * _speed * _speedRatio) * water * (speedsUp ? _speedUpRatio : 1) *
               (_isJiche ? Player()->_ratio_jiche_maxspeed : 1);
  // Cut to what is free, so that the last step ends at the wall and not in it.
  _thisSpeed = FreeWay(_thisSpeed);
  Host().SetPosition(Host().Position() + Vec3(_thisSpeed, 0));
  SetIsLeft(h < 0);
  SetShown(_obj_speedUp, speedsUp);
  // Ten units of the world count as one, in both directions.
  _this_mileage += std::abs(_thisSpeed) / 10;
  if (_animator) _animator->SetBool("speedup", speedsUp);
}

// Returns false if the vehicle must not move because it is charging. An empty vehicle still moves,
// but h shrinks to 0.3 of itself and the running sound stops.
bool VehicleBase::SpendEnergy(float& h) {
  if (_chargingPile) {
    _chargingPile->AskToInterrupt();
    return false;
  }
  if (_thisEnergy <= 0) {
    h *= kEmptyCrawl;
    SetPlaying(_audio_run, false);
  }
  // Speeding up costs twice its ratio: with a ratio of 1.5, three times the usual energy. Below 0
  // the value is clamped by SetThisEnergy.
  SetThisEnergy(_thisEnergy -
                std::abs(h * _energyPreHVal) * (_driver->IsInputSpeedUp() ? 2 * _speedUpRatio : 1));
  return true;
}

// One step toward a target, measured from the driver and not from the vehicle, since the driver is
// who should arrive. Neither energy nor walls are looked at here.
void VehicleBase::MoveTo(Vec3 target) {
  const float way = target.x - _driver->Host().Position().x;
  if (std::abs(way) <= kDeadZone) return void(ToVehicleState(VehicleState::READY));
  ToVehicleState(VehicleState::RUNNING);
  if (_vehicleState != VehicleState::RUNNING) return;
  SetIsLeft(way < 0);
  // A driver who is out of sight goes at double speed, unless a timetable has to be kept.
  const float step = Time::kStep * _speed * (_driver->IsShow() || HasTimetable() ? 1 : kUnseenSpeed);
  // SetIsLeft also moves the driver, who may have passed the target by that. A full step would then make the
  // vehicle turn again and again.
  const float left = target.x - _driver->Host().Position().x;
  // With 0.3 left and a step of 0.1 it moves 0.1. If turning has carried the driver 0.3 past the
  // target, it moves back by the whole 0.3 at once.
  Host().SetPosition(Host().Position() + Vec3(left * way < 0 ? left : std::clamp(left, -step, step), 0));
}

void VehicleBase::CheckTurnOver() {
  const float angle = Host().LocalRotation();
  if (angle == 0) return;
  // Brings the angle into the range from -180 to 180: 200 becomes -160, which is overturned, and
  // 270 becomes -90, which is not yet.
  const float tilt = std::remainder(angle, 360.f);
  if (std::abs(tilt) <= 90) return;
  Log::Info(Format("GG vehicle turn over : rotation: {0} origin rot : {1}", {tilt, angle}));
  _turnOverAccTime += Time::kStep;
  if (_turnOverAccTime < kSecondsOverturned) return;
  _turnOverAccTime = 0;
  Host().SetLocalRotation(0);
  // Set upright and lifted by 2 units, so that it comes down on its wheels.
  Host().SetPosition(Host().Position() + Vec3(0, 2));
}

// Keeps the energy between 0 and the maximum. The warning comes only when the limit is crossed:
// from 0.12 to 0.09 it appears, from 0.09 to 0.05 it does not.
void VehicleBase::SetThisEnergy(float energy) {
  const float before = std::exchange(_thisEnergy, std::clamp(energy, 0.f, _maxEnergy));
  if (_driver && before > kNearlyEmpty && _thisEnergy <= kNearlyEmpty)
    CommonUIUtils::PlayerAddQuickMsg(_driver, "<color=red>载具能量即将不足，请及时前往充电桩充电</color>");
}

// The trunk, and selling from it

void VehicleBase::OpenTrunk() {
  // The stall and the trunk share the goods, so they are not moved while selling goes on.
  if (_isInStall)
    return CommonUIUtils::AddQuickMsg(
        GText::GFormat("摆摊时不能打开{0}", {GText::GetLocalizeText(_begName)}));
  _vehilceBeg->RemoveUnValidItems();
  CommonUIUtils::ShowBegExchangePanel(_vehilceBeg, _begName);
}

void VehicleBase::SetIsInStall(bool isInStall) {
  _isInStall = isInStall;
  SetShown(_obj_inStall, isInStall);
  PawnManager::instance->OnVehicleChangeStall(this);
}

void VehicleBase::ClearStallLog() {
  _stallBuyInfoList.clear();
  _stallIncome = 0;
}

void VehicleBase::LogStallVisit(const StallBuyInfo& record) {
  // Added on its own and not summed from the list, because the list forgets old visits.
  _stallIncome += record.Income();
  // Some come back several times a day, and still find it too expensive.
  if (record._buyType == StallBuyInfo::WANDERING_)
    std::erase_if(_stallBuyInfoList, [&record](const StallBuyInfo& old) {
      // Only the latest visit counts for the same visitor and item. Purchases are all kept, up to
      // the limit below.
      return old._buyType == StallBuyInfo::WANDERING_ && old._playerNameId == record._playerNameId &&
             old._item->itemId == record._item->itemId;
    });
  _stallBuyInfoList.push_back(record);
  // Drops the oldest record beyond 50; its income stays in the total.
  if (_stallBuyInfoList.size() > kLoggedVisits) _stallBuyInfoList.erase(_stallBuyInfoList.begin());
}

void VehicleBase::OnBeginStall() {
  ClearStallLog();
  SetIsInStall(true);
  CommonUIUtils::AddQuickMsg("开始摆摊");
}

void VehicleBase::onEndStall() {
  ClearStallLog();
  SetIsInStall(false);
  if (_vehilceBeg) _vehilceBeg->RemoveUnValidItems();
  CommonUIUtils::AddQuickMsg("结束摆摊");
}

// Every visit goes into the log, but only a purchase takes goods away and pays the player.
void VehicleBase::OnStallIncome(const std::vector<StallBuyInfo>& visit) {
  for (const StallBuyInfo& record : visit) {
    LogStallVisit(record);
    if (record._buyType != StallBuyInfo::BUY_) continue;
    // The item is shared with whoever else holds the pointer, so they see the lower number too.
    record._item->number -= record._number;
    CommonUIUtils::AddQuickMsg(
        GText::GFormat("您摆摊卖出了<color=red>{0} x{1}</color>，赚取了<color=yellow>{2}</color>",
                       {ItemName(record._item->itemId), record._number, record.Income()}));
    Player()->ChangeMoney(static_cast<float>(record.Income()));
  }
  onStallVisit();
}

// The price is copied, so a later change to the item leaves the record as it was. It is read
// through the member because the parameter has been moved from by then, which requires _item to be
// declared before _price.
StallBuyInfo::StallBuyInfo(std::shared_ptr<BegItem> item, std::string playerNameId)
    : _item(std::move(item)), _playerNameId(std::move(playerNameId)), _price(_item->stall_sale_money) {}

// Using it

bool VehicleBase::CanInteracted(Ref<PawnController> pawn) {
  // Someone in another vehicle is refused, but a rider of this one is not.
  if (!pawn || (pawn->TVehicle() && pawn->TVehicle() != Ref(this))) return false;
  // With a driver at the wheel, others need a free passenger seat; the driver always passes this
  // test.
  if (_driver && pawn != _driver && std::ssize(_passengeres) >= _maxPassengerNum) return false;
  if (_is_self_vehicle && !pawn->_player->HasVehicle(this)) return false;
  return SceneInteractItem::CanInteracted(pawn);
}

void VehicleBase::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) {
  std::vector<CommonOption>& options = _sceneInteractOptionList;
  options.clear();
  // Riders get their options from GetVehicleOptions instead.
  if (pawn->TVehicle()) return;
  if (!_driver) options.emplace_back("驾驶", While(this, [this] { PawnDriveCar(Hero()); }));
  if (_vehilceBeg) options.emplace_back(_begName, While(this, [this] { OpenTrunk(); }));
  if (_vehilceBeg && _canStall)
    options.emplace_back("打开摊位", While(this, [this] { CommonUIUtils::ShowVehicleStallPanel(this); }));
}

std::vector<CommonOption> VehicleBase::GetVehicleOptions(Ref<PawnController>) {
  return {{"下车", While(this, [this] { PawnDownCar(Hero()); })}};
}

// Saving. After a load the driver stands beside it.

Json VehicleBase::ArchiveSave() {
  Json json = SceneInteractItem::ArchiveSave();
  json["vehicle_uuid"] = _vehilce_uuid;
  // A vehicle with a timetable saves nothing more than its id here, neither riders nor energy.
  if (HasTimetable()) return json;
  if (_driver) json["driver"] = _driver->_player->PlayerNameId();
  for (size_t i = 0; i < std::min(_passengeres.size(), kSavedPassengers); ++i)
    if (_passengeres[i]) json[PassengerKey(i)] = _passengeres[i]->_player->PlayerNameId();
  json["this_energy"] = IsInCharging() ? _maxEnergy : _thisEnergy;  // the full charge is paid for
  if (_vehilceBeg) json["vehicle_beg"] = _vehilceBeg->ToJson();
  json["this_mileage"] = _this_mileage;
  if (!_isInStall) return json;
  json["is_in_stall"] = true;
  json["stall_visits"] = Json::MakeArray();
  for (const StallBuyInfo& record : _stallBuyInfoList)
    json["stall_visits"].Push(Json::MakeObject({{"who", record._playerNameId},
                                                {"item_id", record._item->itemId},
                                                {"price", record._price},
                                                {"number", record._number}}));
  // Saved beside the visits, since it also covers those that the log has dropped.
  json["stall_income"] = _stallIncome;
  return json;
}

void VehicleBase::ArchiveLoad(const Json& json) {
  SortingGroup& looks = *Host().Get<SortingGroup>();
  // The order is remembered because loading the base part may replace it.
  const int order = looks.SortingOrder();
  SceneInteractItem::ArchiveLoad(json);
  looks.SetSortingOrder(order);  // it may have been saved while traffic was drawn farther away
  if (json.Has("scale")) SetIsLeft(DataTranslateTool::JsonToVec(json["scale"]).x > 0);
  const PawnManager& people = *PawnManager::instance;
  _vehilce_uuid = json.Get("vehicle_uuid", _vehilce_uuid.c_str());
  for (size_t i = 0; i < kSavedPassengers; ++i) {
    if (!json.Has(PassengerKey(i))) continue;
    const std::string nameId = json.Get(PassengerKey(i), "");
    // Passengers are seated in the order in which they were saved; one who no longer exists is
    // skipped, and the others move up.
    if (const Ref<PlayerState> rider = people.GetPlayerByPeopleNameId(nameId))
      PawnByCar(rider->Controller());
    else
      Log::Warning("there is no passenger \"" + nameId + "\"");
  }
  SetThisEnergy(json.Get("this_energy", _thisEnergy));
  if (_vehilceBeg && json.Has("vehicle_beg")) _vehilceBeg->FromJsonData(json["vehicle_beg"]);
  if (json.Get("is_in_stall", false)) SetIsInStall(true);
  for (const Json& visit : json["stall_visits"].Items()) {
    const std::string itemId = visit.Get("item_id", "");
    // Visits for an item that the tables do not know are left out.
    if (!ItemConfig::GetData(itemId)) continue;
    const auto item = std::make_shared<BegItem>(itemId);
    // Set before the record is made, because its constructor copies the price.
    item->stall_sale_money = std::max(visit.Get("price", 0), 0);
    StallBuyInfo record(item, visit.Get("who", ""));
    record._number = std::max(visit.Get("number", 0), 0);
    // The kind of visit is not saved, so a number of 0 marks someone who bought nothing.
    if (record._number == 0) record._buyType = StallBuyInfo::WANDERING_;
    LogStallVisit(record);
  }
  // Replaces the sum that LogStallVisit has just built up from the visits. Without a saved total
  // that sum remains.
  if (json["stall_income"].IsNumber()) _stallIncome = json["stall_income"].AsInt64();
  if (!_archilveLoadPos || !Place()) {
    Log::Warning("vehicle out of scene : " + Host().Name());
    if (people.HasVehcileInitPos(this)) Host().SetPosition(people.GetVehicleInitPos(this));
  }
  // Position first, then slope: PutBack may move the vehicle, and the ground is measured where it
  // ends up. The player is set down after both, as the place beside it depends on them.
  PutBack();
  StandOnGround();
  if (json.Get("driver", "") == Player()->PlayerNameId()) SetDownBeside(Hero());
  _this_mileage = json.Get("this_mileage", _this_mileage);
  updateHeadArrowState();  // now its owner is known
}

void VehicleBase::OnDestroy() {
  // Cleared before the call, so that the manager finds the stall closed. The managers are tested
  // because they may be destroyed earlier.
  if (std::exchange(_isInStall, false) && PawnManager::instance)
    PawnManager::instance->OnVehicleChangeStall(this);
  if (HeadArrowManager::instance) HeadArrowManager::instance->RemoveHeadArrow("vehicle_" + _vehilce_uuid);
}

void VehicleBase::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_vehilce_uuid, _set_vehilce_pos_y, _maxPassengerNum, _driver_root, set_local_scales, set_local_poss,
         _driver_ready_act, _driver_drive_act, _passenger_ready_act, _passenger_drive_act,
         _passenger_can_move, _passenger_can_jump, _is_self_vehicle, _speed, _speedRatio, _speedUpRatio,
         _isJiche, _needStartUp, _startUpClipId, _speedUp_clipId, _audio_run, _audio_ready, _animator,
         _obj_speedUp, _obj_lightOn, _obj_lightOff, _obj_inStall, _hasMabiao, _mabiaoResId, _needEnergy,
         _maxEnergy, _thisEnergy, _energyPreHVal, _begSize, _begName, _canStall, _archilveLoadPos);
  // These have only a getter, as state, stall and driver must change through their own methods to
  // keep sounds, poses and drawing order in step.
  fields.Read("_vehicleState", [this] { return _vehicleState; });
  fields.Read("_isInStall", [this] { return _isInStall; });
  fields.Read("_this_mileage", [this] { return _this_mileage; });
  fields.Read("_driver", [this] { return _driver; });
  fields.Call("PawnDriveCar", [this] { PawnDriveCar(Hero()); });
}

}  // namespace seaside
