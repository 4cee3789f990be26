/*
 * Works out on each tick what living costs a character. For the player, hunger and mood sink
 * first, then the weakness flags are set, then breathing and exertion are charged, and last the
 * mood buffs are matched to the results. The flags thus reflect the values before this tick's
 * breathing and exertion. Townspeople only grow hungry.
 */
#include "characters/buffs/LivingNeeds.h"

#include "characters/DeadManager.h"
#include "characters/Pawn.h"
#include "characters/PawnController.h"
#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/equipment/EquipOxygenTank.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/DurationEffectManager.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "dialog/ShowSystem.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "ui/CommonUIUtils.h"
#include "world/vehicles/QBike_Vehicle.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

namespace {

// 1800 seconds at a rate of 2 give 1.
float PerHour(int seconds, int rate) { return static_cast<float>(seconds * rate) / 3600; }
float PerMinute(int seconds, int rate) { return static_cast<float>(seconds * rate) / 60; }

void UseOxygen(EquipOxygenTank& tank, float used) {
  ManProperty& oxygen = tank._val_oxgen;
  // The warning needs the value to cross a tenth of the maximum, so it appears once per descent.
  // With a maximum of 100, going from 10.5 to 9.5 warns, and going on to 8.5 doesn't.
  const float before = oxygen.ThisVal(), low = oxygen.MaxVal() * 0.1f;
  oxygen.SetThisVal(before - used);
  if (oxygen.ThisVal() <= 0)
    CommonUIUtils::AddQuickMsg("<color=red>氧气罐空了，现在只能憋气，快上岸吧！</color>", 6);
  else if (before > low && oxygen.ThisVal() <= low)
    CommonUIUtils::AddQuickMsg("<color=red>氧气罐只剩一成了，该上岸了。</color>", 6);
}

void HoldBreath(PlayerState& player, float used) {
  ManProperty& breath = player._val_lung;
  // Warns on crossing as the tank does, but already at four tenths.
  const float before = breath.ThisVal(), low = breath.MaxVal() * 0.4f;
  breath.AddVal(-used, /*playEffect=*/false, /*playStepEffect=*/true);
  if (before > low && breath.ThisVal() <= low)
    CommonUIUtils::AddQuickMsg(player.GetOxgenEquip()
                                   ? "<color=red>快憋不住气了，快上岸吧！</color>"
                                   : "<color=red>快憋不住气了，快上岸吧！氧气罐要先穿戴上才管用。</color>",
                               6);
}

bool RidesBike(const PawnController& controller) {
  const Ref<VehicleBase> vehicle = controller.TVehicle();
  return vehicle && vehicle->_vehicleState == VehicleState::RUNNING && vehicle->Host().Get<QBike_Vehicle>();
}

}  // namespace

void LivingNeeds::base_life_tick(PawnBuff& buff, int seconds) {
  const InGameManager& game = *InGameManager::instance;
  // Needs stand still during time skips, death and shows.
  if (game.DurationEffectMgr().IsInWork() || game.DeadMgr()._isInDead || ShowSystem::instance->IsInShow())
    return;
  PlayerState& player = *buff.OwningPawn();
  player._val_full.AddVal(-PerHour(seconds, 2));
  // Mood drifts down only while above half its maximum, so time alone doesn't make the player
  // depressed.
  if (player._val_mood.ThisVal() > 0.5f * player._val_mood.MaxVal())
    player.ChangeHappinessVal(-PerHour(seconds, 10));
  UpdateWeaknesses(player);
  Breathe(player, seconds);
  Exert(player, seconds);
  UpdateMoods(player);
}

