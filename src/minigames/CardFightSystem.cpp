/*
 * Drives a fight as a state machine that OnFrame advances. Request and RequestAfter set
 * _toChangeState; OnFrame hands it to SetTState once the queue of packs is empty, and SetTState
 * does that state's work and asks for the next one. Cards act by queueing packs, which play one at
 * a time from the front and take effect after a delay. CreateNewFight sets up roles, stage and
 * music, FinishFight undoes part of this, and OnTimePassed the rest after a time skip. Between
 * those two _isInFight is false but _isOnStage still true, which keeps a new fight from starting.
 */
#include "minigames/CardFightSystem.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GlobalDefinition.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/audio/BGMManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/ArchiveManager.h"
#include "core/time/ClockManager.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/PawnDialogManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "minigames/CardFuncGroup.h"
#include "minigames/CardPlayerAgent.h"
#include "minigames/panels/CardFightPanel.h"
#include "player/NCamera.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "tables/CardConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/GroundActiveSpace.h"

#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(CardFightSystem);

using enum FightState;

constexpr int kFirstCards = 3, kCardsInRound = 2;
constexpr int kMostToDraw = 5;  // a player with more cards draws none at the beginning of a round
constexpr int kMostInHand = 9;
constexpr size_t kDeckOfTownspeople = 20;
constexpr float kPackSeconds = 0.9f;
constexpr float kShareOfLight = 0.4f;  // of the place, on the talkers

// Stops the sound of the place during a fight.
void PlayAmbience(bool plays) {
  const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene();
  const Ref<AudioSource> sound = place ? place->Host().Get<AudioSource>() : nullptr;
  if (sound) sound->SetPlaying(plays);
}

// The opponent gets better after losing.
void LearnFromDefeat(PlayerState& enemy) {
  // Three independent rolls: a new card, one more star for a card, one more point of SenseVal.
  // Several of them or none may succeed.
  if (Random::Chance(0.7f) && !Player()->GetUsePlayerCardListCopy().empty()) {
    std::vector<std::string> ids;
    for (const std::string& id : CardConfig::GetKeys())
      if (id != "tian_ren_he_yi") ids.push_back(id);
    enemy.AddPlayerCard(std::make_shared<Card>(Random::OneOf(ids)));
  }
  if (const CardPlayer::Cards cards = enemy.AllPlayeCard(); Random::Chance(0.7f) && !cards.empty()) {
    Card& card = *Random::OneOf(cards);
    if (card._starLevel < card.Config().MaxLevel) ++card._starLevel;
  }
  if (Random::Chance(0.5f)) enemy.SetSenseVal(enemy.SenseVal() + 1);
}

// Marks the cards with the most stars as in use and clears the mark on the rest: of 25 cards the
// best 20 are in, of 20 or fewer all are. The sort is stable, so ties at the limit go to the cards
// that came first.
void ChooseDeck(PlayerState& enemy) {
  CardPlayer::Cards cards = enemy.AllPlayeCard();
  std::ranges::stable_sort(cards, std::greater(), &Card::_starLevel);
  for (size_t i = 0; i < cards.size(); ++i) cards[i]->_inUse = i < kDeckOfTownspeople;
}

}  // namespace

CardFightPanel& CardFightSystem::Panel() { return *UIManager::instance->GetPanel<CardFightPanel>(); }

// ---- The beginning

