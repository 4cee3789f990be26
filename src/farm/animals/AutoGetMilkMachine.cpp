/*
 * Milks one animal at a time into the machine's bag. OnGetMilk marks the machine as working and
 * finishes the job kMilkingSeconds later; until then CanGetMilk turns other animals away. While
 * the machine is shown, OnFrame derives the lamps and the milk level from that state and the bag.
 */
#include "farm/animals/AutoGetMilkMachine.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"
#include "farm/animals/LiveStockAnimalPawn.h"
#include "homes/HouseState.h"
#include "items/bags/TBeg.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

REGISTER_COMPONENT(AutoGetMilkMachine);

bool AutoGetMilkMachine::CanGetMilk() const { return _beg && !_beg->GetIsFull() && !_isInWork; }

void AutoGetMilkMachine::OnGetMilk(LiveStockAnimalPawn& animal) {
  if (!CanGetMilk() || !animal.CanGetMilk()) return;
  SetIsInWork(true);
  Sequence().Wait(kMilkingSeconds).Call(this, [this, cow = Ref(&animal)] {
    // Frees the machine before looking at the animal, or one that has gone would block it for
    // good. The fee is charged only once milk was added.
    SetIsInWork(false);
    if (!cow || !cow->CanGetMilk()) return;  // somebody milked it by hand, or took it away
    _beg->AddItem(cow->DirectGetMilk(), -1, /*canFold=*/false);
    if (const Ref<HouseState> house = Host().GetAbove<HouseState>()) house->AddElectricFee(_OwnBegItemId, 1);
  });
}

void AutoGetMilkMachine::SetIsInWork(bool works) {
  _isInWork = works;
  Host().Get<Animator>()->SetBool("IsPlay", works);
  const Ref<AudioSource> hum = Host().Get<AudioSource>();
  hum->SetPlaying(works && SelfIsShow());
}

void AutoGetMilkMachine::UpdateLightStatus() {
  // Exactly one lamp is lit: green during work even if the bag is full, otherwise yellow for a
  // full bag and red for one with room.
  const bool isFull = _beg->GetIsFull();
  _light_red->SetActive(!_isInWork && !isFull);
  _light_yellow->SetActive(!_isInWork && isFull);
  _light_green->SetActive(_isInWork);
}

void AutoGetMilkMachine::OnFrame() {
  if (!SelfIsShow()) return;
  UpdateLightStatus();
  // At a Filling() of 0.5 the goal is halfway between _size_min and _size_max.
  _milk_obj->SetLocalScale(Approach(_milk_obj->LocalScale(), Lerp(_size_min, _size_max, Filling()),
                                    Time::instance().Frame() * 10));
}

void AutoGetMilkMachine::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  CommonUIUtils::ShowBegExchangePanel(_beg, "自动挤奶器", nullptr, /*canPushToBeg=*/false);
}

void AutoGetMilkMachine::Describe(Fields& fields) {
  FarmContainer::Describe(fields);
  FIELDS(_light_red, _light_green, _light_yellow, _milk_obj, _size_min, _size_max);
}

}  // namespace seaside
