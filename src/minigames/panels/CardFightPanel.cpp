/*
 * Draws a card fight and passes the player's choices on to it. Reports of a change come in through
 * OnUpdateState, OnAddCard and onDeleteCard, which redraw both sides from Fight() through
 * updateUI. Clicks, drops and the finish button go the other way, into Fight(); a played card
 * stays in the hand until onDeleteCard is called. Event handlers just mark a cell as raised or
 * dragged, and OnFrame moves the cells to their places.
 */
#include "minigames/panels/CardFightPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Ui.h"
#include "minigames/CardFightSystem.h"
#include "minigames/panels/CardCell.h"
#include "minigames/panels/CardFightParts.h"
#include "player/PlayerController.h"
#include "ui/CommonUIUtils.h"
#include "ui/notices/BeginerGuideUI.h"

#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(CardFightPanel);
constexpr float kHandHeight = 0.45f;  // of the screen; a card that is dropped higher is played

std::string Said(const char* wordId) { return GText::GetLocalizeText(Word(wordId)); }
std::string RoundText() { return GText::GFormat("第{0}回合", {Fight().ThisRoundCount()}); }
bool IsPlayersTurn() { return Fight().IsInFight() && Fight().IsChoosing(Fight().PlayerMe()); }

}  // namespace

void CardFightPanel::Init() {
  UIPanel::Init();
  _enemyCardPanel->Init();
  _meProperty->Init(_cardBuffDescPanel);
  _enemyProperty->Init(_cardBuffDescPanel);
  btn_back->onClick.Add(this, [this] { _enemyCardPanel->SetIsShow(false); });
  btn_forceCancel->onClick.Add(this, [this] { AskToLeave(); });
  btn_finishRound->onClick.Add(this, [this] {
    // The turn may have ended since the button was shown, so the click tests it again. The button
    // goes away in either case; OnUpdateState brings it back on the player's turn.
    if (IsPlayersTurn()) Fight().OnPlayerFinishChooseCard(Fight().PlayerMe());
    btn_finishRound->Host().SetActive(false);
    _guideUI->updateUI();  // who has played a turn needs no more hints
  });
}

void CardFightPanel::ShowPanel() {
  UIPanel::ShowPanel();
  _guideUI->updateUI();
  _cardBuffDescPanel->Hide();
  _enemyCardPanel->SetIsShow(false);
  txt_fightName->SetText(Fight().FightName());
  txt_round->SetText("");
  updateUI();
  // Pairs with RemoveLockPlayerInput in HidePanel; without that call the lock would outlast the
  // screen.
  Hero().AddLockPlayerInput();
}

void CardFightPanel::HidePanel() {
  UIPanel::HidePanel();
  for (const Ref<CardCell>& cell : std::exchange(_allCardCellList, {})) Resources().DestoryInstanceObj(cell);
  Hero().RemoveLockPlayerInput();
}

Ref<Object> CardFightPanel::FirstSelected() const {
  return _allCardCellList.empty() ? btn_finishRound->Host() : _allCardCellList.front()->Host();
}

void CardFightPanel::AskToLeave() {
  if (Fight().IsInFight())
    CommonUIUtils::ShowConfirmPanel("确定要强行离开谈判吗？", [] { Fight().ForceCancelFight(); });
}

void CardFightPanel::NotifiyBeginFight() { Announce("begin"); }

void CardFightPanel::NotifyFinishFight() { Announce("end"); }

void CardFightPanel::Announce(const char* word) {
  _acrossColumn->Play(GText::GetLocalizeText(Fight().FightName()) + " " + Said(word));
}

void CardFightPanel::PlayCard(const std::string& cardId) { _cardNameColumn->PlayCard(cardId); }

void CardFightPanel::OnUpdateState() {
  updateUI();
  btn_finishRound->Host().SetActive(IsPlayersTurn());
  if (Fight().TState() == FightState::ROUND_BEGINING) txt_round->SetText(RoundText());
  if (Fight().TState() != FightState::ROLE_BEGINING) return;
  _acrossColumn->Play(Said(Fight().IsTurnOf(Fight().PlayerMe()) ? "you_round" : "enemy_round"), RoundText());
}

void CardFightPanel::updateUI() {
  if (!Fight().IsOnStage()) return;
  const CardPlayer& me = Fight().PlayerMe();
  _meProperty->UpdateUI(me);
  _enemyProperty->UpdateUI(Fight().Player_Enemy());
  txt_activecount->SetText(GText::GFormat("{0}/{1}", {me._thisActionCount, me._thisTotalActionCount}));
  _enemyCardPanel->UpdateCards(Fight().Player_Enemy());
  // Has to follow the two UpdateUI calls above: they refill the buff icons, and the bubble then
  // checks whether its icon still holds the same buff.
  _cardBuffDescPanel->UpdateUI();
}

