// What a townsperson does with food, deliveries and the bus.
#include "ai/AIController.h"
#include "characters/state/PlayerState.h"
#include "core/InGameManager.h"
#include "core/KeptText.h"
#include "economy/DeleveryManager.h"
#include "economy/shops/Shop.h"
#include "economy/shops/ShopManager.h"
#include "engine/base/Random.h"
#include "items/bags/TBeg.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/vehicles/Bus.h"
#include "world/vehicles/SII_Station.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

using Stations = std::vector<Ref<SII_Station>>;

// Returns an iterator, so that callers can step to the neighbouring station. It points into the
// caller's list, which has to outlive it. For an empty list it is the end, so callers check for
// that before they use it. Only the horizontal distance counts.
Stations::const_iterator NearestStation(const Stations& stations, const Bus& bus) {
  return std::ranges::min_element(stations, {},
                                  [x = bus.Host().Position().x](const Ref<SII_Station>& station) {
                                    return std::abs(station->Host().Position().x - x);
                                  });
}

}  // namespace

// Food

bool AIController::GetIsHungry() const { return _player->_val_full.ThisValInt() < 50; }

// Looks for the first item in the bag with any of these tags. UseItem comes last in the chain, so
// the item is touched only when all other conditions hold.
bool AIController::CheckEatFood() {
  TBeg& bag = *_player->MainBeg();
  const TBeg::Place food = bag.GetFirstHasAnyTagItem({"guo_shu", "shi_wu", "yin_pin", "lin_shi"});
  // Returns false if the food can't be eaten now, so that the schedule goes on.
  return food && !IsInEating() && !IsInSleep() && !TVehicle() && bag.UseItem(food->item);
}

bool AIController::BuyItem(const TBeg& supply, std::string_view itemId) {
  const TBeg::Place stack = supply.GetBIBItem(itemId);
  if (stack) _player->MainBeg()->AddItem(stack->item->CreateOneCopy());
  return stack != nullptr;
}

// Deliveries

std::shared_ptr<DeleveryOrder> AIController::ThisWaittingDeleveryOrder() const {
  return InGameManager::instance->DeleveryMgr().GetWattingDeleveryOrderByPlayer(_player);
}

std::shared_ptr<DeleveryOrder> AIController::ThisRunningDeleveryOrder() const {
  return InGameManager::instance->DeleveryMgr().GetRunningDeleveryOrderByPlayer(_player);
}

ScenePosPair AIController::ThisRunningDeleveryOrderScenePos() {
  const auto order = ThisRunningDeleveryOrder();
  return order ? order->get_targetPos() : GetScenePosPair();
}

// An order that has been taken on but has no running time yet is no reason to go.
bool AIController::CheckShouldGoToGetDelevery() const {
  const auto order = ThisRunningDeleveryOrder();
  return order && order->_acc_running_time > 0;
}

// True means that an order exists afterwards, whether it is new or was there before. False means
// that no shop can deliver or that the townsperson is in no known scene.
bool AIController::CreateDeleveryOrder() {
  if (ThisWaittingDeleveryOrder() || ThisRunningDeleveryOrder()) return true;
  const Ref<BaseScene> here = Scene();
  std::vector<Ref<Shop>> shops = ShopManager::instance->GetAllDeleveryRunningShops();
  // Shops in the same scene are left out, as are empty ones: the draw of an item below needs at
  // least one to choose from.
  std::erase_if(shops, [&](const Ref<Shop>& shop) {
    return shop->Host().GetAbove<BaseScene>() == here || shop->SupplyBeg()->GetIsEmpty();
  });
  // Both checks protect what follows. The draw needs a shop, and DeleveryPlaceName uses the scene
  // without checking it.
  if (shops.empty() || !here) return false;
  const Ref<Shop> shop = Random::OneOf(shops);
  const std::string itemId = Random::OneOf(shop->SupplyBeg()->GetAllBegItems())->itemId;
  InGameManager::instance->DeleveryMgr().AddDeleveryOrder(_player->UUID(), {itemId}, shop->ShopId(),
                                                          DeleveryPlaceName());
  return true;
}

std::string AIController::DeleveryPlaceName() {
  const BaseSceneManager& scenes = *BaseSceneManager::instance;
  const Ref<BaseScene> here = Scene();
  const Vec3 at = Host().Position();
  Ref<SceneItem> sight;
  // Inside a house, the place is named after the nearest way out, and in the main scene after the
  // nearest landmark. Anywhere else, or if nothing was found, the scene's own name is used.
  if (here->ReleventHouseState()) {
    sight = here->GetNearestEntranceToOuter(at);
  } else if (const auto sights = scenes.AllLandMarks(); here == scenes.MainScene() && !sights.empty()) {
    // An empty reference counts as infinitely far, so it loses to any real landmark. If all are
    // empty, the result is empty too, and the scene's name is used.
    sight = std::ranges::min(sights, {}, [at](const Ref<SceneItem>& item) {
      return item ? Length(Vec2(item->Host().Position()) - Vec2(at)) : INFINITY;
    });
  }
  return sight ? KeptText("{0}附近", {sight->txtName}) : here->SceneName();
}

