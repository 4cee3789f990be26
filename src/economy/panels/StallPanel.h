#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <vector>

namespace seaside {

class BegItem;
class BegUIPanel;
class Label;
class StallItem;
class StallSaleCell;
class TBeg;
class VehicleBase;

// The goods that the player sells from a vehicle, their prices, and the customers so far.
class StallPanel : public PhoneAppPanel {
 public:
  Ref<VehicleBase> _stallVehicle;

  void UpdateUI();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void AddCell();
  void AskPrice(const Ref<StallSaleCell>& cell);
  void ShowLog();

  Ref<Object> _parent_stallcell;
  std::vector<Ref<StallSaleCell>> _stallSaleCellList;
  Ref<GButton> btn_beginStall, btn_endStall;
  Ref<Label> txt_stallLog, txt_income;
  Ref<Object> _obj_inStall, _obj_notInStall, _obj_noGoods;
};

// Shows the goods of a shop's stall.
class StallBuyPanel : public PhoneAppPanel {
 public:
  void SetTStallItem(Ref<StallItem> stall);

  void ShowPanel() override;
  void HidePanel() override;
  bool IsCostly() const override { return true; }
  void Describe(Fields& fields) override;

 private:
  Ref<BegUIPanel> _begpanel;
  Ref<Label> txt_beg_label;
};

// Sells the player's goods to a buyer. The buyer's list is a bag whose stacks have the prices.
class SalePanel : public PhoneAppPanel {
 public:
  void SetNeedItemBeg(std::shared_ptr<TBeg> wanted);
  void SetSaleItemBeg(std::shared_ptr<TBeg> goods);
  void OfferToSell(const std::shared_ptr<BegItem>& goods);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  Ref<BegUIPanel> _needItemBegPanel, _saleItemBegPanel;
};

}  // namespace seaside
