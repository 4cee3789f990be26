/*
 * Runs the life of a thing in a place: it sets up its item and colliders, stacks other things on
 * it, tells it when it comes into view, and saves and loads it. Init must come first, since
 * OnEnable does nothing before it and loading needs the colliders it gathers. A stack is linked
 * from both sides: the lower thing lists its children, and a child remembers its collider.
 * Visibility starts with SetOwningSceneIsShow, which enters the thing in the shared list that
 * UpdateShownItems walks. Saving and loading recurse, so one record holds a whole stack.
 */
#include "world/objects/SceneItem.h"

#include "characters/PawnController.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "core/save/DataTranslateTool.h"
#include "core/time/ClockManager.h"
#include "economy/stalls/StallItem.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "items/bags/BegItem.h"
#include "player/NCamera.h"
#include "player/placing/PlaceItemCollider.h"
#include "player/placing/PlaceItemManager.h"
#include "tables/ItemConfig.h"
#include "world/BaseSceneManager.h"

#include <algorithm>
#include <limits>

namespace seaside {

namespace {

REGISTER_COMPONENT(SceneItem);

// The items of shown places. UpdateShownItems removes the destroyed ones.
std::vector<Ref<SceneItem>> shownItems;

int LevelOfLicence(std::string_view itemId) {
  return itemId == "chai_chu_xu_ke" ? 1 : itemId == "gao_ji_chai_chu_xu_ke" ? 2 : 0;
}

}  // namespace

// The names stand in the order of the enumerators. The argument only selects the overload; its
// value is ignored.
std::vector<const char*> NamesOf(PlaceItemType) {
  return {"GROUND_", "OPP_GROUND_", "WALL_", "PHYSICAL_", "SEED_", "PAINT_BUCKET", "ITEM_WALL"};
}
std::vector<const char*> NamesOf(PlaceConversionType) { return {"NONE", "HORIZONTAL"}; }
std::vector<const char*> NamesOf(PlaceWhere) { return {"HOME_", "STREET_", "OWN_LAND_", "WILD_"}; }

void SceneItem::Init() {
  if (_hasInit) return;
  // Adds in 64 bits, because going past 2147483647 in an int would be undefined. ArchiveLoad later
  // replaces this id with the saved one.
  _uuid = SCENEITEM_UUID = Wrap32(int64_t{SCENEITEM_UUID} + 1);
  // An item that was set before Init is kept.
  if (CheckOwnBegItemIsNull() && !_OwnBegItemId.empty())
    SetOwnerBegItem(std::make_shared<BegItem>(_OwnBegItemId));
  if (!_rootPlaceCollider) _rootPlaceCollider = Host().GetBelow<PlaceItemCollider>(Inactive::Include);
  // The order of this list matters: saves refer to a collider by its index in it.
  if (_placeColliders.empty()) _placeColliders = Host().AllBelow<PlaceItemCollider>(Inactive::Include);
  // Overrides find the item and the colliders ready, but HasInit is still false.
  InitFunc();
  _hasInit = true;
  // Makes up for an earlier OnEnable, which returned early because _hasInit was not set.
  OnEnable();
}

void SceneItem::InitFunc() {}

// An item that becomes active in a shown place is shown at once.
void SceneItem::OnEnable() {
  if (!_hasInit) return;
  if (const Ref<BaseScene> scene = Host().GetAbove<BaseScene>()) SetOwningSceneIsShow(scene->IsShow());
}

// Makes the object ready for another Init. _OwnBegItemId stays, so that Init builds a fresh item
// from it.
void SceneItem::OnReset() {
  _ownerBegItem = nullptr;
  _childSceneItems.clear();
  _dependPCollider = nullptr;
  _hasConversion = _hasInit = false;
}

// What it is

void SceneItem::SetOwnerBegItem(std::shared_ptr<BegItem> item) {
  // Null drops the item but leaves _OwnBegItemId, from which the name can still be found.
  _ownerBegItem = std::move(item);
  if (!_ownerBegItem) return;
  _ownerBegItem->_owner_scene_item = this;
  _OwnBegItemId = _ownerBegItem->itemId;
  for (const std::string& tag : _owningAddTag) _ownerBegItem->AddTag(tag, /*toChildren=*/true);
}

bool SceneItem::CheckOwnBegItemIsNull() const { return !_ownerBegItem || _ownerBegItem->itemId.empty(); }

std::string SceneItem::GetTxtName() {
  const Ref<ResourceTag> tag = Host().Get<ResourceTag>();
  // The id of the resource comes first, then that of the item. An id without a table row falls
  // through to the next source, and txtName is the last.
  const ItemConfig* row = tag ? ItemConfig::GetData(tag->GetResId()) : nullptr;
  if (!row && !_OwnBegItemId.empty()) row = ItemConfig::GetData(_OwnBegItemId);
  return GText::GetLocalizeText(row ? row->textName : txtName);
}

ScenePosPair SceneItem::GetScenePosPair() {
  const Vec3 pos = Host().Position();
  Ref<BaseScene> scene = Host().GetAbove<BaseScene>();
  // A thing outside the hierarchy of a scene is located by its position; if that fails too, the
  // scene id is empty.
  if (!scene) scene = BaseSceneManager::instance->GetPointScene(pos);
  return {scene ? scene->SceneId() : "", pos};
}

int SceneItem::GetHouseAddGrade() {
  const float* grade = _ownerBegItem ? _ownerBegItem->_add_property.Find("add_house_grade") : nullptr;
  return grade ? Truncate(*grade) : 0;
}

int SceneItem::SOrder() const {
  // A group on the object itself overrides whatever its sprites say.
  if (const Ref<SortingGroup> group = Host().Get<SortingGroup>()) return group->SortingOrder();
  const Ref<SpriteRenderer> sprite = Host().GetBelow<SpriteRenderer>();  // on a child of what sways
  // That is -2147483648 + 10000 = -2147473648, so a thing without a sprite loses to one with a
  // usual order when a click has to choose.
  if (!sprite) return std::numeric_limits<int>::min() + 10000;
  const Ref<SortingGroup> group = sprite->Host().Get<SortingGroup>();
  return group ? group->SortingOrder() : sprite->SortingOrder();
}

// What one may do with it

const char* SceneItem::MoveRefusal(Ref<PawnController> pawn) {
  const ItemConfig* row = CheckOwnBegItemIsNull() ? nullptr : ItemConfig::GetData(_ownerBegItem->itemId);
  // Ownership is settled before the table is asked: a thing with no item, no table row or another
  // owner counts as part of the place.
  if (!row || !pawn || !pawn->_player || _ownerBegItem->owningPlayer() != pawn->_player) return kBelongsHere;
  if (row->CanbeGetOrMove != 0) return nullptr;
  // Only a level above 0 can be met by a licence, so only then does the sentence mention one.
  return _sceneItemPlaceLevel > 0 ? "它固定在这里，只能用拆除许可拆掉" : "它固定在这里，不能再挪动";
}

void SceneItem::MoveItem(Ref<PawnController> pawn) {
  if (CanMove(pawn)) PlaceItemManager::instance->PlayerBeginMovingItem(this);
}

bool SceneItem::CanBeRemovingByItem(const std::shared_ptr<BegItem>& tool) {
  // A higher licence covers lower levels: 2 >= 1. The test for 0 is needed because other tools
  // have level 0, and 0 >= 0 would let them demolish what must stay.
  return _sceneItemPlaceLevel != 0 && tool && LevelOfLicence(tool->itemId) >= _sceneItemPlaceLevel;
}

// Placing it, and other things on it

bool SceneItem::CheckCanPlace(PlaceWhere where) const { return Contains(_placeWhereList, where); }

bool SceneItem::AddSceneItem(Ref<SceneItem> child, Ref<PlaceItemCollider> collider) {
  // A collider marked _toParent hands the child down. A vase put on a cloth with such a collider
  // is registered with the table, at the collider on which the cloth stands. This repeats until a
  // collider is unmarked or nothing is below.
  if (collider && collider->_toParent && _dependPCollider)
    if (const Ref<SceneItem> below = _dependPCollider->Host().GetAbove<SceneItem>())
      return below->AddSceneItem(child, _dependPCollider);
  // Adding it twice succeeds without firing the event again.
  if (child == Ref<SceneItem>(this) || Contains(_childSceneItems, child)) return true;
  // Nothing has been changed yet, so a refusal leaves both things as they were.
  if (!CanAddSceneItem(child, collider)) return false;
  child->_dependPCollider = collider;
  child->_placeLayer = _placeLayer;
  if (collider) child->Host().SetParent(collider->Host());
  // Listeners see the child with its collider and layer set, but not yet in _childSceneItems.
  onAddSceneItemEvent(child, collider);
  if (_childSceneItems.empty() && ClockManager::instance) {
    auto& minute = Clock().minuteUpdate;
    // The handler stays registered when the list runs empty, so the next first child would add a
    // second one without this.
    minute.RemoveAll(this);
    minute.Add(this, [this] { tickClearChildSceneItems(); });
  }
  _childSceneItems.push_back(child);
  return true;
}

bool SceneItem::RemoveSceneItem(Ref<SceneItem> child, Ref<PlaceItemCollider> collider) {
  // Listeners still find the child in the list. Its _dependPCollider is not touched here;
  // LeaveDependItem clears it.
  onRemoveSceneItemEvent(child, collider);
  std::erase(_childSceneItems, child);
  return true;
}

void SceneItem::LeaveDependItem() {
  // Clears the link first, so listeners of the removal already see the thing standing on nothing.
  const Ref<PlaceItemCollider> place = std::exchange(_dependPCollider, nullptr);
  if (const Ref<SceneItem> below = place ? place->Host().GetAbove<SceneItem>() : nullptr)
    below->RemoveSceneItem(this, place);
}

void SceneItem::tickClearChildSceneItems() {
  // A destroyed child leaves an empty reference, which would make IsEmpty report contents that are
  // gone.
  std::erase_if(_childSceneItems, [](const Ref<SceneItem>& child) { return !child; });
}

Ref<SceneItem> SceneItem::GetSceneItemByBegItem(const std::shared_ptr<BegItem>& item) const {
  for (const Ref<SceneItem>& child : _childSceneItems)
    if (child && child->_ownerBegItem == item) return child;
  return nullptr;
}

void SceneItem::Conversion() {
  // The flag flips for types that don't mirror, too. A second call restores the scale: 1, -1, 1.
  _hasConversion = !_hasConversion;
  if (_placeConversioType != PlaceConversionType::HORIZONTAL) return;
  const Vec2 scale = Host().LocalScale();
  Host().SetLocalScale({-scale.x, scale.y});
}

void SceneItem::OnPlaceFinished() { Send(MESSAGE_TYPE::ON_PLACE_FINISHED, {Ref<Object>(Host())}); }

void SceneItem::OnRemovePlaced() { Send(MESSAGE_TYPE::ON_REMOVE_PLACED, {Ref<Object>(Host())}); }

// Whether it is seen

void SceneItem::SetOwningSceneIsShow(bool isShown) {
  if (_owningSceneIsShow == isShown) return;
  _owningSceneIsShow = isShown;
  // A hidden thing stays listed until the next UpdateShownItems, so hiding and showing it in
  // between must not list it twice.
  if (isShown && !_isListed) {
    shownItems.push_back(this);
    _isListed = true;
  }
  UpdateOwningSceneIsShowStatus();
  // Reads the member again, since the hook may have changed it. Showing the place leaves
  // _selfIsShow to UpdateShow, which knows the distance.
  if (_owningSceneIsShow) return;
  SetSelfIsShow(false);
}

void SceneItem::SetSelfIsShow(bool isShown) {
  const bool hasChanged = _selfIsShow != isShown;
  _selfIsShow = isShown;
  if (hasChanged) UpdateSelfIsShowStatus();
  if (!_selfIsShow) _isNearPlayer = false;  // the hook may have turned it on again
}

void SceneItem::SetIsNearPlayer(bool isNear) {
  // OnPlayerPass runs on arrival only, not on each frame that the player stays.
  const bool hasCome = isNear && !_isNearPlayer;
  _isNearPlayer = isNear;
  if (hasCome) OnPlayerPass();
}

void SceneItem::UpdateShow(Vec2 playerPos) {
  const Vec2 pos = Host().Position();
  const float dx = std::abs(playerPos.x - pos.x), dy = std::abs(playerPos.y - pos.y);
  // Height alone can hide it, but sideways distance must be large from both the player and the
  // view. With dx 15 and 4 from the view it stays shown; with dy 11 it is hidden wherever the
  // camera is.
  if (dy > 10 || (dx > 10 && NCamera::FromView(pos.x) > 10)) {
    if (_selfIsShow) SetSelfIsShow(false);
    return;
  }
  if (!_selfIsShow) SetSelfIsShow(true);
  SetIsNearPlayer(dx < 0.2f && dy < 2);
}

void SceneItem::UpdateShownItems(Vec2 playerPos) {
  bool hasGaps = false;
  for (size_t i = 0; i < shownItems.size(); ++i) {  // a hook may add to the list
    SceneItem* item = shownItems[i].Get();
    if (!item || !item->_owningSceneIsShow) {
      // Without this, SetOwningSceneIsShow would not list the thing again when its place is next
      // shown.
      if (item) item->_isListed = false;
      // Blanked, not erased, so the indices hold during the walk; the gaps are closed after the
      // loop.
      shownItems[i] = nullptr;
      hasGaps = true;
    } else if (item->IsActive()) {
      // An inactive thing keeps its entry and is updated again once it is active.
      Guarded([&] { item->UpdateShow(playerPos); }, [&] { return item->Path(); });
    }
  }
  if (hasGaps) std::erase_if(shownItems, [](const Ref<SceneItem>& item) { return !item; });
}

// Saving

Json SceneItem::ArchiveSave() {
  const Vec3 pos = Host().Position();
  Json::Object record;
  record.Reserve(16);
  if (!OfflineUUID().empty()) record.Add("offline_uuid", OfflineUUID());
  record.Add("uuid", _uuid);
  if (!CheckOwnBegItemIsNull()) record.Add("own_beg_item", _ownerBegItem->ToJson());
  record.Add("item_id", _OwnBegItemId);
  if (const Ref<ResourceTag> tag = Host().Get<ResourceTag>()) record.Add("res_id", tag->GetResId());
  record.Add("enable_archive", _enableArchive);
  record.Add("pos", DataTranslateTool::VecToJson(pos));
  if (const Ref<BaseScene> scene = Host().GetAbove<BaseScene>())
    record.Add("pos_to_scene", DataTranslateTool::VecToJson(pos - scene->WorldPos()));
  record.Add("scale", DataTranslateTool::VecToJson(Vec3(Host().LocalScale(), 1)));
  if (const Ref<SpriteRenderer> sprite = Host().Get<SpriteRenderer>())
    record.Add("sorting_order", sprite->SortingOrder());
  else if (const Ref<SortingGroup> group = Host().Get<SortingGroup>())
    record.Add("sorting_order", group->SortingOrder());

  Json children = Json::MakeArray();
  for (const Ref<SceneItem>& child : _childSceneItems) {
    if (!child || !child->_enableArchive) continue;
    // Without a collider there is no index to save, so the child is left out of the record.
    if (!child->_dependPCollider) {
      Log::Warning("when save sceneitem ,child item has not dependDCollider. item: " + child->Host().Path());
      continue;
    }
    const auto place = std::find(_placeColliders.begin(), _placeColliders.end(), child->_dependPCollider);
    Json entry = child->ArchiveSave();
    // A child on the third collider gets 2. One whose collider isn't listed gets -1, which
    // LoadChild turns into 0 with a warning.
    entry["depend_collider_index"] =
        place == _placeColliders.end() ? -1 : static_cast<int>(place - _placeColliders.begin());
    children.Push(std::move(entry));
  }
  record.Add("child_items", std::move(children));
  if (const Ref<StallItem> stall = Host().Get<StallItem>()) record.Add("stall_item", stall->ArchiveSave());

  Json parts = Json::MakeArray();
  for (const Ref<SceneItem>& part : Host().AllBelow<SceneItem>()) {
    // What stands on the thing has a collider and is saved above; only built-in parts belong here.
    if (part == Ref<SceneItem>(this) || part->_dependPCollider) continue;
    Json entry = part->ArchiveSave();
    // ArchiveLoad finds the part again by this name.
    entry["name"] = part->Host().Name();
    parts.Push(std::move(entry));
  }
  record.Add("self_child_items", std::move(parts));
  record.Add("has_conversion", _hasConversion);
  Json json = std::move(record);
  DescribeSave(SaveFields::To(json));
  return json;
}

void SceneItem::ArchiveLoad(const Json& json) {
  // Reads everything that can throw before it changes anything.
  const int uuid = json.At("uuid").AsInt();
  const Vec3 pos = DataTranslateTool::JsonToVec(json.At("pos"));
  // The new item is complete before the old one is replaced. A record without one keeps the item
  // from Init.
  if (json.Has("own_beg_item")) SetOwnerBegItem(BegItem::CreateBegItemFromJson(json["own_beg_item"]));
  _uuid = uuid;
  Host().SetPosition(pos);
  // Before the things on it, which are put where they were seen
  if (json.Get("has_conversion", false) != _hasConversion) Conversion();
  if (json.Has("sorting_order")) {
    const int order = json["sorting_order"].AsInt();
    if (const Ref<SpriteRenderer> sprite = Host().Get<SpriteRenderer>())
      sprite->SetSortingOrder(order);
    else if (const Ref<SortingGroup> group = Host().Get<SortingGroup>())
      group->SetSortingOrder(order);
  }
  _enableArchive = json.Get("enable_archive", _enableArchive);
  for (const Json& child : json["child_items"].Items()) LoadChild(child);
  if (json.Has("stall_item"))
    if (const Ref<StallItem> stall = Host().Get<StallItem>()) stall->ArchiveLoad(json["stall_item"]);
  for (const Json& part : json["self_child_items"].Items()) {
    const Ref<Object> object = Host().Child(part.Get("name", ""));
    const Ref<SceneItem> item = object ? object->Get<SceneItem>() : nullptr;
    // A part that no longer exists is skipped, and a broken record doesn't stop the parts after
    // it.
    if (item) LoadGuarded(*item, part);
  }
  ArchiveInterface::ArchiveLoad(json);
}

// Catching here, for one item at a time, means that a broken child costs itself and its own stack,
// but not the thing below it.
bool SceneItem::LoadGuarded(SceneItem& item, const Json& json) {
  try {
    item.ArchiveLoad(json);
    return true;
  } catch (const std::exception& error) {
    Log::Warning("a saved item can't be read: " + item.Host().Path() + ": " + error.what());
    return false;
  }
}

Ref<SceneItem> SceneItem::CreateFromSave(const std::string& id, const Json& json, Ref<Object> parent) {
  ResourceManager& resources = Resources();
  const Ref<Object> object = resources.InstanceObj(id, parent);
  const Ref<SceneItem> item = object ? object->Get<SceneItem>() : nullptr;
  if (item) {
    // Must precede loading: the children in the record refer to the colliders that Init collects.
    item->Init();
    if (LoadGuarded(*item, json)) return item;
  }
  // Reached with an object if it has no SceneItem or its record failed; a half-loaded thing must
  // not stay in the world.
  if (object) resources.DestoryInstanceObj(object);
  return nullptr;
}

void SceneItem::LoadChild(const Json& json) {
  // Created without a parent; AddSceneItem attaches it to the collider.
  const Ref<SceneItem> child =
      CreateFromSave(json.Get(json.Has("res_id") ? "res_id" : "item_id", ""), json, nullptr);
  if (!child) return;
  int index = json.Get("depend_collider_index", -1);
  if (index < 0) {
    Log::Warning("Archive Error: depend_collider_index can't < 0");
    index = 0;
  }
  if (static_cast<size_t>(index) < _placeColliders.size())
    AddSceneItem(child, _placeColliders[static_cast<size_t>(index)]);
  const Vec2 scale = child->Host().LocalScale();  // it may have been mirrored with what it stands on
  // Takes only the sign from the save and keeps the present size: 1.2 with a saved -1 becomes
  // -1.2. Without a saved scale nothing changes.
  child->Host().SetLocalScale({std::copysign(scale.x, json["scale"].Get("x", scale.x)), scale.y});
}

void SceneItem::Describe(Fields& fields) {
  fields.Read("_uuid", [this] { return _uuid; });
  FIELDS(_OwnBegItemId, _isLandMark, txtName, _canBeRemoved, _enableArchive, _placeItemType, _placeColliders,
         _rootPlaceCollider, _placeConversioType, _placeWhereList, _sceneItemPlaceLevel, _owningAddTag,
         _hasClickWord, _clickWordStr);
  // Given as getters only, since the setters of these flags also run hooks.
  fields.Read("OwningSceneIsShow", [this] { return _owningSceneIsShow; });
  fields.Read("SelfIsShow", [this] { return _selfIsShow; });
}

}  // namespace seaside
