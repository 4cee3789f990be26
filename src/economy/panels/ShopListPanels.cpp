/*
 * Runs shop lists in which a base panel handles cells, selection and questions, while each kind of
 * shop supplies its goods, cell contents and payment. Opening a panel reads the goods and fills
 * one cell for each, so a position means the same thing in the goods, the cells and the shop's own
 * list. A press on the buy button turns the selected cell back into that position and calls Buy.
 * Buy checks the means, asks if necessary, takes the payment and ends in HandOver, which gives the
 * item and refreshes the purse.
 */
#include "economy/panels/ShopListPanels.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "dialog/Talk.h"
#include "economy/Counter.h"
#include "economy/stalls/TravelSalerItemData.h"
#include "engine/assets/Templates.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/CellList.h"
#include "ui/cells/CellParts.h"
#include "ui/tooltips/ItemFloatWindow.h"

namespace seaside {

namespace {

using namespace counter;

REGISTER_COMPONENT(CommonBuyCell);
REGISTER_COMPONENT(CommonItemBuyPanel);
REGISTER_COMPONENT(NewBuyPanel);
REGISTER_COMPONENT(MLRChoiceBuyPanel);
REGISTER_COMPONENT(TravelSalerBuyPanel);
constexpr const char* kTravelCoin = "travel_coin";

// Shows a text for each part of a price.
void FillSlots(const std::vector<CommonBuyCell::CoinTxtPair>& slots,
               const std::vector<CommonBuyNeedItem>& price, std::string (*textOf)(const CommonBuyNeedItem&)) {
  // Goes by the slots, not by the price: with three slots and a price of two parts, the third slot
  // is hidden. Cells are reused, so each slot is switched on or off again at every fill.
  for (size_t i = 0; i < slots.size(); ++i) {
    slots[i]._root->SetActive(i < price.size());
    if (i >= price.size()) continue;
    const ItemConfig* coin = ItemConfig::GetData(price[i]._need_item_id);
    // An id without a table row clears the picture instead of keeping that of an earlier offer.
    SetSprite(slots[i]._img_item, coin ? coin->Sprite() : nullptr);
    SetText(slots[i]._txt_coin_number, textOf(price[i]));
  }
}

}  // namespace

void CommonBuyCell::SetBegItem(const std::shared_ptr<CommonBuyItem>& offer) {
  if (!offer) return;
  Show(ItemConfig::GetData(offer->_buy_item_id), 0);
  FillSlots(_coinTxtPairList, offer->_allCommonBuyNeedItemList,
            [](const CommonBuyNeedItem& line) { return std::to_string(line._item_number); });
}

void CommonBuyCell::CoinTxtPair::Describe(Fields& fields) { FIELDS(_root, _img_item, _txt_coin_number); }

void CommonBuyCell::Describe(Fields& fields) {
  ShopCell::Describe(fields);
  FIELDS(_coinTxtPairList);
}

// What all have in common

void ShopListPanel::Init() {
  PhoneAppPanel::Init();
  btn_buy->onClick.Add(this, [this] {
    // A press does nothing without a selection or while a dialog is open.
    if (_selectCell && !talk::IsDialogOpen()) Buy(IndexOf(_selectCell));
  });
}

// About what is dear, and about a second piece of what doesn't stack, such as clothes, or is paid in coins.
void ShopListPanel::AskFirst(size_t index, int cash, std::function<void()> buy) {
  constexpr int kDear = 100;
  const std::string& id = _goods[index];
  std::string question;
  // The price comes first: a second piece for 100 or more gets only the question about money.
  // Below that, a repeat is questioned if no cash is involved or the item has a FoldNum of 1, so a
  // stackable item for 20 is bought again at once.
  if (cash >= kDear)
    question = talk::Stored("shop_cost_money_0", {cash})->content;
  else if (id == _justBought && (cash == 0 || ItemConfig::GetData(id)->FoldNum == 1))
    question = ItemName(id) + "\n" + GText::GetLocalizeText("刚刚买过一个，还要再买一个吗？");
  // Without a question the purchase runs immediately; otherwise it waits for the player's
  // confirmation, so buy must carry its own copies of what it needs.
  if (question.empty()) return buy();
  CommonUIUtils::ShowConfirmPanel(question, While(this, std::move(buy)));
}

void ShopListPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // Only purchases since the panel was opened count as repeats.
  _justBought.clear();
  _goods = ListGoods();
  const auto setUp = [this](Ref<ShopCell> cell) {
    cell->onClick.Add(this, [this, cell] {
      // The handler holds the cell and not a position; the position is looked up when it is
      // needed.
      PlaySound("click");
      SetTSelectCell(cell);
    });
    cell->SetArrowsChoose(true);
  };
  ShowCells(_allCellList, _goods.size(), _cellTemplate, _container, setUp, "goods_");
  for (size_t i = 0; i < _goods.size(); ++i) Fill(*_allCellList[i], i);
  // The first goods are selected at once; an empty shop clears the selection, which also disables
  // the buy button.
  SetTSelectCell(_goods.empty() ? nullptr : _allCellList.front());
}

