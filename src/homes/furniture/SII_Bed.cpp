/*
 * Puts the player to bed, lets the time pass until seven in the morning and turns the hours slept
 * into new values. The bed's menu and SleepHere both lead to BeginSleep, which locks input and
 * darkens the picture. FallAsleep then passes the time, Dream shows the sleep panel, and its
 * callback ends in onSleepFinish, where the lock is released. Getting in and out switches the
 * blanket and the clothes. The sofa bed adds a cupboard that is saved with it.
 */
#include "homes/furniture/SII_Bed.h"

#include "characters/PawnManager.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/equipment/PeopleEquipment.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/save/ArchiveManager.h"
#include "core/time/DurationEffectManager.h"
#include "core/time/G_Time.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "homes/HouseState.h"
#include "homes/Uses.h"
#include "items/bags/TBeg.h"
#include "player/panels/SleepPanel.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Bed);
REGISTER_COMPONENT(SII_SofaBed);

constexpr int kHour = 3600, kWakeUp = 7 * kHour, kFullNight = 8 * kHour;

void Dream(int seconds) {
  // The callback is set before the panel is shown, so the panel can't finish without it. It
  // carries the seconds slept through to onSleepFinish.
  UIManager::instance->GetPanel<SleepPanel>()->_onFinishedSleep = [seconds] {
    PawnManager::instance->OnNewMorning();
    SII_Bed::onSleepFinish(seconds);
    CommonUIUtils::PlayBlackOut(0.6f);
  };
  UIManager::instance->ShowPanel(UIPanelIndex::SleepPanel);
}

void FallAsleep(int64_t wakingStamp) {
  // The waking moment was fixed before the picture went dark and may have passed by now, so a
  // negative rest becomes 0.
  const int seconds = static_cast<int>(std::max<int64_t>(wakingStamp - GameSeconds(), 0));
  Hero()._isInSleep = true;
  InGameManager::instance->DurationEffectMgr().BeginNewWork(
      seconds, [seconds] { uses::Muse("sleep_begin", "", [seconds] { Dream(seconds); }); }, /*isFast=*/true);
  // Tiredness ends on falling asleep, not on waking. The bath refuses a player who still has a
  // buff with this tag.
  Player()->BuffMgr()->RemoveBuffHasTags({"kun"});
}

// At other times, sleeping takes a day away.
bool IsBedtime(const PlayerState& sleeper) {
  constexpr int kEvening = 20, kMorning = 6;
  constexpr float kRested = 0.9f;
  const int hour = Clock().Hour();
  // Both conditions must hold. At 23:00 with 95% energy it isn't bedtime, and neither is it at
  // noon with an empty bar.
  return (hour >= kEvening || hour < kMorning) &&
         sleeper._val_energy.ThisVal() < kRested * sleeper._val_energy.MaxVal();
}

}  // namespace

void SII_Bed::ShowClothes(PlayerState& sleeper, bool isShown) {
  isShown ? sleeper.TempShowCloth() : sleeper.TempHideCloth();
  // The piece in this slot isn't covered by the call above and is switched by its own object. An
  // empty slot is skipped.
  if (const Ref<PeopleEquipment> glasses = sleeper.GetEquipment(EquipType::LIAN_SHI_))
    glasses->Host().SetActive(isShown);
}

int SII_Bed::SecondsUntilMorning(int secondOfDay) {
  // At 22:00 this is 7 - 22 + 24 = 9 hours, at 3:00 it is 4. At exactly 7:00 it is 0, and one
  // second later almost a full day.
  return kWakeUp - secondOfDay + (secondOfDay > kWakeUp ? 24 * kHour : 0);
}

void SII_Bed::BeginSleep() {
  // Released in onSleepFinish, so each path that starts here has to reach it.
  Hero().AddLockPlayerInput();
  CommonUIUtils::PlayBlackIn(1.5f);
  uses::HideMusic(true);
  // It may be morning before the picture is dark.
  const int64_t wakes = GameSeconds() + SecondsUntilMorning(Clock().ToSimpleTime().GetTotalSeconds());
  // Slightly longer than the fade of 1.5 seconds, so time starts to pass only when the picture is
  // dark.
  Sequence().Wait(1.6f).Call(&Hero(), [wakes] { FallAsleep(wakes); });
}

// Sleep from anywhere in a house, without clicking the bed. Without a scene, a house or a bed it
// only shows a message, and nothing has been locked yet.
void SII_Bed::SleepHere() {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
  const Ref<HouseState> house = scene ? scene->ReleventHouseState() : nullptr;
  const Ref<SII_Bed> bed = house ? house->GetBed() : nullptr;
  if (!bed) return CommonUIUtils::AddQuickMsg("这里没有床");
  Hero().CheckAndUnHoldItem();
  BeginSleep();
  // Moves the player during the fade, and before FallAsleep runs at 1.6 seconds, so the player
  // already lies in the bed when the time begins to pass.
  Sequence().Wait(1).Call(bed, [bed] {
    const ScenePosPair place = bed->GetScenePosPair();
    BaseSceneManager::instance->DirectSetPawnSceneAndPos(Hero(), place.pos, place.scene_id);
    bed->ToHoldPawn(Hero());
  });
}