void CardFightSystem::CreateNewFight(Ref<PlayerState> enemy_state, std::string fightname,
                                     int initialDefenseVal, OnFightEndFunc onFightEnd) {
  // Tests _isOnStage because _isInFight is already false during the time skip, when the last
  // callback is still waiting and would be overwritten.
  if (_isOnStage) return Log::Error("Is Already in a fight");
  _fightName = std::move(fightname);
  _thisRoundCount = 0;
  _isInFight = true;
  _isForceCancelFight = false;
  _onFightEnd = std::move(onFightEnd);
  _thisRolePlayer = _deadPlayer = nullptr;
  _role_me = std::make_shared<CardPlayer>();
  _role_enemy = std::make_shared<CardPlayer>();
  _role_me->InitFromPlayer(*Player());
  _role_enemy->InitFromPlayer(*enemy_state);
  _role_enemy->SetDefenseVal(initialDefenseVal);

  EnterStage(enemy_state);
  ClockManager::instance->SetRatioRareSecondsPreDay(5);
  UIManager::instance->ShowPanel(UIPanelIndex::CardFightPanel);
  Panel().NotifiyBeginFight();
  // Entered directly and not through OnFrame, so the roles get no OnNewState for it. The panel has
  // to be up by now, as SetTState reports to it.
  SetTState(WAIT_TO_BEGIN);
  UIManager::instance->VisualHideAllMainScreenPanels();

  PlayAmbience(false);
  _bgm_res_handle = Sounds::instance().Load(Random::OneOf(_bgm_list), [music = audio_bgm](const auto& clip) {
    music->SetClip(clip);
    music->Play();
  });
  // Undone by RemovePauseGame in FinishFight. The day ratio set above goes back to 1 later, in
  // OnTimePassed.
  ClockManager::instance->AddPauseGame();
  BGMManager::instance->SetIsInPlay(false);
  Send(MESSAGE_TYPE::ON_CARD_FIGHT_BEGIN);
}

// The order matters: the slot goes to the middle between the two, the camera moves to the slot,
// the stage shifts to where the camera stopped, and then the figures it carries are put on the
// ground at the x they have by then.
void CardFightSystem::EnterStage(Ref<PlayerState> enemy) {
  _isOnStage = true;
  _agent_slot->SetActive(true);
  _agent_slot->SetPosition(Lerp(Vec2(Hero().Host().Position()), Vec2(enemy->Host().Position()), 0.5f));
  _agent_me->InitFromPlayer(Player());
  _agent_enemy->InitFromPlayer(enemy);
  ForceCamUseCamData();
  // Beside a wall, the view stops before the middle between the two.
  _stage->SetLocalPosition({NCamera::instance->Host().Position().x - _agent_slot->Position().x, 0});
  Camera::Main()->SetSeen(~Layers::Mask({"People", "Vehicle"}));
  const Ref<SpriteRenderer> haze = NCamera::instance->GlobalColorMask();  // between the place and the talkers
  const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene();
  for (const Ref<CardPlayerAgent>& agent : {_agent_me, _agent_enemy}) {  // on a slope one stands higher
    Vec2 feet{agent->Host().Position().x, _agent_slot->Position().y};
    Ref<GroundActiveSpace> ground;
    if (place) place->GetPosInGroundActiveSpace(feet, feet, ground, 1);
    agent->Host().SetPosition(feet);
  }
  if (const Ref<SceneLight> light = place ? place->SceneMat() : nullptr) {
    GlobalDefinition::ChangeAllMats(haze->Host(), light);
    // Goes 0.4 of the way from white to the light of the place: a channel of 0.5 becomes 0.8, one
    // of 0 becomes 0.6.
    const auto share = [](float part) { return Lerp(1.f, part, kShareOfLight); };
    const Color tint = light->Tint();
    _agent_slot->Get<SceneLight>()->SetTint({share(tint.r), share(tint.g), share(tint.b)});
  }
  haze->SetEnabled(true);
}

// Needs the slot in its final place, because the range is relative to it: a moveRange of -3 to 3
// at x 10 becomes 7 to 13.
void CardFightSystem::ForceCamUseCamData() {
  NCamera& camera = *NCamera::instance;
  const float x = _agent_slot->Position().x;
  camera._pawn = _agent_slot;
  camera._setRelativePos = _fightCamData.relativePos;
  camera._targetOrthSize = _fightCamData.size;
  camera._moveXRange = _fightCamData.moveRange + Vec2(x, x);
  camera.shakeRange = _fightCamData.shakeRange;
  camera.SetIsBeyondMaxDelta(true);
  camera.ForceCamMoveToTarget();
}

// ---- Rounds and turns. A state changes only in a frame in which no pack is left to play.

