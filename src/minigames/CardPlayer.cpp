/*
 * Holds one side's sense, shield, energy, cards and buffs during a negotiation and changes them
 * when the fight calls. An effect passes through two steps: OnSolveFightPack lets the buffs alter
 * it, and OnFightPack then applies the result to the side it is aimed at. Drawn cards and new
 * buffs are handed to Fight() first instead of being put into the lists here. InitFromPlayer has
 * to run before the rest, because it sets the maximum that limits the sense.
 */
#include "minigames/CardPlayer.h"

#include "characters/PawnManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "minigames/CardBuffFuncGroup.h"
#include "minigames/CardFightSystem.h"
#include "tables/CardBuffConfig.h"
#include "tables/CardConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>
#include <utility>

namespace seaside {

namespace {

// Cards that cost nothing and draw others could be played forever.
constexpr int kMostPlaysInTurn = 40;

}  // namespace

bool CardBuff::IsBad(std::string_view buffId) {
  const CardBuffConfig* config = CardBuffConfig::GetData(buffId);
  // An id that is not in the table counts as not bad.
  return config && config->BuffType != 0;
}

void CardPlayer::InitFromPlayer(const PlayerState& state) {
  _playerUUID = state.UUID();
  _thisTotalActionCount = state.TotalActiveCount();
  _blood = _maxBlood = state.SenseVal();
  _cardLibrary = state.GetUsePlayerCardListCopy();
  for (const std::shared_ptr<Card>& card : _cardLibrary) card->_owningPlayerUUID = _playerUUID;
  Random::Shuffle(_cardLibrary);
}

bool CardPlayer::IsPlayer() const { return PawnManager::instance->CheckIsPlayer(_playerUUID); }

void CardPlayer::SetBlood(int sense) {
  // With a maximum of 50, a value of 60 becomes 50 and -5 becomes 0. The fight is notified on each
  // call that ends at 0, even if the side was there already.
  _blood = std::max(0, std::min(sense, _maxBlood));
  if (_blood == 0) Fight().NotifyPlayerDead(*this);
}

void CardPlayer::ShuffleCard() {
  // This replaces the deck, so cards still in it would be lost. DrawCard therefore calls it only
  // when the deck is empty.
  _cardLibrary = std::exchange(_cardAbandonList, {});
  Random::Shuffle(_cardLibrary);
}

void CardPlayer::DrawCard() {
  if (_cardLibrary.empty()) ShuffleCard();
  // Still empty means that the discard pile had no cards either. Otherwise the top card leaves the
  // deck only if the fight took it; a refused card stays on top for the next draw.
  if (_cardLibrary.empty())
    CommonUIUtils::PlayerAddQuickMsg(_playerUUID, "卡库为空，不能抽卡");
  else if (Fight().AddCardToPlayer(*this, _cardLibrary.front()))
    _cardLibrary.erase(_cardLibrary.begin());
}

void CardPlayer::AddBuff(std::string_view id, int rounds) {
  const auto held = std::ranges::find(_cardBuffList, id, &CardBuff::_buffId);
  if (held != _cardBuffList.end())
    held->_lastRound += rounds;
  else
    _cardBuffList.push_back({std::string(id), rounds});
}

void CardPlayer::RemoveBuff(std::string_view id) {
  std::erase_if(_cardBuffList, [id](const CardBuff& buff) { return buff._buffId == id; });
}

int CardPlayer::BuffRounds(std::string_view id) const {
  const auto held = std::ranges::find(_cardBuffList, id, &CardBuff::_buffId);
  return held != _cardBuffList.end() ? held->_lastRound : 0;
}

void CardPlayer::OnNewRound() {
  _critRate = kCritRate;
  // Unspent energy is not carried over. With 3 per round and 1 additional, the side starts with 4,
  // and the additional energy is back at 0.
  _thisActionCount = std::exchange(_nextActionCount, 0) + _thisTotalActionCount;
  _use_cardType_num_arr = {};
}

void CardPlayer::OnMyRoleBegin() { CountDown(FightState::ROLE_BEGINING); }
void CardPlayer::OnMyRoleEnd() { CountDown(FightState::ROLE_END); }

void CardPlayer::CountDown(FightState now) {
  for (CardBuff& buff : _cardBuffList)
    if (CardBuffFuncGroup::CountsDownIn(buff._buffId) == now) --buff._lastRound;
  // Removal waits until the loop is over, since erasing inside it would invalidate its iterators.
  std::erase_if(_cardBuffList, [](const CardBuff& buff) { return buff._lastRound <= 0; });
}

void CardPlayer::NotifyBeginSelectCard() {
  if (IsPlayer()) return;
  const auto costOf = [](const std::shared_ptr<Card>& card) { return card->Config().CardConsume; };
  for (int plays = 0; plays < kMostPlaysInTurn && !_cardList.empty(); ++plays) {
    // The pointer is copied so that the card stays alive while it is played, even if it leaves the
    // hand. The search is repeated for each play because the hand may have changed.
    const std::shared_ptr<Card> cheapest = *std::ranges::min_element(_cardList, {}, costOf);
    // If the cheapest card costs too much, so do all the others.
    if (_thisActionCount < costOf(cheapest)) break;
    Fight().PlayerChoiceCard(*this, cheapest);
  }
  Fight().OnPlayerFinishChooseCard(*this);
}

void CardPlayer::OnNewState(FightState state) {
  for (const CardBuff& buff : _cardBuffList) CardBuffFuncGroup::OnNewState(buff._buffId, *this, state);
  // The buffs act before they are counted down, so one that expires now still has its effect at
  // this beginning.
  if (state == FightState::ROUND_BEGINING) CountDown(state);
}

void CardPlayer::OnSolveFightPack(FightEffect& pack) {
  for (const CardBuff& buff : _cardBuffList) CardBuffFuncGroup::OnSolveFightPack(buff._buffId, *this, pack);
}

void CardPlayer::OnFightPack(const FightEffect& pack) {
  if (pack._toPlayer != this) return;
  SetDefenseVal(_defenseVal + pack._change_defenseval_toPlayer);
  int change = pack._change_val_toPlayer;
  if (pack.IsStrike() && !pack._isIgnoreDefense) {
    // The change is negative here. A strike of -5 on a shield of 3 leaves -2: the shield drops to
    // 0 and the sense loses 2. On a shield of 8 it leaves 3, which becomes the new shield, and the
    // sense loses nothing.
    const int left = change + _defenseVal;
    SetDefenseVal(left);
    change = std::min(left, 0);
  }
  SetBlood(_blood + change);
  if (!pack._buff_id.empty()) Fight().AddBuffToPlayer(*this, pack._buff_id, pack._buffRound);
}

void CardPlayer::Describe(Fields& fields) { FIELDS(_blood, _defenseVal, _thisActionCount, _cardList); }

}  // namespace seaside
