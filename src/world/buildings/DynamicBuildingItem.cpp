/*
 * Turns a placed item into a building site, the site into a finished house with its own interior
 * scene, and pulls the house down again. A site has _isInBuilding set, a finished house with an
 * interior has _buildingHouseState instead, and both together mean demolition. BuildInterior makes
 * a new interior and LoadInterior a saved one; both call Connect, which fills _buildingHouseState,
 * _scene_id and the ids of both doors. Demolition goes from AskWhatToDo through UnbuildRefusal to
 * OnUnbuild and OnRemove.
 */
#include "world/buildings/DynamicBuildingItem.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/DataTranslateTool.h"
#include "dialog/FateManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "farm/animals/BreedAnimalPawn.h"
#include "homes/HouseState.h"
#include "items/RecipeManager.h"
#include "items/bags/BegItem.h"
#include "player/PlayerController.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/BuildingPanel.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/effects/TimingEffect.h"
#include "world/objects/CoinItem.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(DynamicBuildingItem);
constexpr float kInteriorGap = 200;

// An item without a building recipe gives an empty list. Such a site needs nothing, so
// CheckNeedItemIsEnough passes at once, and pulling the house down returns nothing.
std::vector<DynamicBuildingItem::NeedItem> MaterialsFor(const std::string& itemId) {
  std::vector<DynamicBuildingItem::NeedItem> materials;
  if (const auto recipe = TotalGameManager::instance->GameDataMgr().RecipeMgr().GetBuildingRecipe(itemId))
    for (const auto& need : recipe->_need_item_list) materials.push_back({need._item_id, need._need_number});
  return materials;
}

}  // namespace

std::string DynamicBuildingItem::GetTxtName() { return GText::GetLocalizeText(_dynamicBuildingName); }

// Changes the flag and both looks together, so that one is shown while the other is hidden. It
// plays no effect and sends no message, which lets ArchiveLoad use it too.
void DynamicBuildingItem::SetIsInBuilding(bool isSite) {
  _isInBuilding = isSite;
  _inbuilding_obj->SetActive(isSite);
  _buildingFinished_obj->SetActive(!isSite);
}

bool DynamicBuildingItem::CheckNeedItemIsEnough() const {
  return std::all_of(_thisNeedItemList.begin(), _thisNeedItemList.end(),
                     [](const NeedItem& need) { return need.Missing() <= 0; });
}

void DynamicBuildingItem::PlayBuildingEffect() {
  PlaySound("building_finished");
  TimingEffect::PlayAt("BuildingVfx", Host().Position());
}

// Building it

void DynamicBuildingItem::OnPlaceFinished() {
  SceneInteractItem::OnPlaceFinished();
  SetIsInBuilding(true);
  _thisNeedItemList = MaterialsFor(_OwnBegItemId);
  Story().AddMark("has_placed_" + _OwnBegItemId);
  PlayBuildingEffect();
}

CommonOption DynamicBuildingItem::GetOption() {
  const Ref<DynamicBuildingItem> self = this;
  if (_isInBuilding) return {"建造", [self] { self->ShowBuildingPanel(); }};
  return {GetTxtName(), [self] { self->AskWhatToDo(); }};
}

void DynamicBuildingItem::OnSceneInteractItemSelected(Ref<PawnController>, bool) { ShowBuildingPanel(); }

void DynamicBuildingItem::ShowBuildingPanel() {
  if (!_isInBuilding || _buildingHouseState) return;  // finished, or being demolished
  UIManager::instance->GetPanel<BuildingPanel>()->_buildingItem = this;
  UIManager::instance->ShowPanel(UIPanelIndex::BuildingPanel);
}

void DynamicBuildingItem::OnBuildFinished() {
  if (!CheckNeedItemIsEnough()) return;
  SetIsInBuilding(false);
  PlayBuildingEffect();
  CommonUIUtils::AddQuickMsg("建造完成!", 3.5f);
  // A house with no interior scene or no door is finished all the same, but it gets no
  // _buildingHouseState, and UnbuildRefusal then refuses to pull it down.
  if (!_scenePerfabId.empty() && _mainEntrance) BuildInterior();
  Hero().UpdateOptions(Host(), /*isAdd=*/false);
  Send(MESSAGE_TYPE::BUILD_FINISHED, {Ref<DynamicBuildingItem>(this)});
}

