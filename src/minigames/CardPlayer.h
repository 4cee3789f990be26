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

// A state that a side is in for some rounds; CardBuffFuncGroup says what it does.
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

  // ---- Sense, shield and energy
  int Blood() const { return _blood; }
  void SetBlood(int sense);  // who has none left has lost
  int MaxBlood() const { return _maxBlood; }
  int DefenseVal() const { return _defenseVal; }
  void SetDefenseVal(int shield) { _defenseVal = shield > 0 ? shield : 0; }
  int _thisActionCount = 0;       // energy left in this round
  int _nextActionCount = 0;       // extra for the next one
  int _thisTotalActionCount = 0;  // given in every round
  float _critRate = kCritRate;

  // ---- Cards
  const Cards& Hand() const { return _cardList; }
  int GetCardCount() const { return static_cast<int>(_cardList.size()); }
  void DrawCard();
  void AddCard(std::shared_ptr<Card> card) { _cardList.push_back(std::move(card)); }
  void RemoveCard(const std::shared_ptr<Card>& card) { std::erase(_cardList, card); }
  Cards _cardLibrary;                                       // the deck, from its top
  Cards _cardAbandonList;                                   // the discard pile
  std::array<int, Card::kColours> _use_cardType_num_arr{};  // plays tried in this round

  // ---- Buffs
  std::vector<CardBuff> CardBuffList() const { return _cardBuffList; }
  // For that many rounds, or as many more if it has it already.
  void AddBuff(std::string_view id, int rounds);
  void RemoveBuff(std::string_view id);
  int BuffRounds(std::string_view id) const;

  // ---- What the fight tells it
  void OnNewRound();
  void OnMyRoleBegin();
  void NotifyBeginSelectCard();  // the opponent plays its cards, the cheapest first
  void OnNewState(FightState state);
  void OnSolveFightPack(FightEffect& pack);  // its buffs may change the pack
  void OnFightPack(const FightEffect& pack);

  void Describe(Fields& fields);

 private:
  void ShuffleCard();

  int _playerUUID = 0;
  int _blood = 0, _maxBlood = 0, _defenseVal = 0;
  Cards _cardList;
  std::vector<CardBuff> _cardBuffList;
};

}  // namespace seaside
