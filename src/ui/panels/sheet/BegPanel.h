#pragma once
#include "ui/MainSubPanel.h"

#include <string>
#include <vector>

namespace seaside {

class BegItemCell;
class BegUIPanel;
class GButton;
class Label;
class ManProperty;
class PlayerState;
class PropertyCell;

// The character sheet's page with the bag and the player's clothes. The player drags stacks to other slots,
// onto or off the figure, or into the bin. With keys, Return takes a stack up and puts it down.
class BegPanel : public MainSubPanel {
 public:
  void CancelDargBegItemCell() { SetThisSelectBegItemCell(nullptr); }

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  using Property = ManProperty PlayerState::*;

  void BindGrid(BegUIPanel& grid);
  void BindGauge(Ref<PropertyCell> cell, Property property, std::string title, std::string descId);
  static void BindTitle(Ref<GButton> number, Property property, std::string name, std::string family);
  void UpdateGauges();
  void SetIsTrashOpen(bool isOpen);
  void SetThisSelectBegItemCell(Ref<BegItemCell> cell);
  void TakeUp(Ref<BegItemCell> cell);
  void DropOn(Ref<BegItemCell> target);
  void DropInTrash();

  Ref<BegUIPanel> _mainBegUI, _equipBegUI;
  Ref<GButton> btn_trash, _btn_sort;
  Ref<PropertyCell> _property_kaixin, _property_hungry, _property_energy, _property_blood, _property_lung;
  std::vector<std::pair<Ref<PropertyCell>, Property>> _gauges;
  Ref<GButton> _btn_money, _btn_popularty;
  Ref<Label> _txt_money, _txt_popularty;
  Ref<BegItemCell> _thisSelectBegItemCell;  // the cell whose stack is being moved
  Ref<BegItemCell> _thisEnterBegItemCell;   // the cell under the pointer
  bool _isTrashOpen = false;
};

}  // namespace seaside
