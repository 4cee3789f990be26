/*
 * Moves stacks between the player's bag and the three bags of a furnace, and shows the first stack
 * of each. A click on a slot empties it or, for ore and fuel, opens a choice of items if it is
 * empty. The panel is redrawn after each click and every minute of the game's clock. Closing it
 * drops the furnace, so a callback that runs later must cope with having none.
 */
#include "items/panels/CoalPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "homes/furniture/SII_Furnace.h"
#include "items/bags/TBeg.h"
#include "items/panels/ItemSlot.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(CoalPanel);
// The share of the smelting from which the panel asks before it is lost.
constexpr float kWorthAskingSmelting = 0.1f;

void GiveBack(TBeg& slot, bool withPop) {
  const TBeg::Item item = slot.GetFirstItem();
  if (!item) return;
  // Taken out before it is given to the player, so that the stack isn't in two bags at once.
  // `item` keeps it alive in between.
  slot.RemoveItem(item);
  CommonUIUtils::AddItemToPlayer(item, withPop);
}

}  // namespace

void CoalPanel::Init() {
  PhoneAppPanel::Init();
  const auto bind = [this](ItemSlot& slot, std::function<void()> click) {
    // Captures `click` by value, since the handler outlives this call of `bind`.
    slot.onClick.Add(this, [this, click] {
      PlaySound("click_1");
      if (_furnace) click();
      minuteUpdate();
    });
  };
  bind(*btn_item_material, [this] { OnMaterial(); });
  bind(*btn_item_fuel, [this] { OnFuel(); });
  bind(*btn_item_output, [this] { GiveBack(*_furnace->OutputBeg(), /*withPop=*/false); });
}

void CoalPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  Clock().minuteUpdate.Set(this, [this] { minuteUpdate(); });
  minuteUpdate();
}

void CoalPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  Clock().minuteUpdate.RemoveAll(this);
  _furnace = nullptr;
}

void CoalPanel::minuteUpdate() {
  if (!_furnace) return;
  btn_item_material->SetItem(_furnace->MaterialBeg()->GetFirstItem());
  btn_item_output->SetItem(_furnace->OutputBeg()->GetFirstItem());
  btn_item_fuel->SetItem(_furnace->FuelBeg()->GetFirstItem());
  img_process->SetFillAmount(_furnace->CoalProcess());
  _obj_fire->SetActive(_furnace->IsOnFire());
}

void CoalPanel::OnMaterial() {
  if (_furnace->MaterialBeg()->GetIsEmpty())
    return Pick(_furnace->MaterialBeg(),
                [](const TBeg::Item& item) { return !SII_Furnace::ProductOf(item->itemId); });
  // May run long after the click, when the player confirms. It therefore checks the furnace again
  // and redraws the panel itself.
  const auto takeOut = [this] {
    if (!_furnace) return;
    GiveBack(*_furnace->MaterialBeg(), /*withPop=*/false);
    // The progress belonged to the stack that was taken out, so the next one starts from zero.
    _furnace->SetCoalProcess(0);
    minuteUpdate();
  };
  // At 0.08 the ore comes out at once, while at 0.35 the player is asked first.
  if (_furnace->CoalProcess() <= kWorthAskingSmelting) return takeOut();
  CommonUIUtils::ShowConfirmPanel("现在取出将导致熔炼进度清零，确定要取出物品吗？", takeOut);
}

void CoalPanel::OnFuel() {
  if (!_furnace->FuelBeg()->GetIsEmpty()) return GiveBack(*_furnace->FuelBeg(), /*withPop=*/true);
  Pick(_furnace->FuelBeg(), [](const TBeg::Item& item) { return !item->_add_property.Has("fuel"); });
}

void CoalPanel::Pick(std::shared_ptr<TBeg> into, TBeg::CheckBegItem isProhibited) {
  // Holds the target bag itself and not the furnace, so the bag stays valid even if the panel
  // closes before the choice is made.
  const auto putIn = [this, into](TBeg::Item picked, int number) {
    if (number < 1) return;
    into->AddItem(MainBag()->TakeOut(picked, number));
    minuteUpdate();
  };
  CommonUIUtils::ShowSelectItem(
      MainBag(), nullptr,
      [](int number, Ref<GText> caption) { caption->SetText(GText::GFormat("放入{0}个", {number})); }, putIn,
      /*canSetNumber=*/true, /*isSale=*/false, std::move(isProhibited));
}

void CoalPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(btn_item_material, btn_item_output, btn_item_fuel, img_process, _obj_fire);
}

}  // namespace seaside