void SII_Bed::onSleepFinish(int secondsSlept) {
  PlayerState& player = *Player();
  // Reaches its limit of 0.5 after eight hours. Four hours give 0.25, which means 10% of the
  // maximum mood, 50% energy and 25% blood; a full night gives twice that. The loss of food is 20%
  // for any length.
  const float rest = std::min(static_cast<float>(secondsSlept) / kFullNight, 1.f) * 0.5f;
  player._val_full.AddVal(-0.2f * player._val_full.MaxVal());
  player._val_mood.AddVal(rest * 0.4f * player._val_mood.MaxVal());
  player._val_energy.AddVal(2 * rest * player._val_energy.MaxVal());
  player._val_blood.AddVal(rest * player._val_blood.MaxVal());
  uses::HideMusic(false);
  PlayerController& hero = Hero();
  hero.CheckAndUnHoldItem();
  hero.RemoveLockPlayerInput();
  ArchiveManager::instance->HourCache();
  hero._isInSleep = false;
}

// The player can also use the bed while the lover sleeps in it.
bool SII_Bed::CanInteracted(Ref<PawnController> pawn) {
  if (!HoldPawn() || !HoldPawn()->_player->IsLover()) return SII_HoldPeople::CanInteracted(pawn);
  // Goes past the check in SII_HoldPeople to the basic one, and asks in addition that the pawn
  // isn't already held by another seat or bed.
  return SceneInteractItem::CanInteracted(pawn) && !pawn->HoldPeopleItem();
}

bool SII_Bed::KeepsSitter(const PawnController& pawn) const { return !pawn.IsPlayer(); }

void SII_Bed::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) {
  const auto sleep = [this, pawn] {
    ToHoldPawn(pawn);
    BeginSleep();
  };
  CommonOption option("睡觉", While(this, sleep));
  // Only marks the option; the player can still choose to sleep at this hour.
  if (!IsBedtime(*pawn->_player)) option.kind = AnswerKind::Costly;
  _sceneInteractOptionList = {std::move(option), uses::Back()};
}

void SII_Bed::OnHoldPawn(Ref<PawnController> pawn) {
  SII_HoldPeople::OnHoldPawn(pawn);
  SetShown(_blanket, true);
  ShowClothes(*pawn->_player, false);
}

void SII_Bed::OnUnHoldPawn(Ref<PawnController> pawn) {
  SetShown(_blanket, false);
  ShowClothes(*pawn->_player, true);
}

void SII_Bed::Describe(Fields& fields) {
  SII_HoldPeople::Describe(fields);
  FIELDS(_blanket);
}

void SII_SofaBed::InitFunc() {
  SII_Bed::InitFunc();
  // The other methods use _ownBeg without a check, so this has to run before the bed is loaded,
  // saved or asked whether it is empty.
  _ownBeg = std::make_shared<TBeg>(&*Player(), "bin_xiang", _capacity);
}

void SII_SofaBed::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) {
  SII_Bed::OnSceneInteractItemSeletetedUpdateOptions(pawn);
  // Goes between sleeping and the way back, and relies on the call above having filled the list.
  _sceneInteractOptionList.insert(_sceneInteractOptionList.begin() + 1,
                                  CommonOption("打开柜子", While(this, [this] {
                                                 CommonUIUtils::ShowBegExchangePanel(_ownBeg, "柜子");
                                               })));
}

// Only an occupied bed refuses to be moved; things in the cupboard don't matter here, though
// IsEmpty counts them.
const char* SII_SofaBed::MoveRefusal(Ref<PawnController>) { return HoldPawn() ? kInUse : nullptr; }

bool SII_SofaBed::IsEmpty() const { return SII_Bed::IsEmpty() && _ownBeg->GetIsEmpty(); }

Json SII_SofaBed::ArchiveSave() {
  Json record = SII_Bed::ArchiveSave();
  record["own_beg"] = _ownBeg->ToJson();
  return record;
}

void SII_SofaBed::ArchiveLoad(const Json& json) {
  SII_Bed::ArchiveLoad(json);
  // A record without this key leaves the cupboard as it is.
  if (json.Has("own_beg")) _ownBeg->FromJsonData(json["own_beg"]);
}

void SII_SofaBed::Describe(Fields& fields) {
  SII_Bed::Describe(fields);
  FIELDS(_capacity);
}

}  // namespace seaside
