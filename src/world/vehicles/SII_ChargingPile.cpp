/*
 * Sells energy through dialogs and hands it over either at once, to a drill, or bit by bit, to a
 * vehicle. A vehicle is paid for in full first; then the pile and the vehicle hold references to
 * each other, and the clock's minute event adds energy until the vehicle needs no more or the
 * driver interrupts. Both references and the clock handler have to be set and cleared together.
 */
#include "world/vehicles/SII_ChargingPile.h"

#include "characters/PawnController.h"
#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "dialog/FeatureDialog.h"
#include "dialog/Talk.h"
#include "engine/scene/Fields.h"
#include "player/tools/HI_DianZuan.h"
#include "ui/CommonUIUtils.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_ChargingPile);

Ref<VehicleBase> DrivenBy(const Ref<PawnController>& pawn) {
  return pawn && pawn->TDriveState() == DriveState::DRIVE ? pawn->TVehicle() : nullptr;
}

// Whoever has that much can pay.
int Shown(float cost) { return Truncate(std::ceil(cost)); }

// Takes the exact cost, with its fraction.
bool Charge(float cost) {
  // A cost of 12.3 is shown as 13, but the check and the payment both use 12.3.
  const bool canPay = Player()->_val_money.ThisVal() >= cost;
  if (canPay)
    Player()->ChangeMoney(-cost, /*has_tax=*/true);
  else
    CommonUIUtils::AddQuickMsg("<color=red>您的钱不够哦</color>");
  return canPay;
}

}  // namespace

Ref<HI_DianZuan> SII_ChargingPile::GetChargingDrill(Ref<PawnController> pawn) {
  return pawn && pawn->THandedItem() ? pawn->THandedItem()->Host().Get<HI_DianZuan>() : nullptr;
}

void SII_ChargingPile::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool) {
  if (_thisVehicle) return CommonUIUtils::AddQuickMsg("该充电桩正在被使用中...");
  std::vector<CommonOption> answers;
  if (DrivenBy(pawn))
    answers.emplace_back("载具充电", While(this, [this, pawn] { OfferVehicleCharge(pawn); }));
  if (const Ref<HI_DianZuan> drill = GetChargingDrill(pawn))
    answers.emplace_back("电钻充电", While(this, [this, drill] { OfferDrillCharge(drill); }));
  if (answers.empty()) return CommonUIUtils::AddQuickMsg("<color=red>请驾驶载具或手持电钻进行充电</color>");
  answers.emplace_back("返回", nullptr);
  talk::Say(GetTxtName(), talk::Prompt("charging_pile_0", answers));
}

void SII_ChargingPile::OfferVehicleCharge(Ref<PawnController> pawn) {
  // Looked up again, since the pawn may have left the vehicle while the first dialog was open.
  const Ref<VehicleBase> vehicle = DrivenBy(pawn);
  if (!vehicle) return CommonUIUtils::AddQuickMsg("<color=red>请驾驶载具进行充电</color>");
  if (!vehicle->NeedEnergy()) return CommonUIUtils::AddQuickMsg("该载具不需要充电");
  // Only the missing part is paid: at a price of 1, going from 40 to 100 costs 60.
  const float cost = _moneyPreEnergy * (vehicle->MaxEnergy() - vehicle->ThisEnergy());
  const auto begin = While(this, [this, vehicle, cost] {
    // The answer comes later, so the vehicle may be gone by then. It is tested before the payment,
    // so nobody pays for nothing.
    if (!vehicle || !Charge(cost)) return;
    talk::Say(GetTxtName(), talk::Prompt("charging_pile_2"));
    OnBeginCharging(vehicle);
  });
  const auto page = talk::Prompt("charging_pile_1", {Costly({"确定", begin}), {"返回", nullptr}});
  page->content = GText::GFormat(page->content, {Shown(cost)});
  talk::Say(GetTxtName(), page);
}

void SII_ChargingPile::OfferDrillCharge(Ref<HI_DianZuan> drill) {
  if (!drill) return;
  if (drill->IsEnergyUnlimited()) return CommonUIUtils::AddQuickMsg("这把电钻已升级，永久免充电");
  if (!drill->NeedCharge()) return CommonUIUtils::AddQuickMsg("电钻当前电量已满");
  const float cost = drill->GetChargeCost(_moneyPreEnergy);
  const auto recharge = [drill, cost] {
    if (!drill || !Charge(cost)) return;
    drill->RechargeFully();
    CommonUIUtils::AddQuickMsg("电钻已充满电");
  };
  talk::Say(GetTxtName(), GText::GFormat("为电钻充满电需要花费{0}现金，是否继续？", {Shown(cost)}),
            {Costly({"确定", recharge}), {"返回", nullptr}});
}

// A driver who keeps steering causes this call on every fixed step, so it does nothing while a
// dialog is open.
void SII_ChargingPile::AskToInterrupt() {
  if (talk::IsDialogOpen()) return;
  talk::Say(
      GetTxtName(),
      talk::Prompt("charging_pile_3", {Costly({"确定", While(this, [this] { OnEndCharging(_thisVehicle); })}),
                                       {"返回", nullptr}}));
}

void SII_ChargingPile::OnBeginCharging(Ref<VehicleBase> vehicle) {
  _thisVehicle = vehicle;
  vehicle->SetChargingPile(this);
  Clock().minuteUpdate.Set(this, [this] { minuteUpdate(); });
}

// Accepts null, for a vehicle that vanished while it was charging; the pile must become free even
// then.
void SII_ChargingPile::OnEndCharging(Ref<VehicleBase> vehicle) {
  _thisVehicle = nullptr;
  if (vehicle) vehicle->SetChargingPile(nullptr);
  Clock().minuteUpdate.RemoveAll(this);
}

void SII_ChargingPile::minuteUpdate() {
  // At 5 per minute, a vehicle that lacks 60 is done after 12 minutes. The end is checked after
  // adding, so the pile is free in the same minute.
  if (_thisVehicle) _thisVehicle->SetThisEnergy(_thisVehicle->ThisEnergy() + _chargingEnergyPreMinute);
  if (!_thisVehicle || !_thisVehicle->NeedEnergy()) OnEndCharging(_thisVehicle);
}

void SII_ChargingPile::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_moneyPreEnergy, _chargingEnergyPreMinute);
}

}  // namespace seaside
