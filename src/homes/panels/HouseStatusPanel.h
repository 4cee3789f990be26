#pragma once
#include "ui/UIPanel.h"
#include "ui/tooltips/FloatInfo.h"

namespace seaside {

class GButton;
class GText;
class HouseState;
class Label;

// Shows the state of the home or the land around the player, and has the button for placing furniture.
class HouseStatusPanel : public UIPanel {
 public:
  Ref<HouseState> THouseState() const { return _houseState; }
  void SetTHouseState(Ref<HouseState> house);
  void SetPlaceItemMode(bool isOn);

  FloatInfo GradeInfo() const;
  FloatInfo FeeInfo() const;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void updateUI();
  void ShowMode(bool isPlacing);
  void ShowHouseOptions();
  void MakeMainHouse();
  void RecoverFurniture();

  Ref<GText> txt_name;
  Ref<Label> txt_grade, txt_energy, txt_electric_fee;
  Ref<GButton> btn_grade, btn_energy, btn_electric_fee;
  Ref<GButton> _btn_enterPlaceItemMode, _btn_exitPlaceItemMode, _btn_houseOption;
  Ref<Object> _panel_placeItemMode;
  Ref<HouseState> _houseState;
};

}  // namespace seaside
