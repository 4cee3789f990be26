/*
 * Runs a ride that restores its riders' properties at intervals, for one rider or a couple. The
 * main rider is held through SII_HoldPeople and the second one by this class alone, each with a
 * Rider record: BeginRestore fills it, Attach puts the body on its seat, and StopRestoreRoutine
 * undoes both. Timers in real time can end a ride, and the two riders share the loop sound. The
 * street version takes the player's money first and then boards through the same ToHoldPawn.
 */
#include "homes/furniture/SII_YaoYaoMa.h"

#include "characters/Pawn.h"
#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/audio/BGMManager.h"
#include "core/resources/ResourceTag.h"
#include "core/time/ClockManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SkinnedMesh.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "homes/Uses.h"
#include "player/input/PhoneTouchManager.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_YaoYaoMa);
REGISTER_COMPONENT(SII_StreetYaoYaoMa);

constexpr const char* kInUse = "正在被使用中...";

void Stop(std::optional<Sequence>& timer) {
  if (timer) timer->Kill();
  timer.reset();
}

void Rock(const Object& ride, bool rocks) {
  if (const Ref<Animator> animator = ride.Get<Animator>()) animator->SetBool("is_run", rocks);
}

}  // namespace

void SII_YaoYaoMa::InitFunc() {
  SII_HoldPeople::InitFunc();
  if (_loopAudio) _loopAudio->Stop();
  if (ClockManager::instance) Clock().minuteUpdate.Set(this, [this] { ChargeMinute(); });
}

void SII_YaoYaoMa::ChargeMinute() {
  // The fee is for the ride and not per rider: two riders cost the same as one.
  if (_electricFeePerMinute <= 0 || (!_main.pawn && !_second.pawn)) return;
  const Ref<HouseState> house = Host().GetAbove<HouseState>();
  const Ref<ResourceTag> tag = Host().Get<ResourceTag>();
  if (house && tag) house->AddElectricFee(tag->GetResId(), _electricFeePerMinute);
}

// The main rider

void SII_YaoYaoMa::ToHoldPawn(Ref<PawnController> pawn) {
  if (HoldPawn() || !pawn) return;
  // Has to come before Attach, which uses _main.pawn, and that is set in OnHoldPawn.
  SII_HoldPeople::ToHoldPawn(pawn);
  Attach(_main, 0);
}

void SII_YaoYaoMa::UnHoldPawn(Ref<PawnController> pawn) {
  // The null test matters: the ride timer passes nullptr, which would otherwise equal an empty
  // second seat, and the main rider would stay on.
  if (pawn && pawn == _second.pawn) return UnHoldSecondaryPawn(pawn);
  StopRestoreRoutine(_main);
  SII_HoldPeople::UnHoldPawn(pawn);
}

void SII_YaoYaoMa::OnHoldPawn(Ref<PawnController> pawn) {
  SII_HoldPeople::OnHoldPawn(pawn);
  BeginRestore(_main, pawn, pawn->IsPlayer());
  if (pawn->IsPlayer()) {
    DuckBgm(true);
    PhoneTouchManager::instance->SetShowDownVehicleBtn(true);
  }
  // No value means no time limit. A time below 1 s is raised to 1 s.
  if (const std::optional<float> seconds = RideSeconds(*pawn))
    _rideRoutine =
        Sequence().InRealTime().Wait(std::max(*seconds, 1.f)).Call(this, [this] { UnHoldPawn(nullptr); });
  Rock(Host(), true);
}

void SII_YaoYaoMa::OnUnHoldPawn(Ref<PawnController> pawn) {
  SII_HoldPeople::OnUnHoldPawn(pawn);
  DuckBgm(false);
  // Else a timer left from this ride would throw off the next rider.
  Stop(_rideRoutine);
  if (pawn->IsPlayer()) PhoneTouchManager::instance->SetShowDownVehicleBtn(false);
  Rock(Host(), false);
}

std::optional<float> SII_YaoYaoMa::RideSeconds(const PawnController& pawn) const {
  return pawn.IsPlayer() ? std::nullopt : std::optional(_npcRideSeconds);
}

void SII_YaoYaoMa::DuckBgm(bool ducks) {
  const Ref<BGMManager> music = BGMManager::instance;
  // Only a real change passes. A second DuckBgm(true) would otherwise store the flag set by the
  // first, and the earlier state would be lost. If other music was playing before the ride,
  // releasing gives false || true, and the flag stays set.
  if (!music || std::exchange(_bgmDucked, ducks) == ducks) return;
  if (ducks) _preBgmOtherMusic = music->IsInOtherMusicPlaying();
  music->SetIsInOtherMusicPlaying(ducks || _preBgmOtherMusic);
}

