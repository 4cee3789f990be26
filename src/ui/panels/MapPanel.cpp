/*
 * Draws the town map with two lists beside it: things that move, namely the player, buses and
 * vehicles, and fixed places. Opening the map rebuilds the items, ties them to tags on the map and
 * fills the cells; from then on secondUpdate moves the tags about once a second. GetTagRectPos
 * turns a world position into a place on the map by way of scenes and recorded points. A choice in
 * a list or on the map ends in SetTSelectMapItemCell, which marks the tag, shows the info box and
 * centres the map. The scrolling goes through MoveMap, which keeps the map within its limits.
 */
#include "ui/panels/MapPanel.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "homes/HouseState.h"
#include "ui/cells/CellList.h"
#include "ui/cells/MapItemCell.h"
#include "ui/cells/MapTag.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/SceneLandMark.h"
#include "world/vehicles/Boat.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(MapPanel);

constexpr float kUnchosenAlpha = 0.7f, kChosenScale = 1.35f;
constexpr float kNotch = 0.8f;  // how far the mouse wheel moves the map, in the interface's world units
constexpr float kListHeight = 440, kListEdges = 20;
constexpr int kFront = std::numeric_limits<int>::max();

struct FixedPlace {
  const char* id;
  MapItemType type;
  const char *name, *desc;
};
// An id here must equal the MapTagId of a tag on the map. A place without such a tag still gets
// its cell in the list, but it can't be shown or chosen on the map, and a warning is logged.
constexpr FixedPlace kFixedPlaces[] = {
    {"scene_mlr", MapItemType::STORE_, "M.L.R服饰店", "商店"},
    {"scene_qinhang", MapItemType::STORE_, "东坡乐坊", "商店"},
    {"scene_zoviz", MapItemType::COMMON_, "Zoviz大厦", "公共场所"},
    {"scene_chehang", MapItemType::STORE_, "八棱汽车", "商店"},
    {"scene_akea", MapItemType::STORE_, "AKEA家居", "商店"},
    {"scene_yico", MapItemType::STORE_, "亿果园水果店", "商店"},
    {"scene_shengxianshichang", MapItemType::STORE_, "好又鲜生鲜市场", "商店"},
    {"scene_como", MapItemType::STORE_, "COMO公寓", "公寓"},
    {"scene_huangmenji", MapItemType::STORE_, "叽叽黄焖鸡", "商店"},
    {"scene_quickmart", MapItemType::STORE_, "QuickMart便利店", "商店"},
    {"scene_litang", MapItemType::COMMON_, "后海小礼堂", "公共场所"},
    {"scene_yiyuan", MapItemType::COMMON_, "后海医疗中心", "公共场所"},
    {"nai_cha", MapItemType::STORE_, "来亿杯奶茶店", "商店"},
    {"scene_atlas", MapItemType::STORE_, "Atlas书店", "商店"},
    {"scene_lemit", MapItemType::STORE_, "Lemit健身房", "商店"},
    {"station_lihuawan", MapItemType::BUS_STATION_, "梨花湾站", "公交车站"},
    {"station_fengtanqiao", MapItemType::BUS_STATION_, "风潭桥站", "公交车站"},
    {"station_pinshuijie", MapItemType::BUS_STATION_, "平水街站", "公交车站"},
    {"station_zhuzilin", MapItemType::BUS_STATION_, "竹子林站", "公交车站"},
    {"station_zoviz", MapItemType::BUS_STATION_, "Zoviz站", "公交车站"},
};

bool IsMe(const MapItemData& item) { return item._mapItemType == MapItemType::ME_; }

// Without a tag this gives the origin, the same value that GetTagRectPos uses for an unknown
// place.
Vec2 PlaceOf(const Ref<MapTag>& tag) { return tag ? Rect::Of(tag->Host())->AnchoredPosition() : Vec2{}; }

void PutAt(const MapItemData& item, Vec2 place) {
  if (item.TMapTag()) Rect::Of(item.TMapTag()->Host())->SetAnchoredPosition(place);
}