void LivingNeeds::UpdateWeaknesses(PlayerState& player) {
  const bool isTired = player._val_energy.ThisVal() <= 0, isHungry = player._val_full.ThisVal() <= 0;
  player.SetIsInTired(isTired);
  player.SetIsInHungry(isHungry);
  if (isTired || isHungry) Story().AddMark("guide_property");
  // Between 0 and 20 the flag keeps its state, which stops it from flickering: 0 sets it, 12 keeps
  // it and 20 clears it.
  constexpr int kEnoughBreath = 20;  // ends the asphyxia
  if (player._val_lung.ThisVal() <= 0)
    player.SetIsInAsphyxia(true);
  else if (player._val_lung.ThisVal() >= kEnoughBreath)
    player.SetIsInAsphyxia(false);
}

void LivingNeeds::Breathe(PlayerState& player, int seconds) {
  const Pawn& body = *player.Controller()->OwnerPawn();
  // Read once, so that regaining breath and charging the tank follow the same answer within a
  // tick.
  const bool hasOxygen = player.HasOxygen();
  const bool isUnderWater = body.IsHeadInWater();
  const float breath = PerMinute(seconds, 5);
  // Breath returns at 5 per minute in air, and under water too while there is oxygen, but not
  // while sprinting.
  if (!player.IsInPlusRun() && (!isUnderWater || hasOxygen)) player._val_lung.AddVal(breath);
  if (!isUnderWater) return;
  if (!player.BuffMgr()->GetHasBuffHasTags("bi_shui_wan")) {
    const float used = breath * body._oxgenUseSpeedRatio;
    if (hasOxygen)
      UseOxygen(*player.GetOxgenEquip(), used);
    else
      HoldBreath(player, used);
  }
  // Out of breath under water, the player loses 5 blood per minute.
  if (player._val_lung.ThisVal() <= 0) player.ChangeBlood(-breath);
}

void LivingNeeds::Exert(PlayerState& player, int seconds) {
  const PawnController& controller = *player.Controller();
  const bool ridesBike = RidesBike(controller);
  const auto cost = [&](int energy, int experience) {
    player._val_energy.AddVal(-PerHour(seconds, energy));
    player._val_full.AddVal(-PerHour(seconds, 5));
    PeopleSkillDataManager::instance->AddRedExp(PerHour(seconds, experience), /*exclude_ratio=*/false);
  };
  if (player.IsInPlusRun() || (ridesBike && controller.IsInputSpeedUp())) {
    cost(50, 100);
    player._val_lung.AddVal(-PerMinute(seconds, 5));
  }
  // Added to the cost above, so a bike ridden at speed takes 60 energy and 10 fullness per hour
  // and earns 110 experience.
  if (ridesBike) cost(10, 10);
}

void LivingNeeds::UpdateMoods(PlayerState& player) {
  PawnBuffManager& buffs = *player.BuffMgr();
  const auto update = [&](const char* id, bool isDue) {
    // Acts only when buff and condition disagree, so a lasting condition adds no second copy. This
    // relies on each tag being equal to its id.
    if (buffs.GetHasBuffHasTags(id) == isDue) return;
    if (isDue)
      buffs.AddBuff(Buffs::CreateBuffById(id, &player));
    else
      buffs.RemoveBuffHasTags({id});
  };
  const int full = player._val_full.ThisValInt(), mood = player._val_mood.ThisValInt();
  update("ji_chang_lu_lu", full <= 20);
  // Measured against the maximum, while the limits for hunger and mood are fixed numbers. A
  // maximum of 100 makes it due from 90.
  update("du_zi_chen", static_cast<float>(full) >= 0.9f * player._val_full.MaxVal());
  update("ya_yi", mood <= 20);
  update("kai_xin", mood >= 80);
  update("shang_hen_lei_lei", player._val_blood.ThisValInt() <= 10);
  update("mei_li", player._thisMeili != 0);
}

void LivingNeeds::ai_base_life_tick(PawnBuff& buff, int seconds) {
  // Nothing is used up from midnight until 6. After that fullness falls by 15 per hour, so 240
  // seconds take 1.
  if (Clock().Hour() >= 6) buff.OwningPawn()->_val_full.AddVal(-PerHour(seconds, 15));
}

}  // namespace seaside
