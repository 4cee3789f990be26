#pragma once
#include "core/Singleton.h"
#include "engine/time/Sequence.h"
#include "minigames/CardPlayer.h"
#include "world/SceneCamData.h"

#include <deque>
#include <functional>
#include <memory>

namespace seaside {

class AudioSource;
class CardFightPanel;
class CardPlayerAgent;
struct SoundLoad;

// Runs the card negotiations between the player and a townsperson, one at a time: rounds, turns, the queue of
// effects, the stage, and the time that the talk takes.
class CardFightSystem : public SingletonManager<CardFightSystem> {
 public:
  using OnFightEndFunc = std::function<void(bool playerWin)>;

  // The outcome is reported after the time of the talk has passed.
  void CreateNewFight(Ref<PlayerState> enemy_state, std::string fightname, int initialDefenseVal,
                      OnFightEndFunc onFightEnd);
  void ForceCancelFight();  // the player gives up

  bool IsInFight() const { return _isInFight; }
  bool IsOnStage() const { return _isOnStage; }  // has the camera, until the outcome is reported
  const std::string& FightName() const { return _fightName; }
  FightState TState() const { return _state; }
  int ThisRoundCount() const { return _thisRoundCount; }
  CardPlayer& PlayerMe() const { return *_role_me; }
  CardPlayer& Player_Enemy() const { return *_role_enemy; }
  CardPlayer& GetOtherPlayer(const CardPlayer& side) const;
  bool IsTurnOf(const CardPlayer& side) const { return _thisRolePlayer == &side; }
  bool IsChoosing(const CardPlayer& side) const;
  bool HasGivenUp() const { return _isForceCancelFight; }  // until the outcome has been reported
  bool IsPlayerWin() const { return _deadPlayer && _deadPlayer == _role_enemy.get(); }

  // ---- For the player and the opponent
  void PlayerChoiceCard(CardPlayer& side, std::shared_ptr<Card> card);
  void OnPlayerFinishChooseCard(CardPlayer& side);

  // ---- For cards and buffs
  // Returns false if the hand is full.
  bool AddCardToPlayer(CardPlayer& side, const std::shared_ptr<Card>& card);
  void RemoveCardFromPlayer(CardPlayer& side, std::shared_ptr<Card> card, bool toAbandon);
  void playerDrawCard(CardPlayer& side, int num);
  void AddBuffToPlayer(CardPlayer& side, std::string_view buffid, int lastRound);
  void RemoveBuffFromPlayer(CardPlayer& side, std::string_view buffid);
  FightEffect& AddFightEffect(FightEffect pack);  // the reference is valid until the effect has played
  void NotifyPlayerDead(CardPlayer& side);

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Request(FightState state);
  void RequestAfter(float seconds, FightState state);
  void SetTState(FightState state);
  void BeginRound();
  void EndTurn();
  void OnCardAbandon(const std::shared_ptr<Card>& card);

  bool TickPlayingEffect();  // returns whether an effect is still in the queue
  void PlayEffect(FightEffect& pack);
  void ShowEffect(const FightEffect& pack);

  void EnterStage(Ref<PlayerState> enemy);
  void ForceCamUseCamData();
  void FinishFight();
  void FindInsights(const PlayerState& enemy);
  void OnTimePassed();
  static CardFightPanel& Panel();

  std::shared_ptr<CardPlayer> _role_me, _role_enemy;
  CardPlayer *_thisRolePlayer = nullptr, *_deadPlayer = nullptr;
  FightState _state = FightState::NONE, _toChangeState = FightState::NONE;
  int _thisRoundCount = -1;
  bool _isInFight = false, _isOnStage = false, _isForceCancelFight = false;
  std::string _fightName;
  OnFightEndFunc _onFightEnd;
  std::deque<FightEffect> _allEffectsToSolve;
  Sequence _stateWait, _effectWait;

  Ref<Object> _agent_slot, _stage;               // the stage carries both figures
  std::vector<std::shared_ptr<Card>> _insights;  // the player may learn one of them
  Ref<CardPlayerAgent> _agent_me, _agent_enemy;
  SceneCamData _fightCamData;
  Ref<AudioSource> audio_just_show, audio_bgm;
  std::vector<std::string> _bgm_list;
  std::shared_ptr<SoundLoad> _bgm_res_handle;
};

inline CardFightSystem& Fight() { return *CardFightSystem::instance; }

}  // namespace seaside