Ref<MapTag> Find(const std::vector<Ref<MapTag>>& tags, std::string_view id) {
  const auto found =
      std::find_if(tags.begin(), tags.end(), [&](const Ref<MapTag>& tag) { return tag->MapTagId() == id; });
  return found == tags.end() ? nullptr : *found;
}

}  // namespace

void MapPanel::Init() {
  PhoneAppPanel::Init();
  // Tags with an id belong to fixed places. Those without one form a pool that
  // updateMapItemDataList hands out to moving things.
  for (const Ref<MapTag>& tag : _tags->AllBelow<MapTag>(Inactive::Include))
    (tag->MapTagId().empty() ? _allNoneStaticMapTags : _allStaticMapTags).push_back(tag);
  _allRecordTags = _records->AllBelow<MapTag>(Inactive::Include);
  // With one cell of each type, the icons are ready before the map opens.
  MapItems types;
  for (size_t type = 0; type < _mapItemSpriteList.size(); ++type)
    types.push_back(MakeItem("", static_cast<MapItemType>(type), "", ""));
  FillCells(_leftMapItemCellList, _leftLayout, types);
  _rectMapBody->onBeginDrag_data.Add(
      this, [this](const PointerEvent& event) { _dragLastPos = Ui::instance().FromScreen(event.position); });
  _rectMapBody->onDrag_data.Add(this, [this](const PointerEvent& event) {
    const Vec2 point = Ui::instance().FromScreen(event.position);
    // The last point is replaced in the same step, so each event moves the map by the way since
    // the one before: from (10, 5) to (14, 5) it moves by (4, 0).
    MoveMap(point - std::exchange(_dragLastPos, point));
  });
  _rectMapBody->onScroll_data.Add(this, [this](const PointerEvent& event) {
    MoveMap(Vec2{0, -event.wheel * kNotch});
  });
  _rectMapBody->onClick_data.Add(this, [this](const PointerEvent& event) {
    // The point is converted to the space of the tags, since ChooseAt compares it with their
    // anchored positions.
    ChooseAt(_tags->ToLocal(Ui::instance().FromScreen(event.position)));
  });
}

void MapPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // The order matters: the cells need the new items, the height of the list needs the filled
  // cells, and MoveMapToMe needs the tag that secondUpdate has just placed.
  updateMapItemDataList();
  FillCells(_leftMapItemCellList, _leftLayout, _noneStaticMapItemDataList);
  FillCells(_rightMapItemCellList, _rightLayout, _staticMapItemDataList);
  // A content height of 300 gives a list of 320, while 500 would give 520 and is cut to 440.
  const float height = Rect::Of(*_leftLayout)->PreferredSize().y + kListEdges;
  Rect::Of(*_leftList)->SetSize({Rect::Of(*_leftList)->Size().x, std::min(height, kListHeight)});
  secondUpdate();
  MoveMapToMe();
  // The first cell on the left is the player's own, because MakeMovingItems puts that item first.
  SetTSelectMapItemCell(_leftMapItemCellList.front());
}

void MapPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  // Resets the look of the chosen tag while its cell still holds the old item. It also lets the
  // next opening choose the same cell again, which would otherwise be ignored as no change.
  SetTSelectMapItemCell(nullptr);
}

void MapPanel::OnFrame() {
  PhoneAppPanel::OnFrame();
  _seconds += Time::instance().RealFrame();
  if (_seconds >= 1) secondUpdate();
}

// The lists

std::shared_ptr<MapItemData> MapPanel::MakeItem(std::string id, MapItemType type, std::string name,
                                                std::string desc) const {
  const auto item = std::make_shared<MapItemData>();
  item->_mapItemId = std::move(id);
  item->_mapItemType = type;
  // A type beyond the end of the sprite list leaves the item's sprite as it was created.
  if (const auto index = static_cast<size_t>(type); index < _mapItemSpriteList.size())
    item->_sprite = _mapItemSpriteList[index];
  item->_nameTxt = std::move(name);
  item->_descTxt = std::move(desc);
  return item;
}

