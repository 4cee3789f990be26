#pragma once
#include "core/Singleton.h"
#include "core/save/ArchiveInterface.h"
#include "engine/time/Sequence.h"
#include "world/BaseScene.h"

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace seaside {

class AILandMark;
class AnimalPawn;
class HouseState;
class PawnController;
class SceneEntrance;
class SceneItem;
class SceneItemID;
class SceneWindows;
class SII_Station;
class VritualHouse;
class WorkPlace;

// The registry of all places: which characters and things are where, which places are shown, and the routes
// between places.
class BaseSceneManager : public SingletonManager<BaseSceneManager>, public ArchiveInterface {
 public:
  void Init() override;      // lists the places and everything in them
  void StartUse() override;  // called after the townspeople are created
  void Tick();

  // ---- Places
  std::vector<Ref<BaseScene>> AllSceneList() const { return _allScenes; }
  Ref<BaseScene> GetScene(std::string_view scene_id) const;
  Ref<BaseScene> MainScene() const { return _mainScene; }
  bool IsMainStreetScene(std::string_view scene_id) const;
  Ref<BaseScene> GetPointScene(Vec2 point) const;
  Ref<BaseScene> GetNearestStreet(float x) const;
  Ref<BaseScene> GetSceneItemScene(Ref<SceneItem> item) const;
  Ref<BaseScene> GetAnimalScene(Ref<AnimalPawn> animal) const;
  // Puts a townsperson who is in no place back to the starting point.
  Ref<BaseScene> GetPawnScene(Ref<PawnController> pawn);
  Ref<BaseScene> GetMainPlayerScene();
  void ReInitAllScenePawns();  // lists every place's characters by where they stand

  // ---- The things in them
  Ref<SceneItemID> GetSceneItemID(std::string_view key) const;
  Ref<AILandMark> GetAILandMarkById(std::string_view id) const;
  const std::vector<Ref<AILandMark>>& AllAILandMarks() const { return _allAILandMarks; }
  std::vector<Ref<SceneItem>> AllLandMarks() const { return _allLandMarks; }
  Ref<HouseState> GetHouse(std::string_view houseId) const;
  std::vector<Ref<HouseState>> AllHouseList() const { return _allHouseList; }
  // Sorted from left to right.
  std::vector<Ref<SII_Station>> AllBusStation() const { return _allBusStations; }
  Ref<WorkPlace> GetWorkPlaceById(std::string_view place_Id) const;

  // ---- Which places are shown: the player's own, and those behind a window near the player
  void UpdateSceenShowStatus();
  Ref<SceneWindows> GetWindows(std::string_view sceneid) const;
  void AddSceneWindow(Ref<SceneWindows> window);
  void RemoveSceneWindow(Ref<SceneWindows> window);

  // ---- Moving between places. The player moves 0.7 s after the call, while the screen is black; until then
  // other calls don't move the player. Then the message SCENE_CHANGED is sent. Its arguments are the
  // Ref<PawnController>, the Ref<BaseScene> that the character left, the one that it entered, and the
  // Ref<SceneEntrance> used in each of them.
  void PawnChangeScene(Ref<PawnController> pawn, Ref<SceneEntrance> entrance);
  void DirectPawnChangeScene(Ref<PawnController> pawn, Ref<SceneEntrance> to_entrance);
  // Moves the character at once and sends no message.
  void DirectSetPawnSceneAndPos(Ref<PawnController> pawn, Vec3 pos, std::string_view sceneId);
  void AnimalChangeScene(Ref<AnimalPawn> animal, Ref<SceneEntrance> entrance);
  bool IsInMainPlayerChangeScene() const { return _isInMainPlayerChangeScene; }

  // ---- Entrances, and the shortest routes through them
  Ref<SceneEntrance> GetSceneEntrance(std::string_view id) const;
  std::vector<Ref<SceneEntrance>> GetAllEntrance() const { return _allSceneEntrance; }
  // The ids of the entrances to pass. No value if there is no route; an empty list if start and target are
  // the same place.
  std::optional<std::vector<std::string>> GetRoute(Ref<BaseScene> startscene, Ref<BaseScene> endscene);
  std::optional<std::vector<std::string>> GetRoute(std::string_view startscene, std::string_view endscene) {
    return GetRoute(GetScene(startscene), GetScene(endscene));
  }
  void InitEntrances();
  void UpdateEntranceRoute() { _areRoutesOld = true; }

  // ---- Places created during a game
  Ref<VritualHouse> CreateNewVirtualHouse(std::string_view entrance_Id);  // behind that front door
  Ref<VritualHouse> GetVirtualHouse(std::string_view toentranceid) const;
  Ref<BaseScene> CreateDynamicScene(std::string_view scenePerfabId, std::string_view dynamicSceneId = "");
  void RemoveDynamicScene(std::string_view sceneId);
  const std::vector<Ref<BaseScene>>& AllDynamicScenes() const { return _allDynamicScenes; }
  int DynamicUUID() { return _dynamicUUID++; }
  void ReInitSceneEntranceRouteAndHouse();  // call it after places were added or removed

  std::string GetUniqueId() const { return "scene_manager"; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

  void Describe(Fields& fields) override;

 private:
  void InitAllScenes();
  void InitAllHouse();
  void InitSceneItemIDDict();
  void InternalPawnChangeScene(Ref<PawnController> pawn, Ref<BaseScene> from_scene, Ref<BaseScene> to_scene,
                               Ref<SceneEntrance> from_entrance, Ref<SceneEntrance> to_entrance);
  void ChangePlayerScene(std::function<void()> change);
  void CheckCanLeave(const PawnController& pawn) const;
  void FindRoutes();

  std::vector<Ref<BaseScene>> _allScenes;  // in the order of their objects in the scene
  // From left to right.
  std::vector<std::string> _main_street_scene_id_list{"scene_zhuzilin", "scene_main", "scene_pinshuijie",
                                                      "scene_fengtanlu", "scene_lihuawan"};
  std::vector<Ref<SII_Station>> _allBusStations;
  std::unordered_map<std::string, Ref<SceneItemID>> _sceneItemIDDict;
  Ref<BaseScene> _mainScene;  // the place outside the doors of the houses
  std::vector<Ref<HouseState>> _allHouseList;
  std::vector<Ref<SceneItem>> _allLandMarks;
  std::vector<Ref<AILandMark>> _allAILandMarks;
  bool _isInMainPlayerChangeScene = false;
  std::optional<Sequence> _playerChange;
  std::vector<Ref<SceneWindows>> _playerTriggerWindowList;

  std::vector<Ref<SceneEntrance>> _allSceneEntrance;
  std::vector<std::vector<size_t>> scene_routes;  // the entrances to pass; the index is from * count + to
  bool _areRoutesOld = true;                      // the routes are found anew on the next request

  std::vector<Ref<BaseScene>> _allDynamicScenes;
  // The positions beside the town; a removed place leaves an empty entry.
  std::vector<Ref<BaseScene>> _dynamicScenePosIndexList;
  int _dynamicUUID = 1;
  Ref<Object> _dynamic_scene_root, _virtual_house_root;
  std::vector<Ref<VritualHouse>> _allVirtualHouse;
};

}  // namespace seaside