void DynamicBuildingItem::BuildInterior() {
  BaseSceneManager& town = *BaseSceneManager::instance;
  const Ref<BaseScene> interior = town.CreateDynamicScene(_scenePerfabId);
  if (!interior) return;
  // Finds the dynamic scene farthest to the right, starting from the origin, and puts the new one
  // kInteriorGap beyond it. With scenes at x 200 and 400 the new one goes to 600; if none lies
  // right of 0, it goes to 200.
  Vec3 last;
  for (const Ref<BaseScene>& scene : town.AllDynamicScenes())
    if (scene && scene->Host().LocalPosition().x > last.x) last = scene->Host().LocalPosition();
  interior->Host().SetLocalPosition(last + Vec3(kInteriorGap, 0));

  const Ref<SceneEntrance> inside = interior->Host().Get<HouseState_Building>()->_main_entrance;
  // The ids that the doors have so far are extended by a number, so that houses of the same type
  // don't depend on the same door ids. Connect overwrites the old ids, so they are read before it.
  std::string outsideId = _mainEntrance->EntranceId() + "_" + std::to_string(town.DynamicUUID());
  Connect(*interior, std::move(outsideId), inside->EntranceId() + "_" + std::to_string(town.DynamicUUID()));
  _buildingHouseState->owningPlayer = Player();
  _buildingHouseState->SetTHouseOwnerState(HouseOwnerState::BUYED);
  _buildingHouseState->owningPlayer->ReGetHouse();
}

// Connects the doors outside and inside. The outer one becomes a part of the place around the building.
void DynamicBuildingItem::Connect(const BaseScene& interior, std::string outsideId, std::string insideId) {
  _scene_id = interior.SceneId();
  _buildingHouseState = interior.Host().Get<HouseState_Building>();
  _buildingHouseState->_buildingItem = this;
  SceneEntrance& inside = *_buildingHouseState->_main_entrance;
  // The inside door takes copies, since the strings are moved into the outer door right after.
  // Each door leads to the other one's id.
  inside.SetToEntranceId(outsideId);
  inside.SetEntranceId(insideId);
  _mainEntrance->SetEntranceId(std::move(outsideId));
  _mainEntrance->SetToEntranceId(std::move(insideId));

  const Ref<BaseScene> around = Host().GetAbove<BaseScene>();
  _mainEntrance->_scene = around ? around : BaseSceneManager::instance->GetPointScene(Host().Position());
  // With a KeepShow object in the place, the door moves below it and is no longer a child of the
  // building. OnUnbuild therefore has to take it back.
  if (const Ref<Object> keepShow =
          _mainEntrance->_scene ? _mainEntrance->_scene->Host().Child("KeepShow") : nullptr)
    _mainEntrance->Host().SetParent(keepShow);
  // Init and the new routes come after both doors have their ids and the outer door has its place.
  _mainEntrance->Host().SetActive(true);
  _mainEntrance->Init();
  BaseSceneManager::instance->ReInitSceneEntranceRouteAndHouse();
}

// Pulling it down

void DynamicBuildingItem::AskWhatToDo() {
  if (_isInBuilding) return;
  // The check runs when demolition is picked and again on confirmation, since the main house or
  // the things inside may have changed while the panel was open.
  const auto askAgain = While(this, [this] {
    if (const char* why = UnbuildRefusal()) return CommonUIUtils::AddQuickMsg(why, 3);
    CommonUIUtils::ShowConfirmPanel("确定要拆除该建筑吗？图纸用掉了，材料也只能收回一部分。",
                                    While(this, [this] {
                                      if (!UnbuildRefusal()) OnUnbuild();
                                    }));
  });
  CommonUIUtils::AddDownDialog(GetTxtName(), GText::GFormat("您想对{0}做什么操作？", {GetTxtName()}), "",
                               {Costly({"拆除", askAgain}), {"返回", nullptr}});
}

// Null means that demolition may start. The first test comes before the others because they read
// the house, and OnUnbuild relies on the door that Connect has set up.
const char* DynamicBuildingItem::UnbuildRefusal() const {
  if (!_buildingHouseState) return "无法拆除";
  if (Player()->FirstLivingHouse().Get() == _buildingHouseState.Get())
    return "当前房屋是主房屋，不能拆除，请先设定其他房屋为主房屋再进行拆除";
  const Object& house = _buildingHouseState->Host();
  const std::vector<Ref<SceneItem>> things = house.AllBelow<SceneItem>();
  const auto isFurniture = [](const Ref<SceneItem>& thing) {
    return static_cast<bool>(thing->DependPCollider());
  };
  const bool isEmpty = std::ranges::none_of(things, isFurniture) && !house.GetBelow<BreedAnimalPawn>();
  return isEmpty ? nullptr : "请先清空建筑内的家具和动物再拆除";
}

