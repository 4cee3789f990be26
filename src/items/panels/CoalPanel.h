#pragma once
#include "ui/PhoneAppPanel.h"

#include <functional>
#include <memory>

namespace seaside {

class BegItem;
class Image;
class ItemSlot;
class SII_Furnace;
class TBeg;

// The inside of a furnace: ore, fuel and products.
class CoalPanel : public PhoneAppPanel {
 public:
  Ref<SII_Furnace> _furnace;  // must be set before the panel opens

  void minuteUpdate();  // updates the panel

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void OnMaterial();
  void OnFuel();
  void Pick(std::shared_ptr<TBeg> into, std::function<bool(const std::shared_ptr<BegItem>&)> isProhibited);

  Ref<ItemSlot> btn_item_material, btn_item_output, btn_item_fuel;
  Ref<Image> img_process;
  Ref<Object> _obj_fire;
};

}  // namespace seaside
