/*
 * Breaks down one unit of a chosen item and previews the parts that its plan names. Two bags
 * belong to the panel: _beg_select holds the real stack taken from the main bag, while
 * _beg_breakDown holds samples for display. Each pick swaps the stack and runs onSelectNewItem,
 * which refreshes the slot, the button, the information and the samples. The button leads through
 * a question to BreakDown, which checks again, pays, takes the unit and closes the panel.
 */
#include "items/panels/ItemBreakDownPanel.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "engine/scene/Fields.h"
#include "items/Giving.h"
#include "items/ItemMakeConfigManager.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "items/panels/ItemSlot.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(ItemBreakDownPanel);
constexpr int kMostSamples = 10;

ItemMakeConfigManager& Plans() { return TotalGameManager::instance->GameDataMgr().ItemMakeConfigMgr(); }
}  // namespace

void ItemBreakDownPanel::Init() {
  PhoneAppPanel::Init();
  _beg_breakDown = std::make_shared<TBeg>(nullptr, "itembreakdownpanel_breakdownbeg", kMostSamples);
  _beg_select = std::make_shared<TBeg>(nullptr, "itembreakpanek_select", 1);
  const auto putIn = [this](TBeg::Item picked, int) {
    MainBag()->RemoveItem(picked);  // first, because a returned stack could join it
    // _beg_select has a single place, so the former stack must leave before the new one enters.
    selectItemReturnToMainBeg();
    _beg_select->AddItem(picked);
    onSelectNewItem();
    BeginKeys();  // the next press breaks it down
  };
  // putIn is copied into the listener, because the local variable is gone by the time of a click.
  btn_selectItem->onClick.Add(this, [putIn] {
    // The last function leaves out items without a plan, so the list offers what can be broken
    // down.
    CommonUIUtils::ShowSelectItem(
        MainBag(), nullptr, nullptr, putIn, /*canSetNumber=*/false, /*isSale=*/false,
        [](const TBeg::Item& item) { return !Plans().GetItemMakeInfo(item->itemId); });
  });
  btn_make->onClick.Add(this, [this] { onBreakDownItem(); });
}

void ItemBreakDownPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // The bag is set before onSelectNewItem, which updates the cells. HidePanel has returned any
  // earlier stack, so the panel opens with an empty slot and no samples.
  _breakDownBegPanel->SetBeg(_beg_breakDown);
  onSelectNewItem();
  _breakDownBegPanel->OnShow();
}

void ItemBreakDownPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  selectItemReturnToMainBeg();
  _breakDownBegPanel->OnHide();
}

void ItemBreakDownPanel::selectItemReturnToMainBeg() {
  const TBeg::Item item = _beg_select->GetFirstItem();
  if (!item) return;
  // Taken out before it's given back, so the stack isn't in two bags at once.
  _beg_select->RemoveItem(item);
  GiveBack(item);
}

// Must follow each change of _beg_select. Without an item it disables the button, hides the
// information and clears the samples.
void ItemBreakDownPanel::onSelectNewItem() {
  const TBeg::Item item = _beg_select->GetFirstItem();
  btn_selectItem->SetItem(item);
  btn_make->SetUsable(item != nullptr);
  _infoPanel.UpdateUI(item);
  updateBreakDownPanel(item);
}

void ItemBreakDownPanel::InfoPanel::UpdateUI(const std::shared_ptr<BegItem>& item) {
  _root->SetActive(item != nullptr);
  if (!item) return;
  const bool hasPlan = Plans().GetItemMakeInfo(item->itemId);
  _txt_name->SetText(ItemName(item->itemId));
  _group_can_breakdown->SetActive(hasPlan);
  _group_cant_breakdown->SetActive(!hasPlan);
  txt_need_energy->SetText(std::to_string(ItemMakeConfigManager::kBreakDownEnergy));
  // This is just a notice: the button stays usable when the energy is too low.
  txt_energy_not_enough->SetActive(Player()->_val_energy.ThisValInt() <
                                   ItemMakeConfigManager::kBreakDownEnergy);
}

void ItemBreakDownPanel::updateBreakDownPanel(const std::shared_ptr<BegItem>& item) {
  // Removes the former item's samples first. The new ones are made from the ids alone, so they
  // show which parts are needed, and they don't come from the player's bag.
  _beg_breakDown->RemoveAllItems();
  if (const ItemMakeInfo* info = item ? Plans().GetItemMakeInfo(item->itemId) : nullptr)
    for (const ItemMakeInfo::NeedItemInfo& need : info->_allNeedItems)
      _beg_breakDown->AddItem(NewStack(need.needItemId));
  _breakDownBegPanel->UpdateCellItems();
}

void ItemBreakDownPanel::onBreakDownItem() {
  const TBeg::Item item = _beg_select->GetFirstItem();
  if (!item) return;
  if (!Plans().GetItemMakeInfo(item->itemId)) return CommonUIUtils::AddQuickMsg("无法分解该物品");
  // Both texts get the same two values; the first has no {1}, so it doesn't mention a price.
  const char* question = _useMoney < 1 ? "确定要分解<color=red>{0}</color>吗？"
                                       : "确定要分解<color=red>{0}</color>吗？需要支付{1}。";
  CommonUIUtils::ShowConfirmPanel(GText::GFormat(question, {ItemName(item->itemId), _useMoney}),
                                  [this] { BreakDown(); });
}

// Breaks down one unit. The rest of the stack returns to the bag when the panel closes.
void ItemBreakDownPanel::BreakDown() {
  // Read again, not carried over from the question, because the slot may have changed or been
  // emptied before the player answers.
  const TBeg::Item item = _beg_select->GetFirstItem();
  if (!item) return;
  if (Player()->_val_money.ThisValInt() < _useMoney) return CommonUIUtils::AddQuickMsg("金钱不足");
  // Comes after the check of the money and before the payment, so a refusal costs neither money
  // nor the item.
  if (!Plans().BreakDownItem(item->itemId)) return;
  if (_useMoney > 0) Player()->ChangeMoney(static_cast<float>(-_useMoney));
  _beg_select->DeleteItem(item);
  Close();
}

void ItemBreakDownPanel::InfoPanel::Describe(Fields& fields) {
  FIELDS(_root, _txt_name, _group_can_breakdown, _group_cant_breakdown, txt_need_energy,
         txt_energy_not_enough);
}

void ItemBreakDownPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(btn_selectItem, _infoPanel, btn_make, _breakDownBegPanel);
}

}  // namespace seaside