// Either rider

void SII_YaoYaoMa::BeginRestore(Rider& rider, Ref<PawnController> pawn, bool playsSound) {
  rider.pawn = pawn;
  pawn->SetIgnoreHoldUnholdByMove(true);
  rider.gains = Sequence()
                    .InRealTime()
                    .Wait(std::max(_restoreIntervalSeconds, 0.2f))
                    .Call(this, [this, pawn] { ApplyRestore(*pawn); })
                    .Repeat();
  if (playsSound && _loopAudio && !_loopAudio->IsPlaying()) _loopAudio->Play();
  HideSpriteMeshes(rider);
}

void SII_YaoYaoMa::StopRestoreRoutine(Rider& rider) {
  // The steps do nothing for an empty Rider, so this may be called for a free seat, as OnDisable
  // does.
  Stop(rider.gains);
  for (const Ref<Object>& part : rider.hiddenParts) SetShown(part, true);
  if (rider.pawn) {
    if (rider.attachment) rider.attachment->Restore(rider.pawn->Host());
    rider.pawn->SetIgnoreHoldUnholdByMove(false);
  }
  // Cleared before the check below, which stops the shared sound only when neither rider is left.
  rider = {};
  if (_loopAudio && !_main.pawn && !_second.pawn) _loopAudio->Stop();
}

void SII_YaoYaoMa::ApplyRestore(PawnController& pawn) const {
  const std::pair<const char*, int> gains[] = {
      {"blood", _restoreBlood}, {"mood", _restoreMood}, {"full", _restoreFull}, {"energy", _restoreEnergy}};
  // The height rises only after a Restore that returns true, so the effects stack without gaps.
  // With a start of 2 and a step of 0.5, if only blood and energy return true, they appear at 2
  // and 2.5.
  float height = _effectHeightOffset;
  for (const auto& [propertyId, amount] : gains)
    if (uses::Restore(pawn, propertyId, amount, height)) height += _effectStackOffset;
}

void SII_YaoYaoMa::HideSpriteMeshes(Rider& rider) const {
  if (_hideBoneIdList.empty()) return;
  for (const Ref<SkinnedMesh>& mesh :
       rider.pawn->OwnerPawn()->TBody()->AllBelow<SkinnedMesh>(Inactive::Include)) {
    const std::vector<std::string>& bones = mesh->BoneNames();
    // Parts that are already hidden aren't recorded, or StopRestoreRoutine would show them at the
    // end. One listed bone is enough to hide a mesh.
    if (!mesh->Host().IsActiveSelf() || std::ranges::find_first_of(bones, _hideBoneIdList) == bones.end())
      continue;
    rider.hiddenParts.push_back(mesh->Host());
    mesh->Host().SetActive(false);
  }
}

void SII_YaoYaoMa::Attach(Rider& rider, int seatIndex) const {
  Object& body = rider.pawn->Host();
  if (const Ref<Object> seat = GetSeatParent(seatIndex)) {
    // Recorded before SetParent, as it holds the former parent. Without a seat object there is no
    // attachment, and nothing is restored later.
    rider.attachment = SeatAttachment::Of(body);
    body.SetParent(seat);
    body.SetLocalPosition(GetSeatLocalOffset(seatIndex));
    body.SetLocalRotation(0);
    body.SetLocalScale(GetSeatLocalScale(seatIndex));
  }
  rider.pawn->SetTargetPos(body.Position());
}

// Two of them

bool SII_YaoYaoMa::CanStartCoupleRide(Ref<PawnController> player, Ref<PawnController> lover) const {
  // _coupleRideRoutine is tested too because both seats are still free during the 0.6 s before
  // boarding.
  return player && lover && !HoldPawn() && !_second.pawn && !_coupleRideRoutine;
}

void SII_YaoYaoMa::BeginCoupleRide(Ref<PawnController> player, Ref<PawnController> lover) {
  if (!CanStartCoupleRide(player, lover)) return;
  _couplePlayer = player;
  _coupleLover = lover;
  // Else the lover's next goal would end the ride.
  for (const Ref<PawnController>& pawn : {player, lover}) pawn->AddInterrupt();
  CommonUIUtils::PlayBlack(0.6f, 0.2f, 0.6f);
  // Boarding waits for 0.6 s, the same as the first time given to PlayBlack. With
  // _coupleRideSeconds at 10, the ride ends 10.6 s after the start.
  _coupleRideRoutine = Sequence()
                           .InRealTime()
                           .Wait(0.6f)
                           .Call(this,
                                 [this] {
                                   ToHoldPawn(_couplePlayer);
                                   HoldSecondaryPawn(_coupleLover, 1);
                                 })
                           .Wait(std::max(_coupleRideSeconds, 1.f))
                           .Call(this, [this] {
                             // Somebody else may have got on during the wait, in which case
                             // ToHoldPawn ignored the player; that rider isn't thrown off here.
                             if (HoldPawn() == _couplePlayer) UnHoldPawn(_couplePlayer);
                             UnHoldSecondaryPawn(_coupleLover);
                             EndCoupleRide();
                           });
}

