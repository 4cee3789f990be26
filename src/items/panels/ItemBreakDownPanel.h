/*
 * Declares a panel that lets the player pick one item, previews what it may yield in a bag of
 * samples, and breaks it down on a button press. The panel keeps two bags: _beg_breakDown only
 * shows samples, while _beg_select is held separately.
 */
#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>

namespace seaside {

class BegItem;
class BegUIPanel;
class GText;
class ItemSlot;
class TBeg;

// Breaks an item down into some of its materials.
class ItemBreakDownPanel : public PhoneAppPanel {
 public:
  int _useMoney = 0;  // the price

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  struct InfoPanel {
    Ref<Object> _root, _group_can_breakdown, _group_cant_breakdown, txt_energy_not_enough;
    Ref<GText> _txt_name, txt_need_energy;
    void UpdateUI(const std::shared_ptr<BegItem>& item);
    void Describe(Fields& fields);
  };

  void selectItemReturnToMainBeg();
  void onSelectNewItem();
  void updateBreakDownPanel(const std::shared_ptr<BegItem>& item);
  void onBreakDownItem();
  void BreakDown();

  // ItemSlot reports itself as not empty even with no item in it, so test its item and not
  // IsEmpty() to learn whether something was chosen.
  Ref<ItemSlot> btn_selectItem;
  InfoPanel _infoPanel;
  Ref<GButton> btn_make;
  Ref<BegUIPanel> _breakDownBegPanel;
  std::shared_ptr<TBeg> _beg_breakDown;  // samples of the possible results
  std::shared_ptr<TBeg> _beg_select;
};

}  // namespace seaside
