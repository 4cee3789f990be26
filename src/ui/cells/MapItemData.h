#pragma once
#include "engine/base/Ref.h"

#include <string>

namespace seaside {

class MapTag;
struct Picture;

enum class MapItemType { ME_, STORE_, COMMON_, VEHICLE_, BUS_, BUS_STATION_, HOUSE_ };

// An entry in the lists beside the map, and its mark on it.
struct MapItemData {
  std::string _mapItemId;  // of a fixed place: that of its mark and of its row among the landmarks
  MapItemType _mapItemType = MapItemType::ME_;
  const Picture* _sprite = nullptr;
  std::string _nameTxt, _descTxt;

  Ref<MapTag> TMapTag() const { return _mapTag; }
  void SetTMapTag(Ref<MapTag> tag);  // which then shows its picture

 private:
  Ref<MapTag> _mapTag;
};

}  // namespace seaside