MapPanel::MapItems MapPanel::MakeMovingItems() const {
  // The player comes first because ShowPanel chooses the first cell. The bus ids are also the keys
  // with which secondUpdate finds the buses.
  MapItems items{MakeItem("me", MapItemType::ME_, "我的位置", ""),
                 MakeItem("bus_1", MapItemType::BUS_, "公交车", ""),
                 MakeItem("bus_2", MapItemType::BUS_, "公交车", "")};
  const PlayerState& player = *Player();
  // The vehicles keep the player's order, on which secondUpdate relies when it pairs them by
  // index.
  for (int i = 0; i < player.VechileCount(); ++i) {
    const Ref<VehicleBase> vehicle = player.GetVehicle(i);
    items.push_back(
        MakeItem(Format("myvehicle_{0}", {i}), MapItemType::VEHICLE_, vehicle->GetTxtName(), "载具"));
    if (vehicle->Host().Get<Boat>()) items.back()->_sprite = &Pictures::instance().Get("map_icon_boat");
  }
  return items;
}

void MapPanel::updateMapItemDataList() {
  _noneStaticMapItemDataList = MakeMovingItems();
  _staticMapItemDataList.clear();
  for (const FixedPlace& place : kFixedPlaces) {
    _staticMapItemDataList.push_back(MakeItem(place.id, place.type, place.name, place.desc));
    _staticMapItemDataList.back()->SetTMapTag(GetStaticSceneTag(place.id));
    if (!GetStaticSceneTag(place.id)) Log::Warning("GG mapItem._mapItemId : " + std::string(place.id));
  }
  // The pool grows but doesn't shrink. With 3 tags and 5 items, 2 more are created; if a later
  // opening has 4 items, the fifth tag is switched off below.
  while (_allNoneStaticMapTags.size() < _noneStaticMapItemDataList.size())
    _allNoneStaticMapTags.push_back(Templates::instance().Create("map_tag_vehicle", _tags)->Get<MapTag>());
  for (size_t i = 0; i < _allNoneStaticMapTags.size(); ++i) {
    const bool isUsed = i < _noneStaticMapItemDataList.size();
    _allNoneStaticMapTags[i]->Host().SetActive(isUsed);
    if (isUsed) _noneStaticMapItemDataList[i]->SetTMapTag(_allNoneStaticMapTags[i]);
  }
  // There is an item of this type in the list just made, so front() is valid.
  _mapItem_Me = GetMapItemDataList(MapItemType::ME_).front();
  _mapItem_bus_list = GetMapItemDataList(MapItemType::BUS_);
  _mapItem_vehicle_list = GetMapItemDataList(MapItemType::VEHICLE_);
}

MapPanel::MapItems MapPanel::GetMapItemDataList(MapItemType type) const {
  MapItems items;
  for (const MapItems* list : {&_noneStaticMapItemDataList, &_staticMapItemDataList})
    std::copy_if(list->begin(), list->end(), std::back_inserter(items),
                 [type](const auto& item) { return item->_mapItemType == type; });
  return items;
}

void MapPanel::FillCells(Cells& cells, const Ref<Object>& layout, const MapItems& items) {
  const auto setUp = [this](Ref<MapItemCell> cell) {
    cell->Init();
    cell->event_onSelect.Add(this, [this, cell] {
      SetTSelectMapItemCell(cell);
      PlaySound("click");
    });
  };
  ShowCells(cells, items.size(), "MapItemCell", layout, setUp, "");
  for (size_t i = 0; i < items.size(); ++i) cells[i]->SetTMapItemData(items[i]);
}