size_t ShopListPanel::IndexOf(const Ref<ShopCell>& cell) const {
  // A cell that is not in the list gives the list's size, which is no valid position. Callers
  // therefore make sure that there is a selection first.
  return static_cast<size_t>(std::ranges::find(_allCellList, cell) - _allCellList.begin());
}

void ShopListPanel::SetTSelectCell(Ref<ShopCell> cell) {
  _selectCell = cell;
  for (const Ref<ShopCell>& one : _allCellList) one->SetIsSelected(one == cell);
  _itemFloatWindow->Host().SetActive(static_cast<bool>(cell));
  btn_buy->SetUsable(static_cast<bool>(cell));
  // Must follow the change of _selectCell, since an exchange counter shows the holdings for the
  // selected offer. It also comes before the return, so that the amounts are updated when nothing
  // is selected.
  ShowPurse();
  if (!cell) return;
  _itemFloatWindow->SetBItem(std::make_shared<BegItem>(_goods.at(IndexOf(cell))));
}

void ShopListPanel::ShowChoice(bool isShown) {
  // Changes only the highlight; the selection itself stays, so the buy button still refers to the
  // same goods.
  if (_selectCell) _selectCell->SetIsSelected(isShown);
}

int ShopListPanel::Purse() const { return Player()->_val_money.ThisValInt(); }
void ShopListPanel::ShowPurse() { SetText(txt_coin, std::to_string(Purse())); }

void ShopListPanel::HandOver(std::shared_ptr<BegItem> item) {
  // The id is read before the item is moved away in the next step.
  _justBought = item->itemId;
  CommonUIUtils::AddItemToPlayer(std::move(item));
  PlaySound("cost_money");
  // The callers take the payment before HandOver, so this shows what is left.
  ShowPurse();
  Input::instance().Rest();  // a double press buys one
}

void ShopListPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(txt_storeName, _cellTemplate, _container, btn_buy, _itemFloatWindow, txt_coin);
  fields.Read("goods", [this] { return _goods; });
}

// Exchange counters

std::vector<std::string> CommonItemBuyPanel::ListGoods() {
  std::vector<std::string> ids;
  for (const auto& offer : _allItemList) ids.push_back(offer->_buy_item_id);
  return ids;
}

void CommonItemBuyPanel::Fill(ShopCell& cell, size_t index) {
  dynamic_cast<CommonBuyCell&>(cell).SetBegItem(_allItemList[index]);
}

void CommonItemBuyPanel::Buy(size_t index) {
  const std::vector<CommonBuyNeedItem>& price = _allItemList.at(index)->_allCommonBuyNeedItemList;
  if (!CanPay(price)) return;
  // Adds up the money parts alone: 60 and 50 in cash make 110, which is enough for the question
  // about dear goods, while a price of items only gives 0.
  int cash = 0;
  for (const CommonBuyNeedItem& line : price)
    if (line.IsCash()) cash += line._item_number;
  // The price is captured as a copy, so the payment matches the offer that was checked even if the
  // list is replaced while the question is open.
  AskFirst(index, cash, [this, price, cash, id = _goods[index]] {
    if (cash > 0) Pay(cash);
    for (const CommonBuyNeedItem& line : price)
      if (!line.IsCash()) MainBag()->DeleteItem(line._need_item_id, line._item_number);
    HandOver(std::make_shared<BegItem>(id));
  });
}

