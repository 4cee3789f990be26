// A character's cards for negotiations, and the points that improve them.
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "minigames/Card.h"
#include "tables/CardConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/notices/RedDotManager.h"

namespace seaside {

namespace {
// Counted by card id alone, whatever the star level and whether or not the copy is unlocked.
constexpr int kMostCopies = 4;
}

void PlayerState::InitAllCards() {
  for (const std::shared_ptr<Card>& card : _playerCardList) card->_owningPlayerUUID = _uuid;
}

// With three copies a fourth is taken; with four the card is refused and its owner left unchanged.
bool PlayerState::OwnCard(std::shared_ptr<Card> card) {
  if (std::ranges::count(_playerCardList, card->_cardId, &Card::_cardId) >= kMostCopies) return false;
  card->_owningPlayerUUID = _uuid;
  _playerCardList.push_back(std::move(card));
  return true;
}

bool PlayerState::AddPlayerCard(std::shared_ptr<Card> card) {
  // Read before the card is moved away, since the pointer is empty after that.
  const std::string name = GText::GetLocalizeText(card->Config().CardName);
  if (!OwnCard(std::move(card))) return false;
  if (IsPlayer())
    CommonUIUtils::AddRightDownPop("获取新卡牌",
                                   GText::GFormat("您获得了新的卡牌<color=yellow>{0}</color>", {name}));
  return true;
}

void PlayerState::AddNewLockedsCard(const std::string& cardId) {
  const auto card = std::make_shared<Card>(cardId);
  // Until this is set, the player's deck leaves the card out.
  card->_hasBeenUnlocked = false;
  const std::string message = GText::GFormat("开始领悟新的谈判卡牌: <color=yellow>{0}</color>",
                                             {GText::GetLocalizeText(card->Config().CardName)});
  if (OwnCard(card)) CommonUIUtils::PlayerAddQuickMsg(_uuid, message);
}

// Other characters can play locked cards, the player cannot. Copies are returned, so changes to a
// deck card's own fields leave the owned one alone.
std::vector<std::shared_ptr<Card>> PlayerState::GetUsePlayerCardListCopy() const {
  std::vector<std::shared_ptr<Card>> deck;
  for (const std::shared_ptr<Card>& card : _playerCardList)
    if (card->_inUse && (card->_hasBeenUnlocked || !IsPlayer())) deck.push_back(card->GetCopy());
  return deck;
}

// Two cards in use with 2 and 3 stars, an active count of 4 and a _senseVal of 15 give 2.5 + 4 +
// 0.5 = 7. Without cards the average is 0.
float PlayerState::GetNegotationLevel() const {
  float stars = 0, cards = 0;
  for (const std::shared_ptr<Card>& card : _playerCardList) {
    if (!card->_inUse) continue;
    stars += static_cast<float>(card->_starLevel);
    ++cards;
  }
  return (cards > 0 ? stars / cards : 0) + static_cast<float>(_totalActiveCount) +
         static_cast<float>(_senseVal) / 30;
}

void PlayerState::ChangeNegotiationVal(int changeVal) {
  // Added first, so the check below sees the new total.
  _val_negotiation.AddVal(static_cast<float>(changeVal));
  if (IsPlayer() && checkCardHasCardCanLevelUp())
    InGameManager::instance->RedDotMgr().AddRedDot("card_panel", 1);
  Story().AddMark("card_can_level_up");
}

// Reminds the player only if the points would be enough twice.
bool PlayerState::checkCardHasCardCanLevelUp() const {
  return std::ranges::any_of(_playerCardList, [this](const std::shared_ptr<Card>& card) {
    // At a price of 10 the reminder needs 20 points; cards at MaxLevel are passed over.
    return card->_starLevel < card->Config().MaxLevel && GetNegotiationVal() >= 2 * card->LevelUpPrice();
  });
}

}  // namespace seaside
