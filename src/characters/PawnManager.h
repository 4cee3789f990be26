#pragma once
#include "characters/PlayerState.h"
#include "core/ArchiveInterface.h"
#include "core/Singleton.h"
#include "player/PlayerController.h"

#include <string_view>
#include <vector>

namespace seaside {

// The registry of all characters and of the vehicles that stand in the world.
class PawnManager : public SingletonManager<PawnManager>, public ArchiveInterface {
 public:
  void Init() override;
  void InitAllPawn();
  void ReInitAllPawnStateGoals() {}

  const std::vector<Ref<PlayerState>>& AllPawns() const { return _allPawns; }
  // The first with that number or name id; none when there is nobody.
  Ref<PlayerState> GetPlayerByUUID(int uuid) const;
  Ref<PlayerState> GetPlayerByPeopleNameId(std::string_view id) const;
  Ref<VehicleBase> GetVehilce(std::string_view uuid) const;

  Ref<PlayerController> MainController() const { return _playerController; }
  bool CheckIsPlayer(Ref<PawnController> controller) const {
    return controller && controller == _playerController;
  }

  Json ArchiveSave() override {
    return Json::MakeObject({{"player_list", Json::MakeArray()}, {"vehicle_list", Json::MakeArray()}});
  }
  void ArchiveLoad(const Json&) override {}
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<PlayerState>> _allPawns;
  Ref<PlayerController> _playerController;
};

}  // namespace seaside
