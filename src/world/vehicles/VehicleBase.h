#pragma once
#include "characters/PawnState.h"
#include "world/objects/SceneInteractItem.h"

#include <string>
#include <vector>

namespace seaside {

class Animator;
class AudioSource;
class BaseScene;
class SceneEntrance;
class Sea;
class SII_ChargingPile;
class TBeg;

enum class VehicleState { SHUT_DOWN, READY, RUNNING };
std::vector<const char*> NamesOf(VehicleState);

// A townsperson's visit to the player's stall.
struct StallBuyInfo {
  enum BuyType { BUY_, WANDERING_ };  // bought the item, or found it too expensive
  StallBuyInfo(std::shared_ptr<BegItem> item, std::string playerNameId);

  std::shared_ptr<BegItem> _item;  // the stack in the trunk that the visit was about
  int _number = 0;
  BuyType _buyType = BUY_;
  std::string _playerNameId;

  int _price;  // of one, when they came
  int64_t Income() const { return _buyType == BUY_ ? int64_t{_number} * _price : 0; }
};

// A vehicle that its driver moves left and right. All vehicles lie below the PawnManager's object, and the
// riders below their vehicle. The pictures face left.
class VehicleBase : public SceneInteractItem {
 public:
  inline static int player_vehicle_this_uuid = 10;  // the newest id of the player's own vehicles
  // Creates a vehicle of the player from the template `id`. Returns none, with a warning, if that is no
  // vehicle.
  static Ref<VehicleBase> CreateForPlayer(const std::string& templateId, Vec3 pos);
  // Creates one near a parking place.
  static Ref<VehicleBase> DeliverToPlayer(const std::string& templateId, Vec3 parkingPlace);

  std::string _vehilce_uuid;
  VehicleState _vehicleState = VehicleState::SHUT_DOWN;
  bool _isInPlayerSight = false;
  float _set_vehilce_pos_y = 0;  // the height at which a new one stands
  const std::string& VehilceUUID() const { return _vehilce_uuid; }

  // ---- Riders
  Ref<PawnController> Driver() const { return _driver; }
  const std::vector<Ref<PawnController>>& Passengers() const { return _passengeres; }
  std::vector<Ref<PawnController>> AllPawns() const;  // the driver is last
  int MaxPassengerNum() const { return _maxPassengerNum; }
  bool PassengerCanJump() const { return _passenger_can_jump; }
  bool IsSelfVehicle() const { return _is_self_vehicle; }  // only its owner may drive it
  // Whether it keeps to a timetable: it drives no faster while nobody looks, and its riders aren't saved.
  virtual bool HasTimetable() const { return false; }
  // Where a load puts the player who sat there in it.
  virtual Vec3 PlaceAfterLoad(Vec3 seat) const { return seat + Vec3(0, 1); }
  void PawnDriveCar(Ref<PawnController> pawn);
  void PawnByCar(Ref<PawnController> pawn);  // adds the character as a passenger
  void PawnDownCar(Ref<PawnController> pawn);
  bool AddDriver(Ref<PawnController> pawn);
  bool AddPassenger(Ref<PawnController> pawn);
  bool RemovePlayer(Ref<PawnController> pawn);
  void UpdatePlayerPState(Ref<PawnController> pawn);
  void OnChangeVehicleScene(Ref<SceneEntrance> entrance);  // moves the passengers along, too

  // ---- Position and look
  Ref<Object> FootPos();
  void SetWorldPosBySetFootPos(float x, float y);
  bool IsOnItsWheels() const;  // not on its nose or back
  // How far it can move sideways: not into a wall, and on land not into the sea.
  virtual float FreeWay(float way) const;
  void ParkNear(Vec3 place);  // up to 5 units beside it, or at the next free spot
  ScenePosPair GetScenePosPair() override;
  bool IsLeft() const { return _isLeft; }
  void SetIsLeft(bool isLeft);
  bool IsLightOn() const { return _isLightOn; }
  void SetIsLightOn(bool isOn);
  void updateHeadArrowState();  // shows the arrow over the player's own vehicles while they are parked

  // ---- Engine and motion
  VehicleState TVehicleState() const { return _vehicleState; }
  void SetTVehicleState(VehicleState state);
  bool ToVehicleState(VehicleState state);
  virtual bool CheckToVehicleState(VehicleState) { return true; }
  void ManualStartUp();
  void ManualShutdown();
  virtual void MoveTo(float h);      // one step, moved by the player's input
  virtual void MoveTo(Vec3 target);  // one step, moved by a townsperson's goal
  float Speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }
  float SpeedRatio() const { return _speedRatio; }
  void SetSpeedRatio(float ratio) { _speedRatio = ratio; }
  float ThisSpeed() const { return std::abs(_thisSpeed); }  // the distance of the last step
  // The speed that the dashboard shows.
  float ThisSpeedMh() const { return std::min(ThisSpeed(), 1.f) * 200; }
  float ThisMileage() const { return _this_mileage; }
  bool HasMabiao() const { return _hasMabiao; }  // whether it has a dashboard
  const std::string& MabiaoResId() const { return _mabiaoResId; }