void CardFightSystem::OnFrame() {
  if (!_insights.empty() && !_isOnStage && Hero().IsFree())  // after the deal's own talk
    CommonUIUtils::ShowCardComprehendPanel("经过一番谈判，你有所领悟。请选择一张谈判卡牌进行领悟",
                                           std::exchange(_insights, {}));
  // Packs are ticked first, whatever the state. The tick also returns true in the frame that
  // removes the last pack, so the state changes in the next frame at the earliest.
  if (TickPlayingEffect() || !_isInFight || _toChangeState == _state) return;
  SetTState(_toChangeState);
  // After FIGHT_ENDING, _state is already NONE here, because FinishFight has set it; that is what
  // the roles are told.
  _role_me->OnNewState(_state);
  _role_enemy->OnNewState(_state);
}

// FIGHT_ENDING sticks once it is asked for, so a turn timer that fires later cannot carry the
// fight on. NONE clears it.
void CardFightSystem::Request(FightState state) {
  if (_toChangeState != FIGHT_ENDING || state == NONE) _toChangeState = state;
}

// Delays the request alone. If packs are still playing when the wait is over, the state changes
// after them.
void CardFightSystem::RequestAfter(float seconds, FightState state) {
  _stateWait = Sequence().Wait(seconds).Call(this, [this, state] { Request(state); });
}

void CardFightSystem::SetTState(FightState state) {
  const FightState before = std::exchange(_state, state);
  // Makes the request equal to the state, which leaves OnFrame idle until something else is asked
  // for. It must come before the cases, since they set the next request.
  Request(state);
  if (state == NONE || state == before) return;
  switch (state) {
    case WAIT_TO_BEGIN:
      playerDrawCard(*_role_enemy, kFirstCards);
      playerDrawCard(*_role_me, kFirstCards);
      Request(FIGHT_BEGINING);
      break;
    case FIGHT_BEGINING:
      RequestAfter(2, ROUND_BEGINING);
      break;
    case ROUND_BEGINING:
      BeginRound();
      RequestAfter(0.5f, ROLE_BEGINING);
      break;
    case ROLE_BEGINING:
      // Asked for before OnMyRoleBegin, so that a state requested in there replaces this one.
      Request(ROLE_USE_CARD);
      _thisRolePlayer->OnMyRoleBegin();
      break;
    case ROLE_USE_CARD:
      _stateWait.Kill();
      // _thisRolePlayer is read when the wait ends, not now, so EndTurn has to kill this wait
      // before it changes the side.
      _stateWait = Sequence().Wait(0.8f).Call(this, [this] { _thisRolePlayer->NotifyBeginSelectCard(); });
      break;
    case ROLE_END:
      EndTurn();
      break;
    case ROUND_ENDING:
      Request(ROUND_BEGINING);
      break;
    default:
      FinishFight();
  }
  Panel().OnUpdateState();
}

// The player has the first turn of the round. Each hand is judged on its own: 5 cards grow to 7,
// while 6 stay 6.
void CardFightSystem::BeginRound() {
  ++_thisRoundCount;
  _thisRolePlayer = _role_me.get();
  if (_role_enemy->GetCardCount() <= kMostToDraw) playerDrawCard(*_role_enemy, kCardsInRound);
  if (_role_me->GetCardCount() <= kMostToDraw)
    playerDrawCard(*_role_me, kCardsInRound);
  else
    CommonUIUtils::AddQuickMsg("手牌已满，跳过抽牌阶段");
  _role_me->OnNewRound();
  _role_enemy->OnNewRound();
}

// The player's turn passes straight to the opponent; the opponent's turn closes the round after
// half a second.
void CardFightSystem::EndTurn() {
  _stateWait.Kill();  // the player may end the turn before the message that asks for a card
  _thisRolePlayer->OnMyRoleEnd();
  if (IsTurnOf(*_role_enemy)) return RequestAfter(0.5f, ROUND_ENDING);
  _thisRolePlayer = _role_enemy.get();
  Request(ROLE_BEGINING);
}

// Compares addresses, so side must be one of the fight's own two objects. A copy of the player's
// would get the player back.
CardPlayer& CardFightSystem::GetOtherPlayer(const CardPlayer& side) const {
  return &side == _role_me.get() ? *_role_enemy : *_role_me;
}