void DynamicBuildingItem::OnUnbuild() {
  // Shows the site again while _buildingHouseState is still set. In this state ShowBuildingPanel
  // and AskWhatToDo both return at once, so neither opens anything during the wait.
  SetIsInBuilding(true);
  _mainEntrance->Host().SetParent(Host());
  CommonUIUtils::PlayBlack(0.3f, 0.5f, 0.2f);
  Sequence().Wait(0.5f).Call(this, [this] {
    // Counts from the recipe, not from _thisNeedItemList. A share is drawn for each material,
    // rounded down and limited to FoldNum: 10 pieces at a share of 0.37 give 3, while a single
    // piece gives 0 and drops nothing.
    for (const NeedItem& material : MaterialsFor(_OwnBegItemId)) {
      const auto left = std::make_shared<BegItem>(material._item_id);
      left->number = std::min(left->Config().FoldNum,
                              Truncate(static_cast<float>(material._need_number) * Random::Real(0.2f, 0.5f)));
      if (left->number > 0) CoinItem::CreateCoinItem(left, Host().Position() + Vec3(0, 3), 3);
    }
    OnRemove();
  });
}

void DynamicBuildingItem::OnRemove() {
  PlayBuildingEffect();
  LeaveDependItem();
  _mainEntrance->Host().DestroyNow();
  Resources().DestoryInstanceObj(Host());
  if (!_buildingHouseState) return;
  // The interior goes at once, so that the player no longer owns it and no route leads there.
  const Ref<Object> interior = _buildingHouseState->Host();
  interior->SetActive(false);
  BaseSceneManager::instance->RemoveDynamicScene(_scene_id);
  interior->DestroyNow();
  Player()->ReGetHouse();
}

// Saving

Json DynamicBuildingItem::ArchiveSave() {
  Json record = SceneInteractItem::ArchiveSave();
  record["is_in_building"] = _isInBuilding;
  record["needitem_list"] = Json::MakeArray();
  for (const NeedItem& need : _thisNeedItemList)
    record["needitem_list"].Push(Json::MakeObject({{"item_id", need._item_id},
                                                   {"need_number", need._need_number},
                                                   {"this_number", need._this_number}}));
  // A site ends here, and so does a house without an interior. ArchiveLoad takes the absent
  // scene_id as the sign that there is no interior to load.
  if (_isInBuilding || !_buildingHouseState) return record;
  BaseScene& interior = *_buildingHouseState->Host().Get<BaseScene>();
  record["scene_id"] = _scene_id;
  record["main_entrance_id"] = _mainEntrance->EntranceId();
  record["building_entrance_id"] = _buildingHouseState->_main_entrance->EntranceId();
  record["scene"] = interior.ArchiveSave();
  record["scene_pos"] = DataTranslateTool::VecToJson(interior.WorldPos());
  record["house"] = _buildingHouseState->ArchiveSave();
  return record;
}

void DynamicBuildingItem::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  SetIsInBuilding(json.Get("is_in_building", _isInBuilding));
  // A record without this list leaves the present materials as they are.
  if (json.Has("needitem_list")) _thisNeedItemList.clear();
  for (const Json& entry : json["needitem_list"].Items()) {
    // The need is raised to 0 first because std::clamp requires an upper bound that isn't below
    // the lower one. A saved 8 of 5 becomes 5 of 5, and a negative need becomes 0 of 0.
    const int needed = std::max(entry.Get("need_number", 0), 0);
    NeedItem need{entry.Get("item_id", ""), needed, std::clamp(entry.Get("this_number", 0), 0, needed)};
    // A material unknown to the item tables is dropped, or it could keep CheckNeedItemIsEnough
    // false for good.
    if (ItemConfig::GetData(need._item_id)) _thisNeedItemList.push_back(std::move(need));
  }
  if (!_isInBuilding && json.Has("scene_id")) LoadInterior(json);
}

void DynamicBuildingItem::LoadInterior(const Json& json) {
  // Uses the saved ids again, unlike BuildInterior, so that the doors and the scene are called the
  // same as when they were saved.
  std::string outsideId = json.At("main_entrance_id").AsText(),
              insideId = json.At("building_entrance_id").AsText();
  const Ref<BaseScene> interior =
      BaseSceneManager::instance->CreateDynamicScene(_scenePerfabId, json["scene_id"].AsText());
  if (!interior) return;
  if (json.Has("scene_pos")) interior->Host().SetPosition(DataTranslateTool::JsonToVec(json["scene_pos"]));
  // Has to come before the house's record is loaded, because it sets _buildingHouseState.
  Connect(*interior, std::move(outsideId), std::move(insideId));
  interior->ArchiveLoad(json["scene"]);
  if (json.Has("house")) _buildingHouseState->ArchiveLoad(json["house"]);
}

void DynamicBuildingItem::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_dynamicBuildingName, _scenePerfabId, _mainEntrance, _inbuilding_obj, _buildingFinished_obj);
  fields.Read("IsInBuilding", [this] { return _isInBuilding; });
}

}  // namespace seaside
