#pragma once
#include "engine/base/Vector.h"
#include "ui/PhoneAppPanel.h"
#include "ui/cells/MapItemData.h"

#include <memory>
#include <string_view>
#include <vector>

namespace seaside {

class GText;
class MapItemCell;
class MapTag;

// The town's map on the phone. The left list has the characters, the right one the places; the map moves to
// the chosen entry. Positions on the map are in canvas pixels, relative to the origin of the tags.
class MapPanel : public PhoneAppPanel {
 public:
  using MapItems = std::vector<std::shared_ptr<MapItemData>>;

  MapItems GetMapItemDataList(MapItemType type) const;
  Ref<MapTag> GetStaticSceneTag(std::string_view id) const;
  Ref<MapTag> GetRecordTag(std::string_view id) const;
  // Where a point of the world lies on the map: in a room, at the tag of that place; in a street, between the
  // tags around the point. Places that the map doesn't show give zero.
  Vec2 GetTagRectPos(Vec3 pos) const;

  Ref<MapItemCell> TSelectMapItemCell() const { return _selectMapItemCell; }
  virtual void SetTSelectMapItemCell(Ref<MapItemCell> cell);
  void MoveMap(Vec2 way);  // in world units; stops at the map's edges
  void MoveMapToMe();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 protected:
  virtual MapItems MakeMovingItems() const;
  std::shared_ptr<MapItemData> MakeItem(std::string id, MapItemType type, std::string name,
                                        std::string desc) const;
  std::shared_ptr<MapItemData> _mapItem_Me;

 private:
  using Cells = std::vector<Ref<MapItemCell>>;

  void updateMapItemDataList();
  void FillCells(Cells& cells, const Ref<Object>& layout, const MapItems& items);
  void ChooseAt(Vec2 point);
  void secondUpdate();  // moves the tags to what they stand for
  void PlaceInfo();

  MapItems _noneStaticMapItemDataList, _staticMapItemDataList;
  MapItems _mapItem_bus_list, _mapItem_vehicle_list;
  std::vector<const Picture*> _mapItemSpriteList;  // the index is the type

  Ref<Object> _tags, _records;  // the parents of the tags
  std::vector<Ref<MapTag>> _allStaticMapTags, _allNoneStaticMapTags, _allRecordTags;

  Ref<Object> _leftLayout, _rightLayout;
  Ref<Object> _leftList;  // contains the left layout and takes its height
  Cells _leftMapItemCellList, _rightMapItemCellList;
  Ref<MapItemCell> _selectMapItemCell;

  Ref<Object> _panel_info;  // the bubble at the chosen tag
  Ref<GText> txt_pannelinfo_name, txt_panelinfo_desc;

  Ref<GButton> _rectMapBody;
  Vec2 _mapMoveLeftDown, _mapMoveRightTop;
  Ref<Object> _mapCenter;
  Vec2 _dragLastPos;
  float _seconds = 0;  // since the tags were moved last
};

}  // namespace seaside
