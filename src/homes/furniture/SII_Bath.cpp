/*
 * Runs a bath for townspeople and for the player, who take separate paths. A townsperson's bath
 * begins and ends with the two OnAI methods, and OnUnHoldPawn cleans up after it. The player's
 * bath starts from the menu, spends the house's energy, plays a reverie and is settled in
 * onPlayerBathFinish.
 */
#include "homes/furniture/SII_Bath.h"

#include "characters/PawnController.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "homes/HouseState.h"
#include "homes/Uses.h"
#include "player/growth/InspirationTagManager.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(SII_Bath);
constexpr uses::Reverie kBath{"bath", InspirationScene::BATH_, 5, 5.6f, 1800};
}  // namespace

void SII_Bath::OnAIUseBath(Ref<PawnController> pawn) {
  if (HoldPawn()) return;
  RunWater(true);
  pawn->_player->TempHideCloth();
  ToHoldPawn(pawn);
}

void SII_Bath::OnAIFinishUseBath(Ref<PawnController> pawn) {
  if (HoldPawn() == pawn) UnHoldPawn(pawn);
}

void SII_Bath::OnUnHoldPawn(Ref<PawnController> pawn) {
  // The player's water and clothes are dealt with in onPlayerBathFinish instead.
  if (pawn->IsPlayer()) return;
  RunWater(false);
  pawn->_player->TempShowCloth();
}

void SII_Bath::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) {
  _sceneInteractOptionList = {Costly(CommonOption("冲凉", While(this, [this, pawn] { Bathe(pawn); }))),
                              uses::Back()};
}

void SII_Bath::Bathe(Ref<PawnController> pawn) {
  if (HoldPawn()) return CommonUIUtils::AddQuickMsg("当前浴室正在被使用");
  if (Player()->BuffMgr()->GetHasBuffHasTags("kun"))
    return CommonUIUtils::AddQuickMsg("当前太困了,还是先去睡觉吧");
  const Ref<HouseState> house = Host().GetAbove<HouseState>();
  // Asked last, because it spends the energy: a bath refused for another reason costs the house
  // nothing. Without a house there is no bath either.
  if (!house || !house->SpendEnergy(_needEnergy)) return CommonUIUtils::AddQuickMsg("房屋能源不足");
  ToHoldPawn(pawn);
  RunWater(true);
  // The clothes go a second after the water starts, unlike a townsperson's, which go at once.
  Sequence().Wait(1).Call(pawn, [pawn] { pawn->_player->TempHideCloth(); });
  uses::BeginReverie(kBath, [bath = Ref(this)](float quality) { bath->onPlayerBathFinish(quality); });
}

// Quality scales the gains, while the loss of food is fixed. A quality of 0.5 gives 8% of the
// maximum mood, 15% energy and 20% blood, and food still drops by 30% of its maximum.
void SII_Bath::onPlayerBathFinish(float quality) {
  PlayerState& player = *Player();
  player._val_mood.AddVal(quality * 0.16f * player._val_mood.MaxVal());
  player._val_energy.AddVal(quality * 0.3f * player._val_energy.MaxVal());
  player._val_blood.AddVal(quality * 0.4f * player._val_blood.MaxVal());
  player._val_full.AddVal(-0.3f * player._val_full.MaxVal());
  RunWater(false);
  player.TempShowCloth();
}

void SII_Bath::RunWater(bool runs) {
  // The effect follows the water everywhere; only the sound, which may be absent, depends on the
  // place being shown.
  SetShown(_obj_effect, runs);
  if (!_audio_bath) return;
  // Only baths in a shown place are heard.
  _audio_bath->SetPlaying(runs && OwningSceneIsShow());
}

void SII_Bath::Describe(Fields& fields) {
  SII_HoldPeople::Describe(fields);
  FIELDS(_obj_effect, _audio_bath, _needEnergy);
}

}  // namespace seaside