void CardFightPanel::OnAddCard(const CardPlayer& side, const std::shared_ptr<Card>& card) {
  updateUI();
  // Sides are told apart by address. The opponent's cards get no cell in this hand, as updateUI
  // has already refreshed the drawer.
  if (&side != &Fight().PlayerMe()) return;
  const Ref<CardCell> cell = Resources().InstanceObj("CardCell_big", _cardContainer)->Get<CardCell>();
  cell->Host().SetName("hand_" + card->_cardId);
  cell->SetTCard(card);
  cell->Up = btn_finishRound->Host();
  // The new card starts here, and updateCardCellPos brings it nearer to its place with each frame.
  Rect::Of(cell->Host())->SetAnchoredPosition(card_init_pos);
  _allCardCellList.push_back(cell);
  const auto raise = [this, cell] { _selectCardCell = cell; };
  // The next card may be raised before the old one reports its exit. Only the card that is still
  // raised may clear the mark, or a late exit would lower its neighbour.
  const auto lower = [this, cell] {
    if (_selectCardCell == cell) _selectCardCell = nullptr;
  };
  cell->onEnter.Add(this, [raise] {  // a card that moves under a resting pointer isn't meant
    if (!Ui::instance().SelectedByKeys()) raise();
  });
  cell->onSelect.Add(this, raise);
  cell->onExit.Add(this, lower);
  cell->onDeSelect.Add(this, lower);
  cell->onClick.Add(this, [this, cell] { onClickCard(*cell); });
  cell->onDrag_data.Add(this, [this, cell](const PointerEvent& event) {
    _draggedCard = cell;
    cell->Host().SetPosition(Ui::instance().FromScreen(event.position));
  });
  cell->onEndDrag_data.Add(this, [this, cell](const PointerEvent& event) {
    _draggedCard = nullptr;
    // On a screen 1000 high the limit is 450: a drop at 500 counts as a click on the card, while
    // one at 400 plays nothing and the card glides back.
    if (event.position.y > Canvas::ScreenSize().y * kHandHeight) onClickCard(*cell);
  });
  // Else the next press of a key would end this turn, too.
  if (Ui::instance().Selected() == btn_finishRound->Host()) BeginKeys();
}

void CardFightPanel::onDeleteCard(const std::shared_ptr<Card>& card) {
  updateUI();
  // Compares the card objects, not their ids, so of two cards with the same id the right one goes.
  // A card without a cell here is skipped.
  const auto cell = std::ranges::find(_allCardCellList, card, [](const auto& one) { return one->TCard(); });
  if (cell == _allCardCellList.end()) return;
  if (_selectCardCell == *cell) _selectCardCell = nullptr;
  (*cell)->Host().SetActive(false);
  Resources().DestoryInstanceObj(*cell);
  _allCardCellList.erase(cell);
}

void CardFightPanel::onClickCard(const CardCell& cell) {
  if (IsPlayersTurn())
    Fight().PlayerChoiceCard(Fight().PlayerMe(), cell.TCard());
  else
    CommonUIUtils::AddQuickMsg(Word("not_you_round"));
}

void CardFightPanel::OnFrame() {
  updateCardCellPos();
  if (IsCancelled()) AskToLeave();
}

// The others make room for the raised card, which keeps its size.
void CardFightPanel::updateCardCellPos() {
  const auto others = static_cast<float>(_allCardCellList.size()) - 1;
  // Cards keep their full width while the hand fits; else they share what one full card leaves.
  // With card_pos_delta 100, _handWidth 500 and nine cards, others is 8 and narrow is min(100, 400
  // / 8) = 50, so the row with a raised card is 8 * 50 + 100 = 500 wide. The max avoids a division
  // by zero for a single card.
  const float narrow = std::min(card_pos_delta, (_handWidth - card_pos_delta) / std::max(others, 1.f));
  float x = card_pos_center.x - (narrow * others + (_selectCardCell ? card_pos_delta : narrow)) / 2;
  for (int index = 0; const Ref<CardCell>& cell : _allCardCellList) {
    const bool isRaised = cell == _selectCardCell;
    const float width = isRaised ? card_pos_delta : narrow;
    const Vec2 goal(x + width / 2, isRaised ? card_pos_select_y : card_pos_center.y);
    x += width;
    const float scale = card_scale * width / card_pos_delta, share = Time::instance().Frame() * card_speed;
    cell->Host().SetLocalScale(Approach(cell->Host().LocalScale(), {scale, scale}, share));
    Rect& rect = *Rect::Of(cell->Host());
    // A dragged card follows the pointer; moving it here too would pull it back toward the hand.
    if (cell != _draggedCard) rect.SetAnchoredPosition(Approach(rect.AnchoredPosition(), goal, share));
    cell->Host().SetSiblingIndex(index++);
  }
  // The loop gives out 0 to size - 1, so this index puts the raised card after its neighbours.
  if (_selectCardCell) _selectCardCell->Host().SetSiblingIndex(static_cast<int>(_allCardCellList.size()));
}

void CardFightPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_meProperty, _enemyProperty, _cardNameColumn, _acrossColumn, _enemyCardPanel, _cardBuffDescPanel,
         _guideUI, txt_fightName, txt_round, txt_activecount, btn_finishRound, btn_back, btn_forceCancel,
         _cardContainer, card_init_pos, card_pos_center, card_pos_delta, card_pos_select_y, card_speed,
         card_scale, _handWidth);
}

}  // namespace seaside