  // ---- Energy. Only the player uses it up.
  float MaxEnergy() const { return _maxEnergy; }
  float ThisEnergy() const { return _thisEnergy; }
  void SetThisEnergy(float energy);
  bool NeedEnergy() const { return _needEnergy && _thisEnergy < _maxEnergy; }
  bool IsInCharging() const { return static_cast<bool>(_chargingPile); }
  Ref<SII_ChargingPile> ChargingPile() const { return _chargingPile; }
  void SetChargingPile(Ref<SII_ChargingPile> pile) { _chargingPile = pile; }

  // ---- The trunk, and selling from it
  Event<> onStallVisit;
  std::shared_ptr<TBeg> VehicleBeg() const { return _vehilceBeg; }  // none if it has no trunk
  bool IsInStall() const { return _isInStall; }
  void SetIsInStall(bool isInStall);
  void OnBeginStall();
  void onEndStall();
  void OnStallIncome(const std::vector<StallBuyInfo>& visit);
  const std::vector<StallBuyInfo>& StallBuyInfoList() const { return _stallBuyInfoList; }  // the last visits
  int64_t StallIncome() const { return _stallIncome; }  // since it was opened

  // ---- Options
  bool CanInteracted(Ref<PawnController> pawn) override;
  const char* MoveRefusal(Ref<PawnController>) override { return "想换个地方停，就把它开过去"; }
  // For a character who rides it.
  virtual std::vector<CommonOption> GetVehicleOptions(Ref<PawnController> pawn);

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void OnFixedStep() override;
  void OnMoved() override { _hasMoved = true; }
  void OnDestroy() override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;
  Ref<BaseScene> Place() const;  // the place that contains it, or one end of it
  Ref<Sea> SeaAround() const;
  virtual void StandOnGround();

  int _maxPassengerNum = 0;

 private:
  void SetDriver(Ref<PawnController> driver);
  void Seat(PawnController& rider, size_t seat);
  static void SetDown(PawnController& pawn, Vec2 foot, Ref<BaseScene> place);
  void SetDownBeside(PawnController& pawn);
  bool SpendEnergy(float& h);  // returns false if it may not move
  float Loudness() const;
  void UpdateEngineSound();
  void CheckTurnOver();
  Box Outline() const;
  void PutBack();
  void OpenTrunk();
  void ClearStallLog();
  void LogStallVisit(const StallBuyInfo& record);

  Ref<PawnController> _driver;
  std::vector<Ref<PawnController>> _passengeres;
  Ref<Object> _footPos, _driver_root;
  std::vector<Vec3> set_local_scales, set_local_poss;  // of the seats; the driver's is first
  PawnState _driver_ready_act = PawnState::Drive_0, _driver_drive_act = PawnState::Drive_0;
  PawnState _passenger_ready_act = PawnState::Ride_0, _passenger_drive_act = PawnState::Ride_0;
  bool _passenger_can_move = false, _passenger_can_jump = false;
  bool _is_self_vehicle = true;

  float _speed = 5, _speedRatio = 1, _speedUpRatio = 1.5f;
  bool _hasMoved = true;  // since its place was looked for
  float _thisSpeed = 0, _this_mileage = 0, _turnOverAccTime = 0;
  bool _isJiche = false;  // whether it is a motorcycle
  bool _needStartUp = false, _lastIsSpeedUp = false, _isLightOn = false, _isLeft = true;
  std::string _startUpClipId, _speedUp_clipId;
  Ref<AudioSource> _audio_run, _audio_ready;
  float _runVolume = 0, _readyVolume = 0;  // near the player
  Ref<Animator> _animator;
  Ref<Object> _obj_speedUp, _obj_lightOn, _obj_lightOff;
  bool _hasMabiao = false;
  std::string _mabiaoResId;

  bool _needEnergy = true;
  float _maxEnergy = 100, _thisEnergy = 100;
  float _energyPreHVal = 0.5f;  // used in each step at full input
  Ref<SII_ChargingPile> _chargingPile;

  int _begSize = 0;
  std::string _begName = "后备箱";
  std::shared_ptr<TBeg> _vehilceBeg;
  bool _canStall = false, _isInStall = false;
  Ref<Object> _obj_inStall;  // the awning and the sign of the stall
  std::vector<StallBuyInfo> _stallBuyInfoList;
  int64_t _stallIncome = 0;
  bool _archilveLoadPos = true;  // loading restores the position, else the vehicle returns to where it starts
};

}  // namespace seaside
