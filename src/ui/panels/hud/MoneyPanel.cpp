/*
 * Shows the player's money as a whole number after "¥". While the panel is shown, the amount is
 * read afresh on each display update, and HidePanel ends that.
 */
#include "ui/panels/hud/MoneyPanel.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "player/PlayerController.h"

namespace seaside {

REGISTER_COMPONENT(MoneyPanel);

void MoneyPanel::ShowPanel() {
  UIPanel::ShowPanel();
  ClockManager::instance->displayUpdate.Set(this, [this] { UpdateUI(); });
  // Without this call, the label would keep its old text until the next display update.
  UpdateUI();
}

void MoneyPanel::HidePanel() {
  UIPanel::HidePanel();
  ClockManager::instance->displayUpdate.RemoveAll(this);
}

void MoneyPanel::UpdateUI() { txt_money->SetText(Format("¥{0}", {Player()->_val_money.ThisValInt()})); }

void MoneyPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(txt_money);
}

}  // namespace seaside
