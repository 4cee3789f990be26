#pragma once
#include "ui/panels/MapPanel.h"
#include "world/ScenePosPair.h"

namespace seaside {

// Takes the player to a place on the map. The fare depends on the distance. The game's time isn't paused.
class TaxiPanel : public MapPanel {
 public:
  int getPrice(const MapItemData& item) const;
  void Go();  // drives to the chosen place if the player accepts the fare

  void SetTSelectMapItemCell(Ref<MapItemCell> cell) override;
  void Init() override;
  void Describe(Fields& fields) override;

 protected:
  MapItems MakeMovingItems() const override;

 private:
  std::shared_ptr<MapItemData> Destination() const;  // none if no destination is chosen
  void Ask();
  void Arrive(const ScenePosPair& stop);
  // Where the player gets off: the point that the tag names, else the street's point of that name.
  static ScenePosPair StopOf(const MapTag& tag);

  Ref<GText> txt_destination, txt_price;
  Ref<GButton> btn_go;
  bool _isDriving = false;  // the player has paid but not arrived
};

}  // namespace seaside