void CommonItemBuyPanel::ShowPurse() {
  const Ref<ShopCell> cell = TSelectCell();
  // Without a selection the empty price hides all slots.
  FillSlots(
      _purse,
      cell ? _allItemList.at(IndexOf(cell))->_allCommonBuyNeedItemList : std::vector<CommonBuyNeedItem>(),
      [](const CommonBuyNeedItem& price) {
        return (price.IsCash() ? "" : ItemName(price._need_item_id) + ": ") + std::to_string(price.Held());
      });
}

void CommonItemBuyPanel::Describe(Fields& fields) {
  ShopListPanel::Describe(fields);
  FIELDS(_purse, _btn_getmore, _txt_getmore);
}

// For cash

std::vector<std::string> NewBuyPanel::ListGoods() {
  // The stacks are kept beside the ids in the same order, because Fill and Buy need the stack with
  // its price, not just the id. Without a supply bag the shop is empty.
  _stacks = _supplyBeg ? _supplyBeg->GetAllBegItems() : std::vector<TBeg::Item>();
  std::vector<std::string> ids;
  for (const TBeg::Item& stack : _stacks) ids.push_back(stack->itemId);
  return ids;
}

void NewBuyPanel::Fill(ShopCell& cell, size_t index) {
  dynamic_cast<NewBuyCell&>(cell).SetBegItem(_stacks[index]);
}

void NewBuyPanel::Buy(size_t index) {
  const int price = _stacks[index]->sale_money;
  if (!CanAfford(price)) return CommonUIUtils::AddQuickMsg("现金不足");
  AskFirst(index, price, [this, price, stack = _stacks[index]] {
    Pay(price);
    // The player gets a copy and the stack is left as it is, so the same goods can be bought
    // again.
    HandOver(stack->CreateOneCopy());
  });
}

// For a choice card

std::vector<std::string> MLRChoiceBuyPanel::ListGoods() {
  std::vector<std::string> ids;
  for (const ItemConfig& row : ItemConfig::Rows())
    if (row.IsMLRChoice >= 1) ids.push_back(row.ID);
  return ids;
}

void MLRChoiceBuyPanel::Fill(ShopCell& cell, size_t index) {
  dynamic_cast<MLRChoiceBuyCell&>(cell).SetItemID(_goods[index]);
}

void MLRChoiceBuyPanel::Buy(size_t index) {
  // Asks every time instead of using AskFirst, because the card is used up by the purchase.
  CommonUIUtils::ShowConfirmPanel(
      ItemName(_goods[index]) + "\n" +
          GText::GetLocalizeText(
              "一张M.L.R甄选卡只能用于购买一件衣物，购买后M.L.R甄选卡将自动消耗，确定要购买吗？"),
      While(this, [this, id = _goods[index]] {
        // Worked out after the confirmation, so the check and the payment use the same amount.
        const int price = BegItem::GetReferencePrice(id);
        if (!CanAfford(price)) return CommonUIUtils::AddQuickMsg("你的钱不够哦");
        Pay(price);
        MainBag()->DeleteItem("mlr_choice_card");  // first, to make room for the garment
        HandOver(std::make_shared<BegItem>(id));
        Close();
      }));
}

// For travel coins

std::vector<std::string> TravelSalerBuyPanel::ListGoods() {
  std::vector<std::string> ids;
  for (const auto& row : _setTravelSalerItemDataList) ids.push_back(row->_itemId);
  return ids;
}

void TravelSalerBuyPanel::Fill(ShopCell& cell, size_t index) {
  dynamic_cast<TravelSalerCell&>(cell).SetTravelSaleData(_setTravelSalerItemDataList[index]);
}

// The base class shows this number as the purse, so the panel displays coins instead of money.
int TravelSalerBuyPanel::Purse() const { return MainBag()->GetItemNumber(kTravelCoin); }

void TravelSalerBuyPanel::Buy(size_t index) {
  const int price = _setTravelSalerItemDataList.at(index)->_needCoin;
  if (Purse() < price) return CommonUIUtils::AddQuickMsg("旅行者的硬币不足");
  // With a cash amount of 0, even a price of 150 coins brings no question about dear goods, but a
  // second piece of the same item is always questioned.
  AskFirst(index, /*cash=*/0, [this, price, id = _goods[index]] {
    MainBag()->DeleteItem(kTravelCoin, price);
    HandOver(std::make_shared<BegItem>(id));
  });
}

}  // namespace seaside
