/*
 * Shows the name, the energy and the actions of the player's vehicle in place of the house status.
 * ShowPanel stores the vehicle and offers its actions once, while secondUpdate renews the rest on
 * each display update.
 */
#include "ui/panels/hud/VehicleStatusPanel.h"

#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/PlayerController.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/hud/OptionButtons.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

REGISTER_COMPONENT(VehicleStatusPanel);

void VehicleStatusPanel::ShowPanel() {
  UIPanel::ShowPanel();
  UIManager::instance->VisualHidePanel(UIPanelIndex::HouseStatusPanel);  // both are shown in the same place
  PlayerController& player = Hero();
  _vehicle = player.TVehicle();
  // The house status is already hidden by now, and HidePanel brings it back with or without a
  // vehicle.
  if (!_vehicle) return;
  OfferActions(*_btnList, _vehicle->GetVehicleOptions(player));
  ClockManager::instance->displayUpdate.Set(this, [this] { secondUpdate(); });
  secondUpdate();
}

void VehicleStatusPanel::HidePanel() {
  UIPanel::HidePanel();
  UIManager::instance->VisualShowPanel(UIPanelIndex::HouseStatusPanel);
  ClockManager::instance->displayUpdate.RemoveAll(this);
}

void VehicleStatusPanel::secondUpdate() {
  if (!_vehicle) return;
  txt_vehicle_name->SetText(_vehicle->GetTxtName());
  // A maximum of 0 means a full bar and "∞", and also avoids a division by zero. Otherwise, 30 of
  // 120 fills a quarter and reads "30/120".
  const bool isPedalled = _vehicle->MaxEnergy() == 0;
  img_energy->SetFillAmount(isPedalled ? 1 : Clamp01(_vehicle->ThisEnergy() / _vehicle->MaxEnergy()));
  txt_energy->SetText(
      isPedalled ? "∞"
                 : Format("{0}/{1}", {Truncate(_vehicle->ThisEnergy()), Truncate(_vehicle->MaxEnergy())}));
  _obj_add_energy->SetActive(_vehicle->IsInCharging());
}

void VehicleStatusPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(txt_vehicle_name, txt_energy, img_energy, _btnList, _obj_add_energy);
}

}  // namespace seaside
