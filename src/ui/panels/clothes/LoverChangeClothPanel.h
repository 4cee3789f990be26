/*
 * Declares the panel in which the player dresses the partner, together with the state that an undo
 * needs.
 */
#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class PlayerState;
class SimpleBegItemCell;

// Changes the partner's clothes. The partner wears them at once, but closing the panel without confirming
// undoes it all.
class LoverChangeClothPanel : public PhoneAppPanel {
 public:
  // Set by the caller before the panel is shown; without it the panel does nothing.
  Ref<PlayerState> _setPlayer;

  void TakeOff(const std::shared_ptr<BegItem>& item);
  void PutOn(const std::shared_ptr<BegItem>& item);
  void Confirm();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  using Items = std::vector<std::shared_ptr<BegItem>>;
  using Cells = std::vector<Ref<SimpleBegItemCell>>;
  void KeepOffThePartner();
  bool IsChanged() const;
  void UpdateUI();
  void Fill(Cells& cells, Ref<Object> parent, const Items& items,
            void (LoverChangeClothPanel::*onClick)(const std::shared_ptr<BegItem>&));

  Cells _equipedBegItemCellList, _unequipedBegItemCellList;
  Ref<Object> window, _equipbegitem_container, _unequipbegitem_container, txt_nothing_else;
  Ref<GButton> btn_confirm;
  // What the partner wore when the panel opened, parts of the body included, since HidePanel takes
  // everything off before it puts these back.
  Items _original_begitem_list;
  // Set before Close, so that HidePanel keeps the new clothes.
  bool _isConfirmed = false;
};

}  // namespace seaside