void MapPanel::SetTSelectMapItemCell(Ref<MapItemCell> cell) {
  // This also ends a call that comes back through the cell's select event, because the new cell is
  // stored before SetIsSelect is called on it.
  if (_selectMapItemCell == cell) return;
  if (const Ref<MapItemCell> before = std::exchange(_selectMapItemCell, cell)) {
    before->SetIsSelect(false);
    const MapItemData& item = *before->TMapItemData();
    if (const Ref<MapTag> tag = item.TMapTag()) {
      // The player's own tag isn't dimmed when another is chosen.
      if (!IsMe(item)) tag->Host().Get<AlphaGroup>()->SetAlpha(kUnchosenAlpha);
      tag->Host().SetLocalScale({1, 1});
    }
  }
  // Hidden first, so it stays hidden when nothing is chosen or the item has no tag.
  _panel_info->SetActive(false);
  if (!cell) return;
  if (!cell->IsSelect()) cell->SetIsSelect(true);
  const MapItemData& item = *cell->TMapItemData();
  txt_panelinfo_desc->SetText(item._descTxt);
  txt_pannelinfo_name->SetText(item._nameTxt);
  const Ref<MapTag> tag = item.TMapTag();
  if (!tag) return;
  tag->Host().Get<AlphaGroup>()->SetAlpha(1);
  tag->Host().SetLocalScale({kChosenScale, kChosenScale});
  // The tag is brought forward before the info box, so the box ends up in front of it.
  tag->Host().SetSiblingIndex(kFront);
  _panel_info->SetSiblingIndex(kFront);
  _panel_info->SetActive(!IsMe(item));
  PlaceInfo();
  // The shift from the tag to the centre, applied to the whole map, brings the tag to the centre
  // as far as the limits in MoveMap allow.
  MoveMap(Vec2(_mapCenter->Position() - tag->Host().Position()));
}

// The map

// Chooses what has the nearest tag.
void MapPanel::ChooseAt(Vec2 point) {
  // This shrinks to the distance of the best tag so far. Tags at 60 and then 40 make it 60 and
  // then 40, and the second wins; at 75 or more a tag isn't considered.
  float reach = 75;  // includes the pin and the building below it
  Ref<MapItemCell> nearest;
  for (const Cells* cells : {&_leftMapItemCellList, &_rightMapItemCellList})
    for (const Ref<MapItemCell>& cell : *cells) {
      // Inactive cells are passed over, as they don't stand for an item on the map now.
      const Ref<MapTag> tag = cell->Host().IsActive() ? cell->TMapItemData()->TMapTag() : nullptr;
      if (!tag) continue;
      // Measured from a point 20 below the tag's position: for a tag at (100, 200), a click at
      // (100, 150) is 30 away, not 50.
      const float way = Length(PlaceOf(tag) + Vec2(0, -20) - point);
      if (way >= reach) continue;
      reach = way;
      nearest = cell;
    }
  if (!nearest) return;
  PlaySound("click");
  SetTSelectMapItemCell(nearest);
  if (const Ref<ScrollView> list = nearest->Host().GetAbove<ScrollView>()) list->Reveal(nearest->Host());
}

Ref<MapTag> MapPanel::GetStaticSceneTag(std::string_view id) const { return Find(_allStaticMapTags, id); }
Ref<MapTag> MapPanel::GetRecordTag(std::string_view id) const { return Find(_allRecordTags, id); }

