#pragma once
#include "engine/base/Vector.h"
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class BegItem;
class BegUIPanel;
class Label;
class PawnController;
class ShopAcquireItem;
class TBeg;

// Trade with a shop or a person: both sides put goods on the table, and the difference is paid in money. The
// panel's id is CommonBuyPanel.
class BuyPanel : public PhoneAppPanel {
 public:
  std::shared_ptr<TBeg> _setShopBeg;
  Ref<PawnController> _saler;
  std::string _fromBegName;
  bool _canBargin = false;
  std::vector<std::shared_ptr<ShopAcquireItem>> _allShopAcquireItems;  // what the shop buys

  std::shared_ptr<ShopAcquireItem> getShopAcqItem(const BegItem& item) const;
  int computeTotalPrice() const;  // what the player gets; negative if the player pays
  void RevertAllItems();
  void onTrade();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool IsCostly() const override { return true; }
  void Describe(Fields& fields) override;

 private:
  // The actions for a click in one of the four bags
  struct Move {
    Ref<BegUIPanel> from, to;
    const char *option, *question;
    bool isShops;
  };
  void PutBack(std::shared_ptr<BegItem> goods, int number);  // from the table to the shop
  void OfferMove(const Move& move, const std::shared_ptr<BegItem>& item);
  void LeadToTrade();
  void Settle(int money);
  void updatePriceUI();
  void updatePlayerBegItemProhibitStatus();

  std::shared_ptr<TBeg> _shopTradeBeg, _myTradeBeg;  // the goods on the table
  // Changes with the table; a deal is only valid for the version for which it was offered.
  int _tableVersion = 0;
  Ref<BegUIPanel> _shopBegUI, _myBegUI, _shopTradeBegUI, _myTradeBegUI;
  Ref<Label> txt_fromBeg, txt_totalPrice, txt_purse;
  Color col_positiveMoney, col_negativeMoney;
  Ref<GButton> btn_buy, btn_revertall;
  Ref<GButton> _lastGoods;  // where the keys go on after a deal
};

}  // namespace seaside
