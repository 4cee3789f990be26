#pragma once
#include "characters/state/PlayerState.h"
#include "core/Singleton.h"
#include "core/save/ArchiveInterface.h"
#include "engine/time/Sequence.h"
#include "player/PlayerController.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// The registry of all characters and vehicles in the world. They are children of its object.
class PawnManager : public SingletonManager<PawnManager>, public ArchiveInterface {
 public:
  void Init() override;  // lists the characters
  void InitAllPawn();
  void TickMinute();
  void ReInitAllPawnStateGoals();  // all townspeople plan their day anew, and begin it

  // ---- The characters, in the order of their objects
  std::vector<Ref<PlayerState>> AllPawns() const { return _allPawns; }
  const std::vector<Ref<PlayerState>>& DirectAllPawns() const { return _allPawns; }
  // Return the first character with that number or name id, or none.
  Ref<PlayerState> GetPlayerByUUID(int uuid) const;
  Ref<PlayerState> GetPlayerByPeopleNameId(std::string_view id) const;
  Ref<PlayerController> MainController() const { return _playerController; }
  bool CheckIsPlayer(Ref<PawnController> controller) const {
    return controller && controller == _playerController;
  }
  bool CheckIsPlayer(std::string_view nameId) const { return IsPlayer(GetPlayerByPeopleNameId(nameId)); }
  bool CheckIsPlayer(int uuid) const { return IsPlayer(GetPlayerByUUID(uuid)); }

  // ---- Vehicles
  Ref<VehicleBase> GetVehilce(std::string_view uuid) const;
  // The ones that sell goods.
  std::vector<Ref<VehicleBase>> StalledVehicleList() const { return _stalledVehicleList; }
  void OnVehicleChangeStall(Ref<VehicleBase> vehicle);
  bool HasVehcileInitPos(Ref<VehicleBase> vehicle) const;  // whether the vehicle existed when the game began
  Vec3 GetVehicleInitPos(Ref<VehicleBase> vehicle) const;

  // ---- Mornings. A new day begins for all characters at 5 o'clock, or when the player wakes up, if that is
  // later.
  void OnNewHour();
  void OnNewMorning();
  // Sends townspeople home who are in no place or under water. Vehicles return to where they were at the
  // start.
  void ReverseAllAIPawnAndVehcilePos();

  // ---- Townspeople who stand still or talk with each other
  bool IsPauseAllPawns() const { return _isPauseAllPawns; }
  void SetIsPauseAllPawns(bool isPaused);
  void AddAIPlayerInDialogPair(const std::string& nameId0, const std::string& nameId1);
  void CheckAndRemoveAIPlayerInDialogPair(std::string_view nameId);

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  struct AIPlayerInDialogPair {
    std::string _playerNameId_0, _playerNameId_1;
  };
  struct InitPos {
    Ref<VehicleBase> vehicle;
    Vec3 pos;
  };
  bool IsPlayer(const Ref<PlayerState>& state) const { return state && CheckIsPlayer(state->Controller()); }
  const InitPos* FindInitPos(const Ref<VehicleBase>& vehicle) const;
  void SendHome(PlayerState& pawn);
  void MakeVehicle(const std::string& uuid, const Json& saved);

  std::vector<Ref<PlayerState>> _allPawns;
  Ref<PlayerController> _playerController;
  std::vector<Ref<VehicleBase>> _stalledVehicleList;
  std::vector<InitPos> _initVehiclePosDict;
  bool _isPauseAllPawns = false;
  // The targets to which they were walking.
  std::vector<std::pair<Ref<PawnController>, Vec3>> _savePawnTargetPos;
  std::optional<Sequence> seq_behaviour;
  std::vector<AIPlayerInDialogPair> _allAIPlayerInDialogPairList;
};

}  // namespace seaside
