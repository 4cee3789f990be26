/*
 * Lets the player trade with a shop over a table that has one bag for goods to buy and one for
 * goods to sell. A click on goods leads through OfferMove, which shifts units between a bag and
 * the table and has the price worked out again. No money changes hands until onTrade has proposed
 * the deal and its dialog calls Settle. HidePanel returns whatever is still on the table. The
 * shop's bag and the list of what it buys must be set before ShowPanel uses them.
 */
#include "economy/panels/BuyPanel.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/Talk.h"
#include "economy/Counter.h"
#include "economy/DealManager.h"
#include "economy/Offers.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

using namespace counter;

REGISTER_COMPONENT(BuyPanel);
constexpr int kTableSlots = 6;

std::vector<TBeg::Item> TakeAll(TBeg& bag) {
  // The list is copied before the bag is emptied, so the caller can hand on items that are no
  // longer in it.
  const std::vector<TBeg::Item> items = bag.GetAllBegItems();
  bag.RemoveAllItems();
  return items;
}

// Serves both bought goods and the player's own goods that come back from the table. Neither are
// for sale any longer.
void Receive(const TBeg::Item& item) {
  item->is_in_sale = false;
  GiveBack(item);
}

}  // namespace

void BuyPanel::Init() {
  PhoneAppPanel::Init();
  _shopTradeBeg = std::make_shared<TBeg>(nullptr, "shop_trade_beg", kTableSlots);
  _myTradeBeg = std::make_shared<TBeg>(nullptr, "my_trade_beg", kTableSlots);
  // Each view has one target, so goods move only between a bag and its own side of the table and
  // can't go straight from the shop to the player. The last value marks the shop's goods.
  for (const Move& move : {Move{_myBegUI, _myTradeBegUI, "卖出", "卖出多少个?", false},
                           Move{_shopBegUI, _shopTradeBegUI, "买入", "买入多少个?", true},
                           Move{_myTradeBegUI, _myBegUI, "放回", "放回多少个?", false},
                           Move{_shopTradeBegUI, _shopBegUI, "放回", "放回多少个?", true}}) {
    move.from->UseDirectClickFunc = true;
    // `move` is copied into the function, because the list that it comes from is gone after the
    // loop.
    move.from->_directClickFunc = [this, move](const TBeg::Place& place, int, int) {
      if (place && !talk::IsDialogOpen()) OfferMove(move, place->item);
    };
  }
  _shopTradeBegUI->CellCanShowInfoBob = _myTradeBegUI->CellCanShowInfoBob = false;
  btn_revertall->onClick.Add(this, [this] { RevertAllItems(); });
  btn_buy->onClick.Add(this, [this] {
    if (!talk::IsDialogOpen()) onTrade();
  });
}

void BuyPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  updatePlayerBegItemProhibitStatus();
  _shopBegUI->SetBeg(_setShopBeg);
  _shopBegUI->begItemRuleFunc = [](const TBeg::Item&) { return true; };  // no pages of empty shelves
  _myBegUI->SetBeg(MainBag());
  _shopTradeBegUI->SetBeg(_shopTradeBeg);
  _myTradeBegUI->SetBeg(_myTradeBeg);
  for (const Ref<BegUIPanel>& view : {_shopBegUI, _myBegUI, _shopTradeBegUI, _myTradeBegUI}) view->OnShow();
  txt_fromBeg->SetText(GText::GetLocalizeText(_fromBegName));
  updatePriceUI();
  UIManager::instance->HidePanel(UIPanelIndex::DownPropertyPanel);
}

void BuyPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  // The main bag outlives this panel, so the marks that stand for this shop's wishes must go.
  MainBag()->MarkProhibited(nullptr);
  // This also raises the table's version, so a deal that is still waiting for its answer can't be
  // settled after the panel has closed.
  RevertAllItems();
  for (const Ref<BegUIPanel>& view : {_shopBegUI, _myBegUI, _shopTradeBegUI, _myTradeBegUI}) view->OnHide();
  UIManager::instance->ShowPanel(UIPanelIndex::DownPropertyPanel);
}

