#pragma once
#include "economy/Offers.h"
#include "ui/PhoneAppPanel.h"
#include "ui/cells/ShopCell.h"

#include <functional>

namespace seaside {

class ItemFloatWindow;
class TBeg;

// An offer whose price is items, money or both.
class CommonBuyCell : public ShopCell {
 public:
  struct CoinTxtPair {
    Ref<Object> _root;
    Ref<Image> _img_item;
    Ref<Label> _txt_coin_number;
    void Describe(Fields& fields);
  };

  void SetBegItem(const std::shared_ptr<CommonBuyItem>& offer);
  void Describe(Fields& fields) override;

 private:
  std::vector<CoinTxtPair> _coinTxtPairList;  // one for each part of the price
};

// A list of goods with details about the selected one. Each press on the button buys one unit.
class ShopListPanel : public PhoneAppPanel {
 public:
  Ref<Label> txt_storeName;

  Ref<ShopCell> TSelectCell() const { return _selectCell; }
  void SetTSelectCell(Ref<ShopCell> cell);

  void Init() override;
  void ShowPanel() override;
  bool IsCostly() const override { return true; }
  void ShowChoice(bool isShown) override;
  void Describe(Fields& fields) override;

 protected:
  virtual std::vector<std::string> ListGoods() = 0;  // the item ids, read each time the panel opens
  virtual void Fill(ShopCell& cell, size_t index) = 0;
  virtual void Buy(size_t index) = 0;
  virtual int Purse() const;  // the amount that the player can spend
  virtual void ShowPurse();   // for the selected goods
  void AskFirst(size_t index, int cash, std::function<void()> buy);
  void HandOver(std::shared_ptr<BegItem> item);  // gives the player a paid item

  size_t IndexOf(const Ref<ShopCell>& cell) const;

  std::vector<std::string> _goods;

 private:
  std::string _cellTemplate;
  std::vector<Ref<ShopCell>> _allCellList;  // these cells are reused
  Ref<ShopCell> _selectCell;
  std::string _justBought;
  Ref<Object> _container;
  Ref<GButton> btn_buy;
  Ref<ItemFloatWindow> _itemFloatWindow;
  Ref<Label> txt_coin;
};

// Counters that exchange items.
class CommonItemBuyPanel : public ShopListPanel {
 public:
  CommonBuyItem::List _allItemList;
  Ref<GButton> _btn_getmore;
  Ref<GText> _txt_getmore;

  void Describe(Fields& fields) override;

 protected:
  std::vector<std::string> ListGoods() override;
  void Fill(ShopCell& cell, size_t index) override;
  void Buy(size_t index) override;
  void ShowPurse() override;

 private:
  std::vector<CommonBuyCell::CoinTxtPair> _purse;  // one for each part of the selected offer's price
};

// Shops that only sell, for money. Their goods never run out.
class NewBuyPanel : public ShopListPanel {
 public:
  std::shared_ptr<TBeg> _supplyBeg;

 protected:
  std::vector<std::string> ListGoods() override;
  void Fill(ShopCell& cell, size_t index) override;
  void Buy(size_t index) override;

 private:
  std::vector<std::shared_ptr<BegItem>> _stacks;
};

// The clothing shop's best pieces. Each costs a choice card and money.
class MLRChoiceBuyPanel : public ShopListPanel {
 protected:
  std::vector<std::string> ListGoods() override;
  void Fill(ShopCell& cell, size_t index) override;
  void Buy(size_t index) override;
};

// The goods of the travelling merchant.
class TravelSalerBuyPanel : public ShopListPanel {
 public:
  std::vector<std::shared_ptr<TravelSalerItemData>> _setTravelSalerItemDataList;

 protected:
  std::vector<std::string> ListGoods() override;
  void Fill(ShopCell& cell, size_t index) override;
  void Buy(size_t index) override;
  int Purse() const override;
};

}  // namespace seaside