bool CardFightSystem::IsChoosing(const CardPlayer& side) const {
  // After a side ends its turn, the state stays ROLE_USE_CARD until the queued packs have played.
  // The pending request shows that the choice is over.
  return IsTurnOf(side) && _state == ROLE_USE_CARD && _toChangeState != ROLE_END;
}

// Payment and removal from the hand come before the effect, so a card that counts, swaps or
// discards the hand does not meet itself there. Taking the pointer by value keeps the card alive
// once the hand has let go of it.
void CardFightSystem::PlayerChoiceCard(CardPlayer& side, std::shared_ptr<Card> card) {
  if (!IsTurnOf(side)) return Log::Warning("Is not this player role");
  if (_state != ROLE_USE_CARD) return Log::Warning("Is not select card state");
  card->_cardConsume = card->Config().CardConsume;
  ++side._use_cardType_num_arr.at(card->Config().CardColType);
  if (side._thisActionCount < card->_cardConsume) {
    Log::Info("card consume is not enough");
    return CommonUIUtils::PlayerAddQuickMsg(side.PlayerUUID(), Word("energy_dont_enough_0"));
  }
  side._thisActionCount -= card->_cardConsume;
  RemoveCardFromPlayer(side, card, /*toAbandon=*/true);
  CardFuncGroup::Play(side, *card);
  Panel().OnPlayerPropertyChanged();
}

void CardFightSystem::OnPlayerFinishChooseCard(CardPlayer& side) {
  if (!IsTurnOf(side)) return Log::Error("is not player role");
  if (_state != ROLE_USE_CARD) return Log::Error("is not in use card state");
  Request(ROLE_END);
}

// ---- Hands and buffs

bool CardFightSystem::AddCardToPlayer(CardPlayer& side, const std::shared_ptr<Card>& card) {
  // With eight cards there is room for one more, with nine there is none. A refused card is put
  // nowhere else.
  if (side.GetCardCount() >= kMostInHand) {
    CommonUIUtils::PlayerAddQuickMsg(side.PlayerUUID(), Word("hand_card_full"));
    return false;
  }
  side.AddCard(card);
  Panel().OnAddCard(side, card);
  return true;
}

// The pointer is a copy, because a caller may pass an element of the very hand that the card is
// removed from.
void CardFightSystem::RemoveCardFromPlayer(CardPlayer& side, std::shared_ptr<Card> card, bool toAbandon) {
  side.RemoveCard(card);
  if (toAbandon) OnCardAbandon(card);
  Panel().onDeleteCard(card);
}

// Goes by the owner and not by the holder, so a card that changed hands through ReadMind or
// SwapHands ends in the list of the side it came from.
void CardFightSystem::OnCardAbandon(const std::shared_ptr<Card>& card) {
  for (CardPlayer* side : {_role_me.get(), _role_enemy.get()})
    if (side->PlayerUUID() == card->_owningPlayerUUID) return side->_cardAbandonList.push_back(card);
  Log::Error("card uuid error");
}

void CardFightSystem::playerDrawCard(CardPlayer& side, int num) {
  for (int i = 0; i < num; ++i) side.DrawCard();
}

void CardFightSystem::AddBuffToPlayer(CardPlayer& side, std::string_view buffid, int lastRound) {
  side.AddBuff(buffid, lastRound);
  Panel().OnPlayerPropertyChanged();
}

void CardFightSystem::RemoveBuffFromPlayer(CardPlayer& side, std::string_view buffid) {
  side.RemoveBuff(buffid);
  Panel().OnPlayerPropertyChanged();
}

// ---- Packs

FightEffect& CardFightSystem::AddFightEffect(FightEffect pack) {
  // A deque keeps references to its other packs valid when one is added at the end or removed at
  // the front, so a card may go on filling in its pack after queueing it.
  return _allEffectsToSolve.emplace_back(std::move(pack));
}

bool CardFightSystem::TickPlayingEffect() {
  if (_allEffectsToSolve.empty()) return false;
  FightEffect& pack = _allEffectsToSolve.front();
  if (pack._state == EffectState::WAIT_TO_PLAY) PlayEffect(pack);
  if (pack._state == EffectState::FINISHED) _allEffectsToSolve.pop_front();
  return true;
}

