/*
 * Builds the goods of self-service machines from rows of supply data and shows them in a buying
 * panel. RegenerateSupplyItems empties the bag and fills it from the rows, at the start and on
 * each day event. The derived machines change the rows and then run it again, so a changed row
 * also shapes the refills of later days. They differ in what comes before OpenPanel: a prompt, a
 * look at the customer's tasks or a page of text.
 */
#include "economy/shops/VendingMachines.h"

#include "characters/PawnController.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "dialog/FeatureDialog.h"
#include "dialog/Talk.h"
#include "economy/Counter.h"
#include "economy/shops/WeeklySales.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "social/mail/MailManager.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_VendingMachine);
REGISTER_COMPONENT(SII_ZovizVendingMachine);
REGISTER_COMPONENT(SII_MLRVendingMachine);
REGISTER_COMPONENT(SII_MLRMonthVendingMachine);
constexpr int kMachineSlots = 100;
constexpr float kPromotionRatio = 0.95f, kWeeklyRatio = 1.2f;
constexpr const char* kPromotion = "mlr_promotion";  // the job, and the tag of its goods

}  // namespace

// The bag has to exist before the first refill. That call is virtual: for the weekly stand it
// already runs the override, which needs MailManager::instance.
void SII_VendingMachine::InitFunc() {
  SceneInteractItem::InitFunc();
  _supplyBeg = std::make_shared<TBeg>(nullptr, "vendingmachine", kMachineSlots);
  Clock().dayUpdate.Set(this, [this] { RegenerateSupplyItems(); });
  RegenerateSupplyItems();
}

void SII_VendingMachine::RegenerateSupplyItems() {
  // Without this, each refill would add the same goods on top of the old ones.
  _supplyBeg->RemoveAllItems();
  for (const ItemDaySupplyCell& row : _allItemDaySupplyList) {
    const auto goods = counter::Goods(row.item_id, row.price_ratio);
    // A row that yields no goods is left out, and the remaining rows are still filled in.
    if (!goods) continue;
    for (const std::string& tag : row.add_tag_list) goods->AddTag(tag);
    _supplyBeg->AddItem(goods);
  }
}

int SII_VendingMachine::LowestPrice(std::string_view itemId, int referencePrice) const {
  return LowestIn(_allItemDaySupplyList, itemId, referencePrice);
}

std::string SII_VendingMachine::GetTxtName() { return GText::GetLocalizeText(_stallName); }
void SII_VendingMachine::OpenPanel() { CommonUIUtils::ShowNewCommonBuyPanel(_supplyBeg, _stallName); }
void SII_VendingMachine::OnSceneInteractItemSelected(Ref<PawnController>, bool) { OpenPanel(); }

void SII_VendingMachine::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_stallName, _allItemDaySupplyList, _allAcquireItemList);
}

void SII_ZovizVendingMachine::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  talk::Say(_stallName, talk::Prompt("zoviz_vendingmachine",
                                     {{"购买", While(this, [this] { OpenPanel(); })}, {"返回", nullptr}}));
}

void SII_MLRVendingMachine::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool) {
  const TBeg::Item first = _supplyBeg->GetFirstItem();
  // The rows are tagged together, so the first item tells for the whole bag. Once it bears the
  // tag, the change is skipped, which keeps the tag from being added to the rows again. An empty
  // bag gives no first item and changes nothing.
  if (first && !first->CheckHasTag(kPromotion) &&
      pawn->Host().Get<PlayerTaskManager>()->GetTaskByID(kPromotion)) {
    for (ItemDaySupplyCell& row : _allItemDaySupplyList) {
      row.price_ratio = kPromotionRatio;
      row.add_tag_list.push_back(kPromotion);
    }
    // The bag still holds goods made from the old rows, so it is rebuilt before the panel opens.
    RegenerateSupplyItems();
  }
  OpenPanel();
}

// The base call has already filled the stand once through the override. The event then refills it
// when the weekly choice changes during play.
void SII_MLRMonthVendingMachine::InitFunc() {
  SII_VendingMachine::InitFunc();
  MailManager::instance->MLRWeeklySupply().StockChanged.Set(this, [this] { RegenerateSupplyItems(); });
}

void SII_MLRMonthVendingMachine::RegenerateSupplyItems() {
  // The rows are only a copy of the weekly ids, so they are made afresh before the base method
  // turns them into goods.
  _allItemDaySupplyList.clear();
  for (const std::string& id : MailManager::instance->MLRWeeklySupply().ItemIds())
    _allItemDaySupplyList.push_back({id, 1, kWeeklyRatio, {}});
  SII_VendingMachine::RegenerateSupplyItems();
}

void SII_MLRMonthVendingMachine::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  const auto page = talk::Text(
      "欢迎光临M.L."
      "R每周限定时尚展台，在这里，潮流与创意的碰撞从未停歇。每一周（游戏内时间），我们精心挑选最新潮设计，为"
      "您呈现最新一季的风尚精髓。走过路过，不要错过哦！");
  const auto open = While(this, [this] {
    RegenerateSupplyItems();
    OpenPanel();
  });
  // The panel opens when the page is hidden, whichever flag the page passes along.
  page->_on_hide = [open](bool) { open(); };
  talk::Say(_stallName, page);
}

}  // namespace seaside
