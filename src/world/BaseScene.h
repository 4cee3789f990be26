#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/scene/Object.h"
#include "world/SceneCamData.h"
#include "world/ScenePosPair.h"
#include "world/WorldRect.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class AILandMark;
class Camera;
class Cloud;
class FarmLandBlock;
class Glow;
class GroundActiveSpace;
class HouseState;
class MapSceneRecordCell;
class Moon;
class PawnController;
class SceneEntrance;
class SceneGroundActiveSpace;
class SceneItem;
class SceneItemID;
class SceneLight;
class Sea;
class SII_HoldPeople;
class Sun;

// A place of the town: a street, a room, an island, the sea floor. All places lie side by side in one world
// and keep running while the player is elsewhere. Everything that belongs to a place lies below its root.
class BaseScene : public Component, public ArchiveInterface {
 public:
  // Prepares the place: once, at the start of a game or when the place is created.
  void Init();

  // ---- What it is
  const std::string& SceneId() const { return _scene_id; }
  void SetSceneId(std::string id) { _scene_id = std::move(id); }
  const std::string& SceneName() const { return _scene_name; }
  void SetSceneName(std::string name) { _scene_name = std::move(name); }
  std::string GetUniqueId() const { return _scene_id; }
  bool IsClose() const { return _isClose; }  // indoors
  bool IsCity() const { return _is_city; }
  bool IsArchive() const { return _is_archive; }  // false: what is left there is gone after a load
  Ref<HouseState> ReleventHouseState() const;

  // ---- Where it is
  Vec3 WorldPos() const { return Host().Position(); }
  const WorldRect& SceneRect() const { return _sceneRect; }  // relative to the place's root
  WorldRect SceneRect_World() const { return _sceneRect.MovedBy(WorldPos()); }
  const WorldRect& HangOutSceneRect() const { return _hangOutSceneRect; }
  Ref<AILandMark> SceneRootLandMark() const { return _sceneRootLandMark; }  // if set, its box is the area
  float GroundY() const { return _groundY; }
  ScenePosPair GetSceneCenterPosPair() const {
    return {_scene_id, Vec3(SceneRect_World().Center(), WorldPos().z)};
  }
  WorldRect Area() const;  // the area in world coordinates
  bool CheckPointIsInScene(Vec2 point) const { return Area().Contains(point); }
  bool GetPointInScene(Vec2 point) const { return SceneRect_World().Contains(point); }
  // The ground from one end to the other, on which its animals walk. Docks are no part of it.
  Ref<SceneGroundActiveSpace> Ground() const;
  // Finds the nearest point of the ground or a dock, less than `enable_offset` away. If there is none, the
  // outputs stay unchanged.
  bool GetPosInGroundActiveSpace(Vec2 pos, Vec2& out_ground_pos, Ref<GroundActiveSpace>& out_space,
                                 float enable_offset) const;
  Ref<FarmLandBlock> GetPointFarmlandblock(Vec2 pos, int& cell_idx, float enable_offset) const;
  // Finds the map markers left and right of a point. Returns 0 at the left one, 1 at the right one.
  float GetRroundedMapSceneRecordCellByPos(Vec2 pos, Ref<MapSceneRecordCell>& cell_left,
                                           Ref<MapSceneRecordCell>& cell_right) const;

  // ---- The characters in it
  const std::vector<Ref<PawnController>>& GetAllPawns() const { return _allPawns; }
  uint64_t Arrivals() const { return _arrivals; }  // changes whenever somebody comes
  bool HasPawn(Ref<PawnController> pawn) const;
  void EnterPawn(Ref<PawnController> pawn, Ref<SceneEntrance> entrance);
  void ExitPawn(Ref<PawnController> pawn);
  void DirectEnterPawn(Ref<PawnController> pawn);  // adds the character without moving it
  void ReInitGetPawnsInScene();                    // lists the characters by where they stand
  void Tick();  // uses the automatic entrances for a player who stands in one