// The order is fixed: the pack's own function, the giver, the critical hit, the receiver. A hit is
// thus doubled after the giver's changes, say from -6 to -12, and the receiver works on the
// doubled value. The result is shown now but applied by OnFightPack when the wait ends.
void CardFightSystem::PlayEffect(FightEffect& pack) {
  pack._state = EffectState::PLAYING;
  _effectWait = Sequence().Wait(kPackSeconds).Call(this, [this] {
    // The pack is still at the front, as it is not removed before it is FINISHED. ForceCancelFight
    // must therefore kill this wait before it empties the queue.
    FightEffect& shown = _allEffectsToSolve.front();
    shown._state = EffectState::FINISHED;
    shown._toPlayer->OnFightPack(shown);
    Panel().OnPlayerPropertyChanged();
  });
  if (pack._preSolveEffectFunc) pack._preSolveEffectFunc(pack);
  bool isCritical = false;
  // A pack without a giver skips the giver's changes and cannot be critical.
  if (pack._fromPlayer) {
    pack._fromPlayer->OnSolveFightPack(pack);
    isCritical = pack.IsStrike() && pack._fromPlayer->_critRate > Random::Real();
    if (isCritical) pack._change_val_toPlayer *= 2;
  }
  pack._toPlayer->OnSolveFightPack(pack);
  if (isCritical && pack.IsStrike())  // else the other side has stopped it
    CommonUIUtils::AddQuickMsg(Word(IsTurnOf(*_role_me) ? "you_baoji" : "enemy_baoji"), 6);
  ShowEffect(pack);
}

void CardFightSystem::ShowEffect(const FightEffect& pack) {
  const auto agentOf = [this](const CardPlayer* side) {
    return side == _role_me.get() ? _agent_me : _agent_enemy;
  };
  const Ref<CardPlayerAgent> target = agentOf(pack._toPlayer);
  if (pack._change_val_toPlayer != 0) target->ShowNumber(pack._change_val_toPlayer);
  target->ShowEffect(pack.to_role_effect_id);
  if (pack._fromPlayer) agentOf(pack._fromPlayer)->PlayAnimation(pack.from_role_animation_trigger_id);
  target->PlayAnimation(pack.to_role_animation_trigger_id);
  if (!pack.card_id.empty()) {
    Panel().PlayCard(pack.card_id);
    if (pack._fightEffectType == FightEffectType::JUST_SHOW)
      audio_just_show->PlayOnce(audio_just_show->Clip());
  }
  if (pack._fightEffectType == FightEffectType::CHANGE_VAL) NCamera::instance->PlayShake(0.1f, 0.1f);
}

// ---- The end

void CardFightSystem::NotifyPlayerDead(CardPlayer& side) {
  // The side reported last counts as the loser; while packs are still playing, another call can
  // replace it.
  _deadPlayer = &side;
  Request(FIGHT_ENDING);
}

// Counts as a defeat of the player. With the queue emptied, the OnFrame call ends the fight at
// once instead of after the remaining packs. The flag must be set before it, because FinishFight
// reads it.
void CardFightSystem::ForceCancelFight() {
  if (!_isInFight) return;
  _effectWait.Kill();
  _allEffectsToSolve.clear();
  NotifyPlayerDead(*_role_me);
  _isForceCancelFight = true;
  OnFrame();
}