// Finds where on the map a world position belongs. A closed scene is shown at its own tag or,
// failing that, at the place of its door, found by calling this method again. In an open scene the
// place lies between two recorded points. The origin is returned when there is no scene, door or
// pair of tags to go by.
Vec2 MapPanel::GetTagRectPos(Vec3 pos) const {
  const BaseSceneManager& scenes = *BaseSceneManager::instance;
  Ref<BaseScene> scene = scenes.GetPointScene(pos);
  if (!scene) return {};
  if (scene->IsClose()) {
    if (const Ref<MapTag> tag = GetStaticSceneTag(scene->SceneId())) return PlaceOf(tag);
    // The door of a townsperson's home.
    const Ref<SceneEntrance> door = scene->GetNearestEntranceToOuter(pos);
    return door ? GetTagRectPos(door->Host().Position()) : Vec2{};
  }
  // A building of the player's is shown where it stands.
  const Ref<HouseState> house = scene->ReleventHouseState();
  if (const auto* building = dynamic_cast<const HouseState_Building*>(house.Get());
      building && building->_buildingItem) {
    // The position is now that of the building, so the scene has to be looked up again before the
    // recorded points are searched.
    pos = building->_buildingItem->Host().Position();
    scene = scenes.GetPointScene(pos);
    if (!scene) return {};
  }
  Ref<MapSceneRecordCell> left, right;
  const float ratio = scene->GetRroundedMapSceneRecordCellByPos(pos, left, right);
  const Ref<MapTag> from = left ? GetRecordTag(left->RecordId()) : nullptr;
  const Ref<MapTag> to = right ? GetRecordTag(right->RecordId()) : nullptr;
  // With tags at (0, 0) and (100, 40), a ratio of 0.25 gives (25, 10). A ratio of 1.4 is cut to 1
  // and gives the second tag's place.
  return from && to ? Lerp(PlaceOf(from), PlaceOf(to), std::clamp(ratio, 0.f, 1.f)) : Vec2{};
}

void MapPanel::MoveMap(Vec2 way) {
  Object& body = _rectMapBody->Host();
  // The shift is in world units but the limits are anchored positions, so the map is moved first
  // and then put back within them. With a right limit of 500, an x of 530 becomes 500.
  body.SetPosition(Vec2(body.Position()) + way);
  Rect& rect = *Rect::Of(body);
  const Vec2 place = rect.AnchoredPosition();
  rect.SetAnchoredPosition({std::clamp(place.x, _mapMoveLeftDown.x, _mapMoveRightTop.x),
                            std::clamp(place.y, _mapMoveLeftDown.y, _mapMoveRightTop.y)});
}

void MapPanel::MoveMapToMe() {
  MoveMap(Vec2(_mapCenter->Position() - _mapItem_Me->TMapTag()->Host().Position()));
}

void MapPanel::secondUpdate() {
  // Starting the count again here means that the call from ShowPanel is followed by a full second
  // before the next update.
  _seconds = 0;
  const PlayerState& player = *Player();
  PutAt(*_mapItem_Me, GetTagRectPos(player.Host().Position()));
  for (const auto& bus : _mapItem_bus_list)
    if (const Ref<VehicleBase> vehicle = PawnManager::instance->GetVehilce(bus->_mapItemId))
      PutAt(*bus, GetTagRectPos(vehicle->Host().Position()));
  // The items were made when the map opened, and the player's vehicles may have changed in number
  // since, so the smaller count is used. A vehicle gained meanwhile gets its tag at the next
  // opening.
  for (int i = 0; i < std::min<int>(player.VechileCount(), static_cast<int>(_mapItem_vehicle_list.size()));
       ++i)
    if (const Ref<VehicleBase> vehicle = player.GetVehicle(i))
      PutAt(*_mapItem_vehicle_list[static_cast<size_t>(i)], GetTagRectPos(vehicle->Host().Position()));
  // The chosen tag may have moved, and the info box has to follow it.
  PlaceInfo();
}

void MapPanel::PlaceInfo() {
  if (_selectMapItemCell && _selectMapItemCell->TMapItemData()->TMapTag())
    Rect::Of(*_panel_info)->SetAnchoredPosition(PlaceOf(_selectMapItemCell->TMapItemData()->TMapTag()));
}

void MapPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_mapItemSpriteList, _tags, _records, _leftLayout, _rightLayout, _leftList, _panel_info,
         txt_pannelinfo_name, txt_panelinfo_desc, _rectMapBody, _mapMoveLeftDown, _mapMoveRightTop,
         _mapCenter);
  fields.Read("Chosen",
              [this] { return _selectMapItemCell ? _selectMapItemCell->TMapItemData()->_mapItemId : ""; });
  fields.Read("Me", [this] { return _mapItem_Me ? PlaceOf(_mapItem_Me->TMapTag()) : Vec2{}; });
}

}  // namespace seaside