std::shared_ptr<ShopAcquireItem> BuyPanel::getShopAcqItem(const BegItem& item) const {
  // The first match decides the price. An entry for a single item has to stand before a tag entry
  // that covers it too, or its price is never used.
  for (const std::shared_ptr<ShopAcquireItem>& wanted : _allShopAcquireItems)
    if (wanted->Matches(item)) return wanted;
  return nullptr;
}

void BuyPanel::updatePlayerBegItemProhibitStatus() {
  MainBag()->MarkProhibited([this](const TBeg::Item& item) { return !getShopAcqItem(*item); });
}

void BuyPanel::OfferMove(const Move& move, const std::shared_ptr<BegItem>& item) {
  const auto shift = [this, move, item](int number) {
    TBeg& from = *move.from->Beg();
    // The number is chosen later, in another panel. By then the stack may have shrunk or left the
    // bag, so both are tested again.
    if (number < 1 || number > item->number || !from.GetBIBItem(item)) return;
    // Even an accepted stack can be worth 0: one unit at ratio 0.1 and reference price 5 gives
    // 0.5, which is cut to 0. The player is only told, and the move goes on.
    if (move.from == _myBegUI && getShopAcqItem(*item)->PriceOf(*item) == 0)
      CommonUIUtils::AddQuickMsg("这点东西卖不了钱，只能白送");
    if (move.to == _shopBegUI)
      PutBack(item, number);
    else
      TBeg::TranslateItem(from, *move.to->Beg(), item, number, /*changeSale=*/true, move.isShops);
    updatePriceUI();
    if (move.from == _myBegUI || move.from == _shopBegUI) LeadToTrade();
  };
  const auto choose = [shift, item, question = move.question] {
    if (item->number < 2) return shift(1);
    CommonUIUtils::ShowNumberSet(
        shift, [question](int, Ref<GText> caption) { caption->SetText(question); }, item->number);
  };
  // `shift` relies on this: it uses the result of getShopAcqItem without a test for null.
  if (move.from == _myBegUI && !getShopAcqItem(*item)) return;
  PlaySound("click_2");
  CommonUIUtils::ShowItemFloatWithButtonPanel(item, {{move.option, choose}});
}

// Right after goods were put on the table, Down leads past the other rows, and Up back to them.
void BuyPanel::LeadToTrade() {
  const Ref<GButton> goods = Keys().Framed() ? Keys().Framed()->Get<GButton>() : nullptr;
  if (!goods) return;
  _lastGoods = goods;
  goods->Down = btn_buy->Host();
  btn_buy->Up = goods->Host();
  // Both links are temporary. The goods lose theirs when the focus leaves them, and the buy button
  // then leads up to the player's side of the table again.
  goods->onDeSelect.Set(this, [goods] { goods->Down = nullptr; });
  btn_buy->onDeSelect.Set(this, [this] { btn_buy->Up = _myTradeBegUI->Host(); });
}

// Joins what is left in the shop. A shop has only one place for each kind of goods, also for what can't be
// stacked.
void BuyPanel::PutBack(std::shared_ptr<BegItem> goods, int number) {
  // Goods join only if item, price and star level agree, and animals never join.
  const std::vector<TBeg::Item> left = _setShopBeg->GetAllBegItems([&goods](const TBeg::Item& other) {
    return other->itemId == goods->itemId && other->sale_money == goods->sale_money &&
           other->_starLevel == goods->_starLevel && other->Config().ItemType != BegItemType::ANIMAL_;
  });
  if (number == goods->number) {
    _shopTradeBeg->RemoveItem(goods);
  } else {
    // The rest stays on the table and a copy goes back: of 5 units with `number` 2, the table
    // keeps 3 and the copy holds 2.
    goods->number -= number;
    goods = goods->CreateOneCopy();
    goods->number = number;
    goods->is_in_sale = true;
  }
  // If a matching stack is found, only its count grows and the `goods` object itself is not added.
  if (left.empty())
    _setShopBeg->InternalAddItem(goods);
  else
    left.front()->number += number;
}