void CardFightSystem::FinishFight() {
  _stateWait.Kill();
  PlayerState& enemy = *PawnManager::instance->GetPlayerByUUID(_role_enemy->PlayerUUID());
  // Comes before the two steps that change the opponent's cards, so the insights are drawn from
  // the deck as it was in this fight.
  if (!_isForceCancelFight) FindInsights(enemy);
  if (IsPlayerWin()) LearnFromDefeat(enemy);
  ChooseDeck(enemy);

  _agent_slot->SetActive(false);
  // Clears the sticky FIGHT_ENDING, which would otherwise end the next fight as soon as it began.
  SetTState(NONE);
  _isInFight = false;
  Panel().NotifyFinishFight();

  PlayAmbience(true);
  audio_bgm->Stop();
  _bgm_res_handle = nullptr;
  ClockManager::instance->RemovePauseGame();
  BGMManager::instance->SetIsInPlay(true);
  BGMManager::instance->UpdateBGM();

  CommonUIUtils::PlayBlackIn(1.5f);
  // From 10 minutes up to 3 hours, reached at 60 rounds. 30 rounds give 600 + 10200 * 0.5 = 5700
  // seconds.
  const int seconds = Truncate(600 + 10200 * Clamp01(static_cast<float>(_thisRoundCount) / 60));
  InGameManager::instance->DurationEffectMgr().BeginNewWork(seconds,
                                                            [self = Ref(this)] { self->OnTimePassed(); });
}

void CardFightSystem::FindInsights(const PlayerState& enemy) {
  const CardPlayer::Cards deck = enemy.GetUsePlayerCardListCopy();
  // Takes a deck of at least four cards. The three picks are independent, so one card may come up
  // twice, and they are new cards made from the id alone, without the opponent's stars.
  if (!Random::Chance(IsPlayerWin() ? 0.3f : 0.2f) || deck.size() <= 3) return;
  _insights.clear();
  for (int i = 0; i < 3; ++i) {
    _insights.push_back(std::make_shared<Card>(Random::OneOf(deck)->_cardId));
    _insights.back()->_hasBeenUnlocked = false;
  }
}

void CardFightSystem::OnTimePassed() {
  const bool hasWon = IsPlayerWin();
  // Called while both flags are still set, so the callback can ask HasGivenUp, and a fight that it
  // tries to start is refused.
  if (const OnFightEndFunc tell = std::exchange(_onFightEnd, nullptr))
    Guarded([&] { tell(hasWon); }, [] { return "end of a negotiation"; });

  if (!std::exchange(_isForceCancelFight, false)) {
    const int points = hasWon ? 2 : 1;
    CommonUIUtils::AddQuickMsg(
        GText::GFormat(hasWon ? "你赢下了谈判,获得了<color=yellow>{0}</color>谈判点"
                              : "你输了谈判,但依然增长了经验,获得了<color=red>{0}</color>谈判点",
                       {points}),
        6);
    Player()->ChangeNegotiationVal(points);
  }
  if (hasWon) PeopleSkillDataManager::instance->AddGreenExp(5);

  _isOnStage = false;
  // Replaces the mask from EnterStage: people and vehicles are seen again, the figures' layer is
  // not.
  Camera::Main()->SetSeen(~Layers::Mask({"Fight"}));
  NCamera::instance->GlobalColorMask()->SetEnabled(false);
  NCamera::instance->_pawn = Hero().Host();
  NCamera::instance->SetIsBeyondMaxDelta(true);
  NCamera::instance->EndFocus();
  if (const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene()) place->UseSceneData();
  InGameManager::instance->PawnDialogMgr().FocusOnTalk();

  ClockManager::instance->SetRatioRareSecondsPreDay(1);
  UIManager::instance->HidePanel(UIPanelIndex::CardFightPanel);
  CommonUIUtils::PlayBlackOut(2);
  UIManager::instance->VisualShowAllMainScreenPanels();
  // Later, because nothing is saved during a time skip.
  Sequence().Wait(0.1f).Call([] { ArchiveManager::instance->HourCache(); });
}

void CardFightSystem::Describe(Fields& fields) {
  FIELDS(_agent_slot, _stage, _agent_me, _agent_enemy, _fightCamData, audio_just_show, audio_bgm, _bgm_list,
         _role_me, _role_enemy);
  fields.Read("TState", [this] { return _state; });
  fields.Read("ThisRoundCount", [this] { return _thisRoundCount; });
  fields.Read("IsOnStage", [this] { return _isOnStage; });
  // _isInFight is tested first, because _role_me may be null before the first fight.
  fields.Read("IsPlayersTurn", [this] { return _isInFight && IsChoosing(*_role_me); });
}

}  // namespace seaside
