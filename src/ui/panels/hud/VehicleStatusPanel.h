#pragma once
#include "ui/UIPanel.h"

namespace seaside {

class Image;
class Label;
class VehicleBase;

// The name, energy and switches of the vehicle that the player drives.
class VehicleStatusPanel : public UIPanel {
 public:
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void secondUpdate();

  Ref<VehicleBase> _vehicle;
  Ref<Label> txt_vehicle_name, txt_energy;
  Ref<Image> img_energy;
  Ref<Object> _btnList, _obj_add_energy;
};

}  // namespace seaside
