/*
 * Ties the opening of a work place to its staff and tells them about arriving customers. Init
 * listens to scene changes and to the day event, which derived places use through dayUpdate. A
 * change in a worker's state passes through OnWorkerChangeWorkState to SetIsOpen, which also
 * switches the main light. ClosedNotice builds its text from the schedules of the main workers.
 */
#include "economy/shops/WorkPlace.h"

#include "ai/AIController.h"
#include "ai/schedules/ScheduleAgent.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/KeptText.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/G_Time.h"
#include "economy/InvestmentManager.h"
#include "engine/base/Lists.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/BegItem.h"
#include "social/mail/MailManager.h"
#include "social/roles/SimpleWorker.h"
#include "world/BaseScene.h"
#include "world/sky/ColorSetter.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(WorkPlace);
constexpr int kWorkerOrder = 30;  // behind the counter
constexpr float kSecondsToCounter = 60;

}  // namespace

void WorkPlace::Init(Ref<BaseScene> scene) {
  SceneBuilding::Init(scene);
  Messages().AddListener(
      MESSAGE_TYPE::SCENE_CHANGED, [this](const AH_Message& message) { onPawnSceneChanged(message); },
      "workplace_" + Host().Name(), this);
  Clock().dayUpdate.Set(this, [this] { dayUpdate(); });
  // A place without workers is open from the start, as nobody would ever open it. Otherwise it
  // stays closed until the main worker begins. Only workers already in the list count here.
  SetIsOpen(_workerList.empty());
}

Vec3 WorkPlace::WorkPlaceNormalPos() const { return Host().Position(); }

void WorkPlace::SetIsOpen(bool isOpen) {
  // An always open place ignores a request to close, so the light below follows the stored value
  // and not the argument.
  _isOpen = _alwaysOpen || isOpen;
  if (_mainLight) _mainLight->Host().SetActive(_isOpen);
}

void WorkPlace::OnWorkerChangeWorkState(Ref<Worker> worker) {
  if (!worker) return;
  const Ref<PawnController> pawn = worker->Host().Get<PawnController>();
  if (pawn && worker->Running())
    pawn->SetStandingOrder(_useSetSOrder ? _setSOrder : kWorkerOrder);
  else if (pawn)
    pawn->ResetStandingOrder();
  const bool isStaffed =
      std::ranges::any_of(_workerList, [](const Ref<Worker>& one) { return one && one->Running(); });
  // Only the main worker opens the shop. It closes when nobody works there.
  if (worker == _mainWorker || !isStaffed) SetIsOpen(isStaffed);
}

std::string WorkPlace::ClosedNotice() const {
  std::string hours;
  for (const Ref<Worker>& one : _workerList) {
    const Ref<SimpleWorker> worker = one ? one->Host().Get<SimpleWorker>() : nullptr;
    const Ref<ScheduleAgent> day = worker ? worker->Host().Get<ScheduleAgent>() : nullptr;
    if (!day || !worker->_isMainWorker) continue;
    // The main worker should be here by now and the place is still closed, so the customer hears
    // that it opens soon instead of the hours.
    for (const SimpleTimeSection& section : day->WorkingHours())
      if (section.CheckIsInSection(Clock().ToSimpleTime())) return GText::GetLocalizeText("马上就开门。");
    // With several main workers their hours are joined into one list.
    hours += (hours.empty() ? "" : GText::GetLocalizeText("、")) + day->WorkingHoursText();
  }
  const std::string notice = GText::GetLocalizeText(_dontOpenDesc);
  return hours.empty() ? notice : notice + "\n" + GText::GFormat("营业时间: {0}", {hours});
}

// Parameter 0 is the pawn, 1 the scene it leaves and 2 the scene it enters. Moves that touch
// neither side of this place are ignored.
void WorkPlace::onPawnSceneChanged(const AH_Message& message) {
  const bool enters = message.Param<Ref<BaseScene>>(2) == OwnerScene();
  const auto pawn = message.Param<Ref<PawnController>>(0);
  if (!pawn || (!enters && message.Param<Ref<BaseScene>>(1) != OwnerScene())) return;
  const Ref<Worker> role = pawn->Host().Get<Worker>();
  const bool worksHere = role && Contains(_workerList, role);
  // A worker who comes in is no customer. While the main worker is at work, a customer is
  // announced to each running worker with an AIController.
  if (enters && !worksHere && _mainWorker && _mainWorker->Running()) {
    for (const Ref<Worker>& one : _workerList)
      if (const auto keeper = one && one->Running() ? one->Host().Get<AIController>() : nullptr)
        keeper->AddAIMsg({AIMsg::kNewCustomer, pawn, kSecondsToCounter});
  } else if (!enters && worksHere) {
    // A worker who leaves drops the pending customers, so that they don't occupy him elsewhere.
    if (const auto leaver = pawn->Host().Get<AIController>()) leaver->RemoveAIMsg(AIMsg::kNewCustomer);
  }
}

Json WorkPlace::ArchiveSave() { return Json::MakeObject({{"is_open", _isOpen}}); }

// Whether it is open follows from its workers. In old saves one could invest in a shop: that is paid back.
void WorkPlace::ArchiveLoad(const Json& json) {
  const Json& investment = json["agency_investment_dict"][InvestmentManager::kPlayer];  // sic
  // A save without a numeric investment has nothing to pay back.
  if (!investment.IsNumber()) return;
  const auto cash = std::make_shared<BegItem>("xian_jin");
  cash->_add_intval = investment.AsInt();
  const auto mail = MailManager::CreateMailFromNoPeople(
      "系统",
      KeptText("由于投资系统升级，退回您之前投资的{0}元，接下来您可前往礼堂购买后海发展基金进行投资",
               {cash->_add_intval}),
      {cash});
  // The lambda captures the mail by value, because the local variable is gone when the delayed
  // call runs.
  Sequence().Wait(1).Call(this, [mail] { MailManager::instance->AddMailToPlayer(mail); });
}

void WorkPlace::Describe(Fields& fields) {
  FIELDS(_work_place_id, _shopName, _dontOpenDesc, _isOpen, _alwaysOpen, _mainLight, _workPlaceHoldItem,
         _useSetSOrder, _setSOrder);
}

}  // namespace seaside
