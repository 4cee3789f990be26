#pragma once
#include "ui/panels/MapPanel.h"
#include "world/ScenePosPair.h"

namespace seaside {

// Takes the player to a place of the map, for a fare by the distance on it. The game's time goes on
// meanwhile.
class TaxiPanel : public MapPanel {
 public:
  int getPrice(const MapItemData& item) const;
  void Go();  // to what is chosen, once the player agreed to the fare

  void SetTSelectMapItemCell(Ref<MapItemCell> cell) override;
  void Init() override;
  void Describe(Fields& fields) override;

 protected:
  MapItems MakeMovingItems() const override;

 private:
  std::shared_ptr<MapItemData> Destination() const;  // none while there is nowhere to go
  void Ask();
  void Arrive(const ScenePosPair& stop);
  // Where it sets the player down: what the mark says, else the point of that name in a street.
  static ScenePosPair StopOf(const MapTag& tag);

  Ref<GText> txt_destination, txt_price;
  Ref<GButton> btn_go;
  bool _isDriving = false;  // paid, and not there yet
};

}  // namespace seaside
