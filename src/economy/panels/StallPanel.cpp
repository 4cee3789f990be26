/*
 * Covers three ways of showing goods for sale: the player's own stall on a vehicle, a shop's
 * stall, and a sale against a buyer's list. The stall panel keeps no copy of the trade: prices and
 * the offered mark live on the items, and the takings and visits on the vehicle. Each change is
 * written there first, and UpdateUI then redraws everything from it, also after a customer's
 * visit. The vehicle must therefore be set before the panel is shown. The sale panel compares two
 * bags and takes the sold units from both.
 */
#include "economy/panels/StallPanel.h"

#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "economy/stalls/StallItem.h"
#include "engine/assets/Templates.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegItemCell.h"
#include "items/panels/BegUIPanel.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/CellParts.h"
#include "ui/cells/StallSaleCell.h"
#include "ui/widgets/GButton.h"
#include "world/vehicles/VehicleBase.h"

#include <ranges>

namespace seaside {

namespace {

REGISTER_COMPONENT(StallPanel);
REGISTER_COMPONENT(StallBuyPanel);
REGISTER_COMPONENT(SalePanel);
constexpr float kSuggestedRatio = 0.9f;

std::string LogLine(const StallBuyInfo& record) {
  const Ref<PlayerState> visitor = PawnManager::instance->GetPlayerByPeopleNameId(record._playerNameId);
  // A visitor who can't be found leaves the name empty, and the line is still written.
  const std::string name = visitor ? visitor->PeopleName() : "", goods = ItemName(record._item->itemId);
  if (record._buyType == StallBuyInfo::WANDERING_)
    return GText::GFormat(
        "<color=blue>{0}</color>在<color=red>{1}</color>面前徘徊了很久，但还是觉得价格太高，只好作罢。\n",
        {name, goods});
  return GText::GFormat(
      "<color=blue>{0}</color>购买了<color=red>{1} x{2}</color>,您一共赚取了<color=red>{3}</color>。\n",
      {name, goods, record._number, record.Income()});
}

// What nobody wants, or what is dear for most of the town, can lie there for days.
std::string NoteOnBuyers(const BegItem& item, int price) {
  if (item.IsSpoiledOrBroken() || item.GetReferencePrice() < 1)
    return GText::GetLocalizeText("\n<color=red>提示：这样的东西没有人买</color>");
  const std::vector<Ref<PlayerState>>& town = PawnManager::instance->DirectAllPawns();
  // Counts those whose limit is strictly above the price, without the player; someone with a limit
  // of exactly 50 doesn't count for a price of 50.
  const auto buyers = std::ranges::count_if(town, [price](const Ref<PlayerState>& one) {
    return one && one != Player() && one->_promotationMaxPrice > price;
  });
  // More than half of the list must be buyers to leave out the note: in a town of 20, 11 buyers
  // give no note, but 10 do.
  if (2 * buyers > std::ssize(town)) return "";
  return GText::GFormat("\n<color=red>提示：镇上一次舍得花{0}元的有{1}个人</color>", {price, buyers});
}

void TakeFrom(const TBeg::Item& stack, int number) {
  // Takes one unit per pass. The bag is looked up anew each time, and the loop ends early once the
  // stack no longer belongs to one.
  for (int unit = 0; unit < number && stack->owningBeg(); ++unit) stack->owningBeg()->DeleteItem(stack);
}

}  // namespace

void StallPanel::Init() {
  PhoneAppPanel::Init();
  btn_beginStall->onClick.Add(this, [this] {
    if (!_stallVehicle) return;
    // A price alone is not enough: the item must be marked as offered and have units left, or the
    // stall doesn't open.
    const auto isOffered = [](const TBeg::Item& item) { return item->is_in_stall && item->number > 0; };
    if (_stallVehicle->VehicleBeg()->GetAllBegItems(isOffered).empty())
      return CommonUIUtils::AddQuickMsg("还没有摆出任何东西，先给货物定个价吧");
    _stallVehicle->OnBeginStall();
    UpdateUI();
  });
  btn_endStall->onClick.Add(this, [this] {
    if (_stallVehicle) _stallVehicle->onEndStall();
    UpdateUI();
  });
}

void StallPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  UpdateUI();
  // While the panel is open, each visit redraws the goods, the log and the income.
  if (_stallVehicle) _stallVehicle->onStallVisit.Set(this, [this] { UpdateUI(); });
}

void StallPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  // Removes the handler from the vehicle that is set now, so _stallVehicle must not change between
  // showing and hiding.
  if (_stallVehicle) _stallVehicle->onStallVisit.RemoveAll(this);
}

void StallPanel::AddCell() {
  const Ref<StallSaleCell> cell =
      Templates::instance().Create("StallSaleCell", _parent_stallcell)->Get<StallSaleCell>();
  cell->Host().SetName("goods_" + std::to_string(_stallSaleCellList.size()));
  cell->Init();
  // The handlers ask the cell for its item at the time of the click, because UpdateUI can give a
  // cell another item later.
  const auto price = [this, cell] { AskPrice(cell); };
  cell->_btn_upStall->onClick.Add(this, price);
  cell->_begItemCell->onClick.Add(this, price);
  cell->_btn_downStall->onClick.Add(this, [this, cell] {
    // The price stays on the item and is suggested again when it is next put up.
    cell->TBegItem()->is_in_stall = false;
    UpdateUI();
  });
  _stallSaleCellList.push_back(cell);
}

void StallPanel::AskPrice(const Ref<StallSaleCell>& cell) {
  const std::shared_ptr<BegItem> item = cell->TBegItem();
  const int usual = item->GetReferencePrice();
  // The last price for this item wins; without one, 90 % of the usual price is taken and cut to a
  // whole number, so 15 gives 13.
  const int suggested = item->stall_sale_money != 0 ? item->stall_sale_money
                                                    : Truncate(kSuggestedRatio * static_cast<float>(usual));
  // Runs when the price panel closes, which may be after this panel is gone. The item is shared
  // and is updated in any case; only the redraw needs the panel.
  const auto putUp = [panel = Ref(this), item](int price) {
    // Calling off gives 0, which leaves the item's mark and its earlier price as they were.
    if (price <= 0) return;
    item->is_in_stall = true;
    item->stall_sale_money = price;
    if (panel) panel->UpdateUI();
  };
  CommonUIUtils::ShowPriceSet(
      putUp, suggested,
      GText::GFormat("每一个卖多少钱? (市价{0})", {usual}) + NoteOnBuyers(*item, suggested));
}

void StallPanel::UpdateUI() {
  if (!_stallVehicle) return;
  // Leaves out what can't be dropped, what belongs to a task and what is tied to a delivery order,
  // so none of these can be given a price here.
  const std::vector<TBeg::Item> goods =
      _stallVehicle->VehicleBeg()->GetAllBegItems([](const TBeg::Item& item) {
        return item->Config().CanDrop != 0 && !item->CheckHasTag("task_item") &&
               !item->_releventDeleveryOrder;
      });
  while (_stallSaleCellList.size() < goods.size()) AddCell();
  // Cells are added but never removed. With five cells and three goods, the last two are hidden
  // and lose their item, so they don't hold on to goods that are gone.
  for (size_t i = 0; i < _stallSaleCellList.size(); ++i) {
    _stallSaleCellList[i]->Host().SetActive(i < goods.size());
    _stallSaleCellList[i]->SetTBegItem(i < goods.size() ? goods[i] : nullptr);
  }
  SetShown(_obj_noGoods, goods.empty());
  const bool isOpen = _stallVehicle->IsInStall();
  btn_beginStall->Host().SetActive(!isOpen);
  btn_endStall->Host().SetActive(isOpen);
  SetShown(_obj_inStall, isOpen);
  SetShown(_obj_notInStall, !isOpen);
  // ShowLog uses the vehicle without a check and relies on the one at the top of this method.
  ShowLog();
}

void StallPanel::ShowLog() {
  std::string log;
  // The last record comes first. Each line already ends with a break, so the added one leaves a
  // blank line between entries.
  for (const StallBuyInfo& record : std::views::reverse(_stallVehicle->StallBuyInfoList()))
    log += LogLine(record) + "\n";
  txt_stallLog->SetText(log);
  txt_stallLog->Host().SetActive(!log.empty());  // an empty text would keep the height of the last one
  txt_income->SetText(std::to_string(_stallVehicle->StallIncome()));
}

void StallPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_parent_stallcell, btn_beginStall, btn_endStall, txt_stallLog, txt_income, _obj_inStall,
         _obj_notInStall, _obj_noGoods);
}

// A shop's stall

void StallBuyPanel::SetTStallItem(Ref<StallItem> stall) {
  _begpanel->SetBeg(stall->StallBeg());
  // Only stacks marked as in sale are shown, although the bag may hold others.
  _begpanel->begItemRuleFunc = [](const TBeg::Item& item) { return item->is_in_sale; };
  txt_beg_label->SetText(GText::GetLocalizeText(stall->StallBeg()->TxtName()));
}

void StallBuyPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  _begpanel->OnShow();
  // HidePanel brings this panel back, so the two calls must stay paired.
  UIManager::instance->HidePanel(UIPanelIndex::DownPropertyPanel);
}

void StallBuyPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  _begpanel->OnHide();
  UIManager::instance->ShowPanel(UIPanelIndex::DownPropertyPanel);
}

void StallBuyPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_begpanel, txt_beg_label);
}

// Selling against a list

void SalePanel::SetNeedItemBeg(std::shared_ptr<TBeg> wanted) { _needItemBegPanel->SetBeg(std::move(wanted)); }
void SalePanel::SetSaleItemBeg(std::shared_ptr<TBeg> goods) { _saleItemBegPanel->SetBeg(std::move(goods)); }

void SalePanel::Init() {
  PhoneAppPanel::Init();
  _saleItemBegPanel->UseDirectClickFunc = true;
  _saleItemBegPanel->_directClickFunc = [this](const TBeg::Place& place, int, int) {
    // A click on an empty place does nothing.
    if (!place) return;
    CommonUIUtils::ShowItemFloatWithButtonPanel(
        place->item, {{Word("sale_up"), While(this, [this, goods = place->item] { OfferToSell(goods); })}});
  };
}

void SalePanel::OfferToSell(const std::shared_ptr<BegItem>& goods) {
  // The first stack with the same id in the buyer's list decides the price and how many are
  // wanted.
  const TBeg::Place place = _needItemBegPanel->Beg()->GetFirstBIBItemByItemId(goods->itemId);
  if (!place) return CommonUIUtils::AddQuickMsg(Word("dont_need_item"));
  // Holds both stacks but not the panel, so the sale can be completed independently of it, and the
  // item's id can still be read after its last unit has left the bag.
  const auto sell = [goods, wanted = place->item](int number) {
    if (number < 1) return;
    // Multiplied in 64 bits, so a large number at a high price doesn't overflow: 5 units at 30
    // give 150.
    const int64_t money = int64_t{number} * wanted->sale_money;
    TakeFrom(goods, number);
    TakeFrom(wanted, number);
    Player()->ChangeMoney(static_cast<float>(money), /*has_tax=*/true);
    CommonUIUtils::AddQuickMsg(GText::GFormat(
        "卖出了<color=red>{0}</color>个<color=yellow>{1}</color>，获得<color=yellow>{2}</color>元",
        {number, ItemName(goods->itemId), money}));
  };
  // The smaller stack sets the limit: with 8 in the bag and 5 wanted, at most 5 can be sold, which
  // is also the number shown first.
  const int most = std::min(goods->number, place->item->number);
  // A single item is sold without asking for a number.
  if (goods->number <= 1) return sell(1);
  CommonUIUtils::ShowNumberSet(
      sell, [](int, Ref<GText> caption) { caption->SetText("卖出多少个?"); }, most, most);
}

void SalePanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  for (const Ref<BegUIPanel>& view : {_needItemBegPanel, _saleItemBegPanel}) view->OnShow();
}

void SalePanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  for (const Ref<BegUIPanel>& view : {_needItemBegPanel, _saleItemBegPanel}) view->OnHide();
}

void SalePanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_needItemBegPanel, _saleItemBegPanel);
}

}  // namespace seaside
