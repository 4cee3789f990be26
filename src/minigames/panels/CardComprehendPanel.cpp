/*
 * Lets the player take one card from a row of cells: a click tries to add that cell's card and
 * closes the panel, while leaving without a card needs a confirmation.
 */
#include "minigames/panels/CardComprehendPanel.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "minigames/panels/CardCell.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

REGISTER_COMPONENT(CardComprehendPanel);

void CardComprehendPanel::Init() {
  PhoneAppPanel::Init();
  btn_exit->onClick.Set(this, [this] { Cancel(); });
  for (const Ref<CardCell>& cell : _cardCellList)
    cell->onClick.Add(this, [this, cell] {
      // An empty cell closes the panel without a card. If the player can't take the card, the
      // panel stays open for another choice.
      if (!cell->TCard() || Player()->AddPlayerCard(cell->TCard())) return Close();
      CommonUIUtils::AddQuickMsg("您已经有四张相同的卡牌，不能领悟这张卡牌");
    });
}

void CardComprehendPanel::Cancel() {
  CommonUIUtils::ShowConfirmPanel("确定一张也不要吗？", [this] { Close(); });
}

void CardComprehendPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  PlaySound("app_hide");
}

void CardComprehendPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(txt_desc, _cardCellList);
}

}  // namespace seaside
