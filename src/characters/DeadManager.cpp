/*
 * Takes the player from a faint to waking beside a helper, in steps that wait for one another.
 * InvokePlayerDead fades to black and opens DeadPanel, deadCallback works out how long to sleep,
 * FallAsleep hands that time to the DurationEffectManager, and Rescue runs as its callback.
 * _isInDead keeps a second faint from starting meanwhile, and the input lock taken in the first
 * step is given back in the last.
 */
#include "characters/DeadManager.h"

#include "ai/AIController.h"
#include "characters/Pawn.h"
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/time/DurationEffectManager.h"
#include "core/time/G_Time.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/PawnDialogManager.h"
#include "engine/base/Lists.h"
#include "engine/time/Sequence.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "minigames/GuitarPlayManager.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItemID.h"

#include <algorithm>

namespace seaside {

namespace {

constexpr float kFade = 1.5f, kFadeBack = 2, kBlackout = 4.5f;  // seconds
constexpr int kHour = 3600, kDay = 24 * kHour, kMorning = 5 * kHour, kWakeUp = 7 * kHour;

struct Rescuer {
  const char *nameId, *bed, *bedScene, *dialog;
  bool waits;  // beside the bed, until the talk is over
};
constexpr Rescuer kAtSea{"hai_ge", "lihuawan_bed_0", "scene_lihuawan", "ondead_haige_0", true};
constexpr Rescuer kInTown{"gao_yong", "yiyuan_bed", "scene_yiyuan", "ondead_yisheng_0", false};
constexpr std::string_view kBayScenes[] = {"small_bird_scene", "scene_lihuawan", "scene_lihuawan_cape",
                                           "scene_haidi",      "scene_haidi_2",  "scene_haidi_3"};

// Without a scene the choice falls on kInTown, as it does for each scene outside the bay list.
const Rescuer& RescuerFor(const Ref<BaseScene>& scene) {
  const bool isAtSea = scene && Contains(kBayScenes, scene->SceneId());
  return isAtSea ? kAtSea : kInTown;
}

void LeaveAll(PawnController& pawn) {
  pawn.CheckAndUnHoldItem();
  pawn.CheckAndDownVehicle();
}

}  // namespace

// The wake-up time is three hours on, wrapped at midnight, but not before 7:00. From 22:00 that
// gives 1:00, raised to 7:00, so 9 hours; from 10:00 it gives 13:00, so 3 hours.
DeadManager::Sleep DeadManager::SleepFrom(int secondOfDay) {
  const int wake = std::max((secondOfDay + 3 * kHour) % kDay, kWakeUp);
  const int seconds = (wake - secondOfDay + kDay) % kDay;
  // Taking one second off before the modulo and adding it after gives 1 to 86400 instead of 0 to
  // 86399. A sleep that starts at exactly 5:00 thus has a whole day until the next morning, and
  // doesn't count the one that has just begun.
  const int untilMorning = (kMorning - secondOfDay + kDay - 1) % kDay + 1;
  return {seconds, untilMorning <= seconds};
}

void DeadManager::InvokePlayerDead() {
  if (_isInDead) return;
  _isInDead = true;
  _scene = BaseSceneManager::instance->GetMainPlayerScene();
  GuitarPlayManager::instance->EndPlay();
  CommonUIUtils::PlayBlackIn(kFade);
  BGMManager::instance->SetIsInHideBgmMusic(true);
  Hero().AddLockPlayerInput();
  // The panel has to wait until the fade to black is through.
  Sequence().Wait(kFade).Call(this, [] { UIManager::instance->ShowPanel(UIPanelIndex::DeadPanel); });
}

void DeadManager::deadCallback() {
  if (!_isInDead) return;
  Hero()._isInSleep = true;
  const Sleep sleep = SleepFrom(Clock().ToSimpleTime().GetTotalSeconds());
  Sequence().Wait(kBlackout).Call(this, [this, sleep] { FallAsleep(sleep); });
}

void DeadManager::FallAsleep(const Sleep& sleep) {
  DurationEffectManager& skip = InGameManager::instance->DurationEffectMgr();
  // Waits until another time skip is over.
  if (skip.IsInWork()) {
    Sequence().Wait(1).Call(this, [this, sleep] { FallAsleep(sleep); });
    return;
  }
  skip.BeginNewWork(
      sleep.seconds,
      [self = Ref<DeadManager>(this), hasMorning = sleep.hasMorning] {
        // The callback runs later, so it holds a Ref and tests it in case this object is gone by
        // then.
        if (self) self->Rescue(hasMorning);
      },
      /*isFast=*/true);
}

void DeadManager::Rescue(bool hasMorning) {
  PawnManager& pawns = *PawnManager::instance;
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  PlayerController& hero = Hero();
  PlayerState& player = *hero._player;
  for (ManProperty* value : {&player._val_energy, &player._val_mood, &player._val_blood})
    value->SetThisVal(value->MaxVal() * 0.5f);
  // Hands and vehicle are freed before the change of place, for the hero here and for the helper
  // below.
  LeaveAll(hero);
  hero.OwnerPawn()->SetIsInWater(false);

  const Rescuer& rescuer = RescuerFor(_scene);
  const Ref<PlayerState> helper = pawns.GetPlayerByPeopleNameId(rescuer.nameId);
  if (helper) LeaveAll(*helper->Controller());  // who may lie in that bed
  if (const Ref<SceneItemID> bed = scenes.GetSceneItemID(rescuer.bed)) {
    scenes.DirectSetPawnSceneAndPos(&hero, bed->Host().Position(), rescuer.bedScene);
    if (const Ref<SII_HoldPeople> holder = bed->Host().Get<SII_HoldPeople>()) holder->ToHoldPawn(&hero);
  }
  if (helper) {
    const Ref<AIController> controller = helper->Host().Get<AIController>();
    // Read only after the hero is in bed, since the helper is put one unit to the left of the
    // hero's new position.
    const Vec3 place = hero.Host().Position() + Vec3{-1, 0, 0};
    scenes.DirectSetPawnSceneAndPos(controller, place, rescuer.bedScene);
    controller->SetTargetPos(place);
    FeatureDialogManager& dialogs = Dialogs();
    if (const std::shared_ptr<FeatureDialog> page =
            dialogs.GetRandomFeatureDialog(rescuer.dialog, /*autoAddSelection=*/true)) {
      if (rescuer.waits) {
        controller->SetInterruptAI(true);
        // Undoes the interrupt when the page is hidden. The helper may be gone by then, hence the
        // test.
        page->_on_hide = [controller](bool) {
          if (controller) controller->SetInterruptAI(false);
        };
      }
      dialogs.InvokeDownDialog(page, helper, &player);
    }
    InGameManager::instance->PawnDialogMgr().OnMainPlayerInvokeDialog(helper);
  }
  NCamera::instance->ForceCamMoveToTarget();

  // From here on InvokePlayerDead accepts a new faint.
  _isInDead = false;
  CommonUIUtils::PlayBlackOut(kFadeBack);
  BGMManager::instance->SetIsInHideBgmMusic(false);
  BGMManager::instance->UpdateBGM();
  if (hasMorning) pawns.OnNewMorning();
  hero._isInSleep = false;
  // Pairs with the AddLockPlayerInput in InvokePlayerDead.
  hero.RemoveLockPlayerInput();
}

}  // namespace seaside
