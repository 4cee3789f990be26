#pragma once
#include "ui/MainSubPanel.h"

#include <string>
#include <vector>

namespace seaside {

class BegItemCell;
class BegUIPanel;
class GButton;
class ManProperty;
class PlayerState;
class PropertyCell;

// The first page of the character sheet: what the player carries and wears. Stacks are dragged to other
// places, onto the figure, off it, or into the bin; with keys, Return takes one up and puts it down.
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
  Ref<BegItemCell> _thisSelectBegItemCell;  // whose stack is on its way
  Ref<BegItemCell> _thisEnterBegItemCell;   // under the pointer
  bool _isTrashOpen = false;
};

}  // namespace seaside
