#pragma once
#include <string>

namespace seaside {

struct Picture;

// An entry in the lists beside the map.
struct MapItemData {
  std::string _mapItemId;
  const Picture* _sprite = nullptr;
  std::string _nameTxt, _descTxt;
};

}  // namespace seaside