  // ---- The things in it
  // The parent of what belongs to the place from the beginning. It is switched off while the place is hidden.
  Ref<Object> Scenery() const { return Host().Child("NORMAL_STATIC_ITEM"); }
  std::vector<Ref<SceneItem>> _allSceneItems;
  const std::vector<Ref<SceneItem>>& DirectAllSceneItemList() const { return _allSceneItems; }
  std::vector<Ref<SceneItem>> AllSceneItems() const { return _allSceneItems; }
  bool HasSceneItem(Ref<SceneItem> item) const;
  const std::vector<Ref<SII_HoldPeople>>& AllChairs() const { return _allChairs; }
  const std::vector<Ref<SceneItemID>>& AllSceneItemID() const { return _allSceneItemID; }
  std::vector<Ref<SceneEntrance>> AllSceneEntrances() const { return _allSceneEntrances; }
  Ref<SceneEntrance> GetSceneEntrance(std::string_view entrance_id) const;
  // In a room: the way out of the house, as seen from outside. In a street: the nearest door.
  virtual Ref<SceneEntrance> GetNearestEntranceToOuter(Vec3 pos);
  bool HasUsableOutdoorLand() const;
  static Ref<Object> RecursiveFindChild(const Object& parent, std::string_view childName) {
    return parent.FindBelow(childName);
  }
  // The steps of Init that list the place's objects; call one again after its objects have changed.
  void RefreshGroundActiveSpaces();
  void InitAllSceneItems();
  void InitAllSceneButton();
  void ReGetAllSceneEntrances();
  void InitAllPetAnimals();
  void ReGetAllCells();  // the camera and map markers

  // ---- Whether it is shown
  bool IsShow() const { return _isShow; }
  void SetIsShow(bool isShown);
  void UpdateShowStatus();
  void UpdateWindowShowPawn();
  void OnWeatherChanged();
  void RefreshHouseStatusPanel();
  Ref<Sea> SceneSea() const { return _sceneSea; }
  Ref<Sun> SceneSun() const { return _sceneSun; }
  Ref<Moon> SceneMoon() const { return _sceneMoon; }
  Ref<Cloud> SceneCloud() const { return _sceneCloud; }
  Ref<Glow> SceneGlow() const { return _sceneGlow; }
  // The light on the place's characters: the SceneLight of its root.
  Ref<SceneLight> SceneMat() const { return _sceneMat; }
  Ref<Camera> WindowCam() const { return _windowCam; }  // draws this place for the windows of others
  float LightOnCountRatio();
  void SetLightOnCountRatio(float ratio);
  float LightOnRatio();  // how bright the lamps make the place, from 0 to 1

  // ---- How the camera shows it
  const SceneCamData& CamData() const { return _camData; }
  bool FitCameraToRoom() const { return _fitCameraToRoom; }
  bool HasCameraBounds() const {
    return _fitCameraToRoom || _limitCameraViewportLeft || _limitCameraViewportRight;
  }
  void GetCamDataByPos(Vec3 pos, float& camsize, Vec3& camoffset) const;
  // The range of the camera's x in the world. Reduces `size` if the view doesn't fit between the walls.
  Vec2 FitRoomCamera(float& size, float aspect) const;
  void ForceCamUseCamData();
  void UseSceneData() { ForceCamUseCamData(); }

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

  void Describe(Fields& fields) override;

 private:
  void Welcome(Ref<PawnController> pawn);
  Ref<Object> KeepShow();  // the parent of everything that is created during a game
  void LoadItems(const Json& items);
  void LoadCreatedItem(const Json& entry);

  uint64_t _arrivals = 0;
  std::string _scene_id, _scene_name;
  bool _isClose = false, _is_city = false;
  WorldRect _sceneRect, _hangOutSceneRect;
  Ref<AILandMark> _sceneRootLandMark;
  float _groundY = 0;
  bool _is_archive = true;

  std::vector<Ref<PawnController>> _allPawns;
  std::vector<Ref<SII_HoldPeople>> _allChairs;
  std::vector<Ref<SceneItemID>> _allSceneItemID;
  std::vector<Ref<SceneEntrance>> _allSceneEntrances;
  std::vector<Ref<SceneGroundActiveSpace>> _allGroundActiveSpace;
  std::vector<Ref<SceneCamDataCell>> _allSceneDataCellList;      // sorted by x
  std::vector<Ref<MapSceneRecordCell>> _allMapSceneRecordCells;  // sorted by x

  bool _isShow = false;
  bool _hasShowStatus = false;  // SetIsShow has run at least once
  Ref<Sea> _sceneSea;
  Ref<Sun> _sceneSun;
  Ref<Moon> _sceneMoon;
  Ref<Cloud> _sceneCloud;
  Ref<Glow> _sceneGlow;
  Ref<Object> _obj_rain;
  Ref<SceneLight> _sceneMat;
  Ref<Camera> _windowCam;
  bool _dontDisableCam = false;
  float _lightOnCountRatio = 0;
  bool _useSceneLampStates = false;  // the place counts its lamps instead of using _lightOnCountRatio
  float _maxLightCount = 2;          // this many lamps give full brightness

  SceneCamData _camData;
  bool _fitCameraToRoom = false;
  Vec2 _cameraRoomXBounds;  // relative to the root
  bool _limitCameraViewportLeft = false, _limitCameraViewportRight = false;
  Vec2 _cameraViewportXBounds;
};

}  // namespace seaside