void SII_YaoYaoMa::EndCoupleRide() {
  Stop(_coupleRideRoutine);
  // The exchange empties each field, so an AddInterrupt is matched by one RemoveInterrupt even if
  // this runs twice.
  for (Ref<PawnController>* pawn : {&_couplePlayer, &_coupleLover})
    if (const Ref<PawnController> rider = std::exchange(*pawn, nullptr)) rider->RemoveInterrupt();
}

void SII_YaoYaoMa::HoldSecondaryPawn(Ref<PawnController> pawn, int seatIndex) {
  if (!pawn || _second.pawn) return;
  // Leaving the previous seat comes first, so that Park doesn't record the state on that seat.
  pawn->CheckAndUnHoldItem();
  _secondaryHoldBackup = Park(*pawn);
  BeginRestore(_second, pawn, /*playsSound=*/true);
  Attach(_second, seatIndex);
}

void SII_YaoYaoMa::UnHoldSecondaryPawn(Ref<PawnController> pawn) {
  if (!pawn || pawn != _second.pawn) return;
  // CheckAndUnHoldItem calls UnHoldPawn, which calls this function again and needs `_second.pawn`.
  if (pawn->HoldPeopleItem().Get() == this) return pawn->CheckAndUnHoldItem();
  // The body has to leave the seat's parent before SetDown puts the character back.
  StopRestoreRoutine(_second);
  SetDown(*pawn, _secondaryHoldBackup);
}

void SII_YaoYaoMa::OnDisable() {
  // The whole town is being destroyed.
  if (!PawnManager::instance || !PawnManager::instance->IsActive()) return;
  StopRestoreRoutine(_main);
  StopRestoreRoutine(_second);
  DuckBgm(false);
  Stop(_rideRoutine);
  EndCoupleRide();
}

void SII_YaoYaoMa::Describe(Fields& fields) {
  SII_HoldPeople::Describe(fields);
  FIELDS(_restoreIntervalSeconds, _restoreBlood, _restoreMood, _restoreFull, _restoreEnergy,
         _effectHeightOffset, _effectStackOffset, _loopAudio, _electricFeePerMinute, _hideBoneIdList,
         _seatParent, _seatLocalOffset, _seatLocalScale, _seatParentSecond, _seatLocalOffsetSecond,
         _seatLocalScaleSecond, _coupleRideSeconds, _npcRideSeconds);
}

// In the street

void SII_StreetYaoYaoMa::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool) {
  if (HoldPawn()) return CommonUIUtils::AddQuickMsg(kInUse);
  if (!pawn->IsPlayer()) return;
  const std::string offer = GText::GFormat("花费{0}金玩一次", {_costMoney});
  CommonUIUtils::AddDownDialog(
      GetTxtName(), "花费100金可以玩一次。", "",
      {Costly(CommonOption(offer, While(this, [this, pawn] { Pay(pawn); }))), uses::Back()},
      "street_yaoyaoma_play");
}

void SII_StreetYaoYaoMa::Pay(Ref<PawnController> pawn) {
  if (HoldPawn())
    return CommonUIUtils::AddQuickMsg(kInUse);  // somebody got on before the player had answered
  if (pawn->_player->_val_money.ThisValInt() < _costMoney) return CommonUIUtils::AddQuickMsg("金钱不足");
  // The money goes before boarding, and ToHoldPawn silently ignores an occupied ride, so the test
  // of HoldPawn above has to stay ahead of this.
  pawn->_player->ChangeMoney(static_cast<float>(-_costMoney), /*has_tax=*/true);
  ToHoldPawn(pawn);
}

std::optional<float> SII_StreetYaoYaoMa::RideSeconds(const PawnController& pawn) const {
  // The player's time comes from a field here, where the base class sets no limit.
  return pawn.IsPlayer() ? _playerMaxRideSeconds : _npcMinRideSeconds;
}

void SII_StreetYaoYaoMa::Describe(Fields& fields) {
  SII_YaoYaoMa::Describe(fields);
  FIELDS(_costMoney, _playerMaxRideSeconds, _npcMinRideSeconds);
}

}  // namespace seaside
