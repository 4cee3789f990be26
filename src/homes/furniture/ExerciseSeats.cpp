/*
 * Runs two seats that change the player's values: a treadmill that costs energy and food, and a
 * chair that restores blood and energy. The treadmill checks everything first, holds the player
 * during a reverie and settles the result in onRunFinished. The chair starts a repeating sequence
 * on selection, and OnFrame stops it as soon as the player no longer sits near it.
 */
#include "homes/furniture/ExerciseSeats.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Fields.h"
#include "homes/Uses.h"
#include "player/PlayerController.h"
#include "player/growth/InspirationTagManager.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Paobuji);
REGISTER_COMPONENT(SII_StarShellChair);

constexpr uses::Reverie kRun{"paobuji", InspirationScene::RUN_, 3, 3.5f, 3600};

void TreadmillSays(std::string_view text, const char* dialogId) {
  CommonUIUtils::AddDownDialog(Word("run_machine"), text, "", {}, dialogId);
}

}  // namespace

void SII_Paobuji::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController>) {
  const std::string offer =
      GText::GFormat("跑步（需要消耗{0}精力,{1}饱食度,一个小时左右的时间）", {_need_energy, _need_full});
  _sceneInteractOptionList = {Costly(CommonOption(offer, While(this, [this] { beginRun(); }))),
                              uses::Nothing("不用了")};
}

// Nothing is taken until all checks have passed. Only the fee is paid here; energy and food are
// charged in onRunFinished. Having exactly the needed amount is enough, so 40 energy passes a need
// of 40.
void SII_Paobuji::beginRun() {
  PlayerState& player = *Player();
  if (player._val_money.ThisValInt() < _fee)
    return TreadmillSays(Word("money_dont_enough_1"), "paobuji_money_dont_enough");
  if (player._val_energy.ThisValInt() < _need_energy) return CommonUIUtils::AddQuickMsg("精力不足");
  if (player._val_full.ThisValInt() < _need_full) return CommonUIUtils::AddQuickMsg("饱食度不足");
  if (player.IsInAbnormalState()) return CommonUIUtils::AddQuickMsg("当前状态不良，无法跑步");
  if (_fee > 0) player.ChangeMoney(-static_cast<float>(_fee), /*has_tax=*/true);
  ToHoldPawn(&Hero());
  uses::BeginReverie(kRun, [treadmill = Ref(this)](float quality) { treadmill->onRunFinished(quality); });
}

// Quality scales the gains but not the costs. With the default needs, a quality of 0.5 gives 15%
// of the maximum mood and 50 experience, and still takes 40 energy and 20 food.
void SII_Paobuji::onRunFinished(float quality) {
  PlayerState& player = *Player();
  player._val_mood.AddVal(quality * 0.3f * player._val_mood.MaxVal());
  player._val_energy.AddVal(static_cast<float>(-_need_energy));
  player._val_full.AddVal(static_cast<float>(-_need_full));
  PeopleSkillDataManager::instance->AddRedExp(quality * 100, /*exclude_ratio=*/false);
}

void SII_Paobuji::OnFrame() {
  const Ref<PawnController> runner = HoldPawn();
  // Only the player is watched; townspeople on the treadmill are left alone.
  if (!runner || !runner->IsPlayer() || !runner->_player->IsInAbnormalState()) return;
  TreadmillSays("当前状态不佳，不能再运动了", "paobuji_kill");
  UnHoldPawn(runner);
}

void SII_Paobuji::Describe(Fields& fields) {
  SII_HoldPeople::Describe(fields);
  FIELDS(_need_energy, _need_full, _fee);
}

void SII_StarShellChair::InitFunc() {
  SII_HoldPeople::InitFunc();
  // Keeps the looping sound silent until somebody rests here.
  StopRestoreRoutine();
}

void SII_StarShellChair::OnSceneInteractItemSelected(Ref<PawnController> pawn,
                                                     bool enableDirectInvokeOption) {
  SII_HoldPeople::OnSceneInteractItemSelected(pawn, enableDirectInvokeOption);
  // Starts without asking whether the player really sat down. If not, IsPawnEligible fails in
  // OnFrame and the routine is stopped there.
  BeginRestore(&Hero());
}

void SII_StarShellChair::BeginRestore(Ref<PawnController> pawn) {
  // Selecting the chair again would otherwise leave two sequences restoring side by side.
  StopRestoreRoutine();
  _restingPawn = pawn;
  const auto restore = [this, pawn] {
    constexpr float kLine = 0.25f;
    const bool isHealed = uses::Restore(*pawn, "blood", _restoreBlood, _effectHeightOffset);
    // The energy effect moves up a line only if the blood effect is shown as well: with the
    // default offset it stands at 1.85 instead of 1.6.
    uses::Restore(*pawn, "energy", _restoreEnergy, _effectHeightOffset + (isHealed ? kLine : 0));
  };
  // The wait comes before the call, so the first gain arrives after one full interval. The lower
  // limit of 0.2 seconds keeps a zero or negative interval from repeating without a pause.
  _restoreRoutine =
      Sequence().InRealTime().Wait(std::max(_restoreIntervalSeconds, 0.2f)).Call(this, restore).Repeat();
  if (_loopAudio) _loopAudio->Play();
}

void SII_StarShellChair::StopRestoreRoutine() {
  if (_restoreRoutine) _restoreRoutine->Kill();
  if (_loopAudio) _loopAudio->Stop();
  _restingPawn = nullptr;
}

// Needs one of the three sitting poses and a distance within the limit, which itself still counts.
// The distance ignores the third coordinate.
bool SII_StarShellChair::IsPawnEligible(const PawnController& pawn) const {
  const PawnState pose = pawn.PState();
  return (pose == PawnState::SitDown || pose == PawnState::SitDown_1 || pose == PawnState::Sit_Yaoyi) &&
         Length(Vec2(pawn.Host().Position() - Host().Position())) <= _maxRestoreDistance;
}

void SII_StarShellChair::OnFrame() {
  if (_restingPawn && !IsPawnEligible(*_restingPawn)) StopRestoreRoutine();
}

void SII_StarShellChair::Describe(Fields& fields) {
  SII_HoldPeople::Describe(fields);
  FIELDS(_restoreIntervalSeconds, _restoreBlood, _restoreEnergy, _maxRestoreDistance, _effectHeightOffset,
         _loopAudio);
}

}  // namespace seaside
