#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "world/ScenePosPair.h"

#include <string>
#include <vector>

namespace seaside {

class AILandMark;
class Animator;
class BaseScene;
class ClickableItem;
class Dust;
class PawnController;
class PlayerState;
class SII_Bath;
class SII_Bed;
class SceneEntrance;
class SceneItem;

enum class HouseOwnerState { NONE, HIRED, BUYED };
std::vector<const char*> NamesOf(HouseOwnerState);

// A whole number that is kept between two limits.
class HouseProperty {
 public:
  int ThisVal() const { return _thisVal; }
  void SetThisVal(int value);
  int MinVal() const { return _minVal; }
  void SetMinVal(int value) { _minVal = value; }
  int MaxVal() const { return _maxVal; }
  void SetMaxVal(int value) { _maxVal = value; }

  Json ToJson() const;
  void FromJson(const Json& json);

 private:
  int _thisVal = 0, _minVal = 0, _maxVal = 0;
};

// A home: its owner, its content and its value. The component sits on the root of the place, or above several
// places. Things inside find it with `Host().GetAbove<HouseState>()`.
class HouseState : public Component, public ArchiveInterface {
 public:
  static constexpr int kDischargeGrade = -5;  // for each dropping

  // ---- Kind and position
  std::string _house_id, _houseName, _housePlaceStr;
  int _houseHirePrice = 0, _houseTotalPrice = 0;
  bool _isRealHouse = false;    // it is a place of the town, gathers dust and is saved
  bool _isNpcHouse = false;     // it belongs to a townsperson
  bool _isLivingHouse = false;  // it can be the player's main home
  Ref<BaseScene> _rootScene;
  ScenePosPair housePos() const;  // where its owner arrives

  const std::string& HouseId() const { return _house_id; }
  void SetHouseId(std::string id) { _house_id = std::move(id); }
  int HouseUUID() const { return _house_uuid; }
  const std::string& HouseName() const { return _houseName; }
  const std::string& HousePriceStr() const { return _housePlaceStr; }  // the name of the district
  int HouseHirePrice() const { return _houseHirePrice; }
  int HouseTotalPrice() const { return _houseTotalPrice; }
  bool IsRealHouse() const { return _isRealHouse; }
  bool IsLivingHouse() const { return _isLivingHouse; }
  bool IsNpcHouse() const { return _isNpcHouse; }

  virtual void InitHouse();  // later calls do nothing
  virtual void OnEnterPawn(Ref<PawnController> pawn);
  virtual void OnExitPawn(Ref<PawnController> pawn);

  // ---- The owner. Set the owner first, then the state.
  Ref<PlayerState> owningPlayer;
  HouseOwnerState THouseOwnerState() const { return _houseOwnerState; }
  void SetTHouseOwnerState(HouseOwnerState state);
  void ReInitHouseItemsOwning();  // makes the things inside the owner's property

  // ---- The content, updated each game minute
  std::vector<Ref<SceneItem>> GetAllFurnitureList();
  Ref<SII_Bed> GetBed() const;
  Ref<SII_Bath> Bath() const { return _bath; }
  const std::vector<Ref<AILandMark>>& HouseLandMarkList() const { return _houseLandMarkList; }
  Ref<AILandMark> RandomHouseLandMark() const;
  int MaxAnimalNumber() const { return _maxAnimalNumber; }
  bool CheckIsCrowed() const;  // the house has reached its best number of animals, or exceeds it

  const std::vector<Ref<Dust>>& DirectGetAllDust() const { return _allDust; }
  int DustNum() const { return static_cast<int>(_allDust.size()); }  // includes droppings
  int DischargeNum() const;
  void ClearAllDust();
  void OnDustCleared(Ref<Dust> dust);

  // ---- The grade, the energy and the electricity bill. The grade is also the amount of energy for a day.
  int _val_grade = 0;
  HouseProperty _val_energy;
  OrderedMap<std::string, float> _electricFeeDict;  // this month's cost by item id

  int OwnGrade() const { return _ownGrade; }
  int GradeVal() const { return _val_grade; }
  int DustGrade() const;
  int FlowerGrade() const;
  bool SpendEnergy(int amount);  // returns false, without spending anything, if there is too little
  void AddElectricFee(std::string_view itemId, float fee) { _electricFeeDict[itemId] += fee; }
  float MonthElectricFee() const;

  std::string GetUniqueId() const;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  void updateOwnerState();
  void updateFurnitureList();
  void updateGrade();
  void minuteUpdate();
  void dayUpdate();
  void GatherDust();
  void AddDust(const std::string& templateId, Vec3 position);

  int _house_uuid = 0;
  HouseOwnerState _houseOwnerState = HouseOwnerState::NONE;
  int _ownGrade = 60;
  int _maxAnimalNumber = 5;
  Ref<SceneEntrance> _entrance_in;          // the door inside
  Ref<SceneEntrance> _entrance_out_normal;  // the door outside; locked while nobody lives here
  std::vector<Ref<SceneItem>> _allFurnitureList;
  std::vector<Ref<AILandMark>> _houseLandMarkList;
  Ref<SII_Bath> _bath;
  std::vector<Ref<Dust>> _allDust;
  int _lastDustSecondStamp = 0, dustGenDeltaSeconds = 10800;
  bool _hasInit = false;
};

// The inside of a house that the player has built. The house outside saves it.
class HouseState_Building : public HouseState {
 public:
  Ref<SceneEntrance> _main_entrance;  // the door inside
  Ref<SceneItem> _buildingItem;       // the house outside

  Ref<SceneEntrance> MainEntrance() const { return _main_entrance; }
  Ref<SceneItem> TBuildingItem() const { return _buildingItem; }
  void Describe(Fields& fields) override;
};

// A house with a hatch for animals. A click opens and closes it.
class HouseState_AnimalHouse : public HouseState_Building {
 public:
  bool DoorIsOpen() const { return _doorIsOpen; }
  void SetDoorIsOpen(bool isOpen);
  void InitHouse() override;
  void Describe(Fields& fields) override;

 protected:
  virtual void DoorOpenUpdated() {}

 private:
  bool _doorIsOpen = false;
  Ref<ClickableItem> _trigger_door;
};

// A house for livestock.
class HouseState_Chupeng : public HouseState_AnimalHouse {
 public:
  void Describe(Fields& fields) override;

 private:
  void DoorOpenUpdated() override;

  Ref<Animator> _animator;
};

// A house for poultry.
class HouseState_Jishe : public HouseState_AnimalHouse {
 public:
  void Describe(Fields& fields) override;

 private:
  void DoorOpenUpdated() override;

  Ref<Object> _obj_door_front, _obj_door_reverse;  // while closed, and while open
};

// The cape villa. It belongs to the player after the repair.
class HouseState_CapeVilla : public HouseState {
 public:
  void InitHouse() override;
  void RefreshOwnership();
};

}  // namespace seaside