// Seen from the player: goods taken cost money and goods given bring it. Two units at 30 against a
// stack worth 45 make -60 + 45 = -15, so the player pays 15. PriceOf has already cut each sold
// stack to whole money.
int BuyPanel::computeTotalPrice() const {
  double sum = 0;
  for (const TBeg::Item& stack : _shopTradeBeg->GetAllBegItems())
    sum -= static_cast<double>(stack->sale_money) * stack->number;
  for (const TBeg::Item& stack : _myTradeBeg->GetAllBegItems())
    if (const auto wanted = getShopAcqItem(*stack)) sum += wanted->PriceOf(*stack);
  return Truncate(sum);
}

void BuyPanel::updatePriceUI() {
  // Changes of the table end in this method, so a new version tells onTrade's callback that its
  // sum belongs to an older table.
  ++_tableVersion;
  const int sum = computeTotalPrice();
  txt_totalPrice->SetText(GText::GFormat("￥{0}", {sum}));
  // An even trade with a sum of 0 gets the negative colour too.
  txt_totalPrice->SetColor(sum < 1 ? col_negativeMoney : col_positiveMoney);
  const bool isCounterEmpty = _shopTradeBeg->GetIsEmpty() && _myTradeBeg->GetIsEmpty();
  for (const Ref<GButton>& button : {btn_buy, btn_revertall}) button->SetUsable(!isCounterEmpty);
  // The goods that had the focus are no longer on the table. The exchange also forgets them, so
  // the focus jumps back only once.
  if (isCounterEmpty && _lastGoods) Keys().MoveTo(std::exchange(_lastGoods, nullptr)->Host());
  txt_purse->SetText(std::to_string(Player()->_val_money.ThisValInt()));
}

void BuyPanel::RevertAllItems() {
  for (const TBeg::Item& item : TakeAll(*_myTradeBeg)) Receive(item);
  for (const TBeg::Item& item : _shopTradeBeg->GetAllBegItems()) PutBack(item, item->number);
  updatePriceUI();
}

void BuyPanel::onTrade() {
  if (_shopTradeBeg->GetIsEmpty() && _myTradeBeg->GetIsEmpty())
    return CommonUIUtils::AddQuickMsg("您没有购买或售出任何物品哦");
  // The answer may come when the panel is gone or the table has changed. It is then ignored,
  // because the money was agreed for other goods.
  const auto settle = [panel = Ref(this), version = _tableVersion](int money) {
    if (panel && panel->_tableVersion == version) panel->Settle(money);
  };
  InGameManager::instance->DealMgr().CreateDealConfirmDialog(_saler, _fromBegName, settle,
                                                             computeTotalPrice(), _canBargin);
}

void BuyPanel::Settle(int money) {
  // `money` is negative if the player pays: 100 in the purse and -120 leave -20, and the deal is
  // refused before anything has moved. The sum is made in 64 bits, as it could exceed an int.
  if (Player()->_val_money.ThisValInt() + int64_t{money} < 0)
    return CommonUIUtils::AddQuickMsg("你的钱不够哦!");
  Player()->ChangeMoney(static_cast<float>(money), /*has_tax=*/true);
  CommonUIUtils::AddQuickMsg("<color=yellow>交易成功！</color>");
  for (const TBeg::Item& item : TakeAll(*_shopTradeBeg)) Receive(item);
  // Sold goods are dropped and not added to the shop's bag, so the player can't buy them back from
  // it.
  _myTradeBeg->RemoveAllItems();
  updatePriceUI();
  // The main bag may now hold bought goods that this shop doesn't take, so the marks are set anew.
  updatePlayerBegItemProhibitStatus();
}

void BuyPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_shopBegUI, _myBegUI, _shopTradeBegUI, _myTradeBegUI, txt_fromBeg, txt_totalPrice, txt_purse,
         col_positiveMoney, col_negativeMoney, btn_buy, btn_revertall);
}

}  // namespace seaside
