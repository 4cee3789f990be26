#pragma once
#include "engine/base/Ref.h"

#include <string>

namespace seaside {

class MapTag;
struct Picture;

enum class MapItemType { ME_, STORE_, COMMON_, VEHICLE_, BUS_, BUS_STATION_, HOUSE_ };

// An entry in the lists beside the map, and its tag on the map.
struct MapItemData {
  std::string _mapItemId;  // for a fixed place: the id of its tag and of its row in the landmark table
  MapItemType _mapItemType = MapItemType::ME_;
  const Picture* _sprite = nullptr;
  std::string _nameTxt, _descTxt;

  Ref<MapTag> TMapTag() const { return _mapTag; }
  void SetTMapTag(Ref<MapTag> tag);  // the tag then shows this entry's picture

 private:
  Ref<MapTag> _mapTag;
};

}  // namespace seaside
