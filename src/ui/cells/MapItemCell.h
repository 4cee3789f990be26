/*
 * Ties a selectable cell to shared map data, which it keeps alive while it shows it.
 */
#pragma once
#include "ui/cells/MapItemData.h"
#include "ui/widgets/TitleToggleCell.h"

#include <memory>

namespace seaside {

// One entry in the lists beside the map.
class MapItemCell : public TitleToggleCell {
 public:
  // Null until SetTMapItemData has been given an entry.
  std::shared_ptr<MapItemData> TMapItemData() const { return _mapItemData; }
  void SetTMapItemData(std::shared_ptr<MapItemData> data);

  void updateSelectStatus() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Image> _icon_sprite;
  Ref<Label> _txt_name;
  std::shared_ptr<MapItemData> _mapItemData;
};

}  // namespace seaside