// The bus

Ref<Bus> AIController::TBus() const { return TVehicle() ? TVehicle()->Host().Get<Bus>() : nullptr; }

bool AIController::OnBusArriveStop() {
  const Ref<Bus> bus = TBus();
  if (!bus) return false;
  // Set before the two messages, so that whoever reacts to them finds the bus at a stop.
  bus->SetIsInStop(true);
  bus->DispathUpBusMessage();
  bus->DispathDownBusMessage();
  return true;
}

bool AIController::OnBusExitStop() {
  if (const Ref<Bus> bus = TBus()) bus->SetIsInStop(false);
  return TBus() != nullptr;
}

bool AIController::RunBus() const { return TBus() && TBus()->IsInRun(); }

void AIController::SetRunBus(bool runs) {
  if (const Ref<Bus> bus = TBus()) bus->SetIsInRun(runs);
}

std::optional<ScenePosPair> AIController::GetNextStationPos() {
  const Ref<Bus> bus = TBus();
  const Stations stations = BaseSceneManager::instance->AllBusStation();
  // With fewer than two stations there is no next one, and the step to a neighbour would leave the
  // list.
  if (!bus || stations.size() < 2) return {};
  const auto nearest = NearestStation(stations, *bus);
  // The direction is put right at the ends before it is read below. With stations A, B and C, a
  // bus nearest to A goes right and one nearest to C goes left, so nearest[way] stays inside the
  // list. This relies on the list running from left to right.
  if (nearest == stations.begin()) bus->SetIsFromLeftToRight(true);
  if (nearest == stations.end() - 1) bus->SetIsFromLeftToRight(false);
  const int way = bus->IsFromLeftToRight() ? 1 : -1;
  ScenePosPair place = nearest[way]->GetScenePosPair();
  // At stations that both directions use, a bus stops just before the sign. So the other bus has room behind
  // it.
  constexpr float kBeforeSign = 0.9f;
  // Applies only to stations between the two ends. For a sign at 20, a bus going right stops at
  // 19.1 and one going left at 20.9.
  if (nearest + way != stations.begin() && nearest + way != stations.end() - 1)
    place.pos.x -= kBeforeSign * static_cast<float>(way);
  return place;
}

bool AIController::IsBehindBus() const {
  constexpr float kAtStop = 2;
  const Ref<Bus> bus = TBus();
  const Stations stations = BaseSceneManager::instance->AllBusStation();
  if (!bus || stations.empty()) return false;
  const int way = bus->IsFromLeftToRight() ? 1 : -1;
  const auto here = NearestStation(stations, *bus);
  const bool isAtEnd = here == (way > 0 ? stations.end() - 1 : stations.begin());
  // At the end of the line there is no further station, so the last one itself counts as the next.
  const Ref<SII_Station>& next = isAtEnd ? *here : here[way];
  // Multiplied by the direction, a larger value means further ahead for both. Going left, a bus at
  // 25 is ahead of one at 30, because -25 is more than -30.
  const auto along = [way](const Component& at) { return at.Host().Position().x * static_cast<float>(way); };
  // The id decides between two buses at the same spot. Exactly one of them is then behind, so they
  // don't both wait for each other.
  const auto place = [&](const Bus& at) { return std::pair(along(at), at.VehilceUUID()); };
  // The children include this bus too, but it is never ahead of itself. With the next stop at 40
  // on the way right, another bus counts until it has reached 42.
  return std::ranges::any_of(bus->Host().Parent()->Children(), [&](Object* object) {
    const Ref<Bus> other = object->Get<Bus>();
    return other && other->IsInRun() && other->IsFromLeftToRight() == bus->IsFromLeftToRight() &&
           place(*other) > place(*bus) && along(*other) < along(*next) + kAtStop;
  });
}

std::optional<ScenePosPair> AIController::GetNearestStationScenePosPair() const {
  const Stations stations = BaseSceneManager::instance->AllBusStation();
  // The check for an empty list has to come before the iterator is dereferenced.
  if (!TBus() || stations.empty()) return {};
  return (*NearestStation(stations, *TBus()))->GetScenePosPair();
}

// The first in the list, whichever way the bus is going. Its position isn't used, but without a
// bus there is no result.
std::optional<ScenePosPair> AIController::GetFirstStationPos() const {
  const Stations stations = BaseSceneManager::instance->AllBusStation();
  if (!TBus() || stations.empty()) return {};
  return stations.front()->GetScenePosPair();
}

std::optional<ScenePosPair> AIController::GetLastStationPos() const {
  const Stations stations = BaseSceneManager::instance->AllBusStation();
  if (!TBus() || stations.empty()) return {};
  return stations.back()->GetScenePosPair();
}

}  // namespace seaside
