#pragma once
#include "minigames/Card.h"
#include "minigames/FightEffect.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class PlayerState;

// A buff that a side has for some rounds. CardBuffFuncGroup has its effect.
struct CardBuff {
  std::string _buffId;
  int _lastRound = 0;

  static bool IsBad(std::string_view buffId);
};

// One side of a negotiation.
class CardPlayer {
 public:
  using Cards = std::vector<std::shared_ptr<Card>>;
  static constexpr float kCritRate = 0.1f;

  void InitFromPlayer(const PlayerState& state);
  int PlayerUUID() const { return _playerUUID; }
  bool IsPlayer() const;

  // ---- Sense, shield and energy. A side without sense has lost.
  int Blood() const { return _blood; }
  void SetBlood(int sense);  // `sense`: 0 means defeat
  int MaxBlood() const { return _maxBlood; }
  int DefenseVal() const { return _defenseVal; }
  void SetDefenseVal(int shield) { _defenseVal = shield > 0 ? shield : 0; }
  int _thisActionCount = 0;       // the energy that is left in this round
  int _nextActionCount = 0;       // additional energy for the next round
  int _thisTotalActionCount = 0;  // the energy of every round
  float _critRate = kCritRate;

  // ---- Cards
  const Cards& Hand() const { return _cardList; }
  int GetCardCount() const { return static_cast<int>(_cardList.size()); }
  void DrawCard();
  void AddCard(std::shared_ptr<Card> card) { _cardList.push_back(std::move(card)); }
  void RemoveCard(const std::shared_ptr<Card>& card) { std::erase(_cardList, card); }
  Cards _cardLibrary;      // the deck, starting with the top card
  Cards _cardAbandonList;  // the discard pile
  // The cards of each colour that were tried in this round.
  std::array<int, Card::kColours> _use_cardType_num_arr{};

  // ---- Buffs
  std::vector<CardBuff> CardBuffList() const { return _cardBuffList; }
  // Adds the buff for that many rounds, or extends it if the side already has it.
  void AddBuff(std::string_view id, int rounds);
  void RemoveBuff(std::string_view id);
  int BuffRounds(std::string_view id) const;

  // ---- Called by the fight
  void OnNewRound();
  void OnMyRoleBegin();
  void OnMyRoleEnd();
  void NotifyBeginSelectCard();  // makes the opponent play its cards, the cheapest first
  void OnNewState(FightState state);
  void OnSolveFightPack(FightEffect& pack);  // lets the side's buffs change the effect
  void OnFightPack(const FightEffect& pack);

  void Describe(Fields& fields);

 private:
  void ShuffleCard();
  void CountDown(FightState now);

  int _playerUUID = 0;
  int _blood = 0, _maxBlood = 0, _defenseVal = 0;
  Cards _cardList;
  std::vector<CardBuff> _cardBuffList;
};

}  // namespace seaside
