/*
 * Handles the player's side of the bus: its name, boarding, alighting and where it stands after
 * loading. Whoever drives it sets the direction and the stop state, and at a stop calls the two
 * Dispath methods, which ask the player through a notice. An accepted question or a chosen option
 * ends in PawnByCar or PawnDownCar. Boarding is checked again at that moment, as the bus may have
 * left since the question.
 */
#include "world/vehicles/Bus.h"

#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "engine/base/Lists.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"
#include "player/SceneDector.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/notices/RightDownPopPanel.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/SII_Station.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(Bus);
constexpr float kAtStop = 2;

// The question closes by itself when the player gets on or off in another way, or when `isOver`.
void Ask(std::string_view question, CommonVoidCallBack accept, std::function<bool()> isOver) {
  UIManager::instance->GetPanel<RightDownPopPanel>()
      ->AddPopInfo(
          "公交车", question, nullptr, [accept](auto&&...) { accept(); }, nullptr, /*showTime=*/true, 5)
      ->_isAnswered = [ride = Hero().TVehicle(), isOver = std::move(isOver)] {
    // `ride` is the vehicle at the time of asking, null for a player on foot, so getting on,
    // getting off or changing vehicles all end the question.
    return Hero().TVehicle() != ride || isOver();
  };
}

}  // namespace

std::string Bus::GetTxtName() {
  const std::vector<Ref<SII_Station>> stops = BaseSceneManager::instance->AllBusStation();
  if (stops.empty()) return VehicleBase::GetTxtName();
  const float x = Host().Position().x;  // at its last stop it turns round
  // Within kAtStop of the end of the line the name already gives the way back. With the last stop
  // at 100, a bus going right at 97 names the last place, at 99 the first.
  const bool goesRight = _isFromLeftToRight ? x < stops.back()->Host().Position().x - kAtStop
                                            : x < stops.front()->Host().Position().x + kAtStop;
  const Ref<BaseScene> goal = (goesRight ? stops.back() : stops.front())->Host().GetAbove<BaseScene>();
  return GText::GFormat("开往{0}的公交车", {GText::GetLocalizeText(goal->SceneName())});
}

Vec3 Bus::PlaceAfterLoad(Vec3 seat) const {
  std::vector<Ref<SII_Station>> stops = BaseSceneManager::instance->AllBusStation();  // from left to right
  if (stops.empty()) return VehicleBase::PlaceAfterLoad(seat);
  const float way = _isFromLeftToRight ? 1 : -1;
  // Puts the stops in the order of travel, so that the first match below is the next one.
  if (!_isFromLeftToRight) std::ranges::reverse(stops);
  const auto next = std::ranges::find_if(stops, [&](const Ref<SII_Station>& stop) {
    // Multiplying by `way` makes distances ahead positive in both directions. A stop passed by
    // less than kAtStop still counts: going left at 50, a stop at 51 gives -1 and is taken, one at
    // 80 gives -30 and is not.
    return (stop->Host().Position().x - Host().Position().x) * way > -kAtStop;
  });
  // Beyond the end of the line there is no next stop, so the last one is used.
  return (next == stops.end() ? stops.back() : *next)->Host().Position();
}

bool Bus::CanInteracted(Ref<PawnController> pawn) {
  return pawn && _isInStop && _isInRun && !pawn->TVehicle();
}

void Bus::SetIsInStop(bool isInStop) {
  _isInStop = isInStop;
  // The bus comes and goes while the player may stand still, so the options have to be renewed
  // here.
  Hero().UpdateOptions(Host(), isInStop && Hero().IsNear(*this));
}

void Bus::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController>) {
  _sceneInteractOptionList = {{"乘车", While(this, [this] { addPassagerToBus(Hero()); })},
                              WayOut({Word("return"), [] {}})};
}

void Bus::addPassagerToBus(Ref<PawnController> pawn) {
  // Also guards calls from the option list, which don't pass through the check at the door.
  if (pawn->HoldPeopleItem() || pawn->TVehicle() || !_isInStop)
    return CommonUIUtils::AddQuickMsg("当前不能上车");
  PawnByCar(pawn);
}

bool Bus::IsWaiting(Ref<PawnController> pawn) const {
  const Ref<Object> door = Host().FindBelow("door_dector");
  // A bus without a door object has nobody waiting.
  return door && Contains(door->Get<SceneDector>()->GetPawnControllers(), pawn);
}

void Bus::DispathUpBusMessage() {
  if (!IsWaiting(Hero()) || Hero().TVehicle() || Hero().LockPlayerInput()) return;
  const auto getOn = [this] {
    if (!IsWaiting(Hero())) return CommonUIUtils::AddQuickMsg("当前不能上车");
    addPassagerToBus(Hero());
  };
  // The notice may outlast the bus, so the reference is tested before anything is read through it.
  // Walking away from the door ends the question too.
  const auto hasLeft = [bus = Ref<Bus>(this)] { return !bus || !bus->_isInStop || !bus->IsWaiting(Hero()); };
  Ask("公交车已到站，是否上车？", While(this, getOn), hasLeft);
}

void Bus::DispathDownBusMessage() {
  if (Contains(Passengers(), Ref<PawnController>(Hero())))
    Ask("公交车已到站，是否下车？", While(this, [this] { PawnDownCar(Hero()); }),
        [bus = Ref<Bus>(this)] { return !bus || !bus->_isInStop; });
}

void Bus::ForceAllPassengerDownBus() {
  for (const Ref<PawnController>& rider : AllPawns()) {
    // AllPawns includes the driver, who must stay on board.
    if (rider == Driver()) continue;
    CommonUIUtils::PlayerAddQuickMsg(rider, "公交车司机下班了，该下车了");
    PawnDownCar(rider);
  }
}

Json Bus::ArchiveSave() {
  Json json = VehicleBase::ArchiveSave();
  // PlaceAfterLoad needs the direction to find the next stop.
  json["is_from_left_to_right"] = _isFromLeftToRight;
  return json;
}

void Bus::ArchiveLoad(const Json& json) {
  VehicleBase::ArchiveLoad(json);
  // If the saved game has no such entry, the present direction stays.
  _isFromLeftToRight = json.Get("is_from_left_to_right", _isFromLeftToRight);
}

void Bus::Describe(Fields& fields) {
  VehicleBase::Describe(fields);
  FIELDS(_isInRun, _isInStop, _isFromLeftToRight);
}

}  // namespace seaside
